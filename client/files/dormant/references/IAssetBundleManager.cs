using System;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>Loads bundles together with all that they depend on, and unloads each when it is no longer needed.</summary>
public interface IAssetBundleManager
{
    /// <summary>The callback gets the bundle, or null after a failure, and the parameter.</summary>
    void GetAssetBunldeAsync(string abName, Action<AssetBundle?, object?>? callback, object? param);

    AssetBundle GetAssetBunlde(string abName);

    /// <summary>Has to be called once for each time that a caller got the bundle.</summary>
    void UnuseAssetBundle(AssetBundle assetBundle, bool unloadAllLoadedObjects);
}
