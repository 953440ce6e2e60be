using System;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>Gives bundles together with all that they depend on, and unloads each when nobody needs it any more.</summary>
public interface IAssetBundleManager
{
    /// <summary>The callback gets the bundle, or null after a failure, and the parameter.</summary>
    void GetAssetBunldeAsync(string abName, Action<AssetBundle?, object?>? callback, object? param);

    AssetBundle GetAssetBunlde(string abName);

    /// <summary>Due once for each time that the bundle was given.</summary>
    void UnuseAssetBundle(AssetBundle assetBundle, bool unloadAllLoadedObjects);
}
