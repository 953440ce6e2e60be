using System;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>Opens bundle files.</summary>
public interface IAssetBundleLoader
{
    /// <summary>The callback gets the bundle, or null after a failure, and the parameter.</summary>
    void LoadAssetBundleAsync(string abName, Action<AssetBundle?, object?>? callback, object? param);

    AssetBundle LoadAssetBundle(string abName);
}
