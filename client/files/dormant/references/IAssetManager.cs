using System;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>Gives assets by their paths, and unloads each when nobody uses it any more.</summary>
public interface IAssetManager
{
    EngineObject GetAsset(string path, Type type);

    /// <summary>The callback gets the asset, or null after a failure, and the parameter.</summary>
    void GetAssetAsync(string path, Type type, Action<EngineObject?, object?>? callback, object? param);

    /// <summary>Due once for each asset that was given.</summary>
    void UnuseAsset(EngineObject asset);
}
