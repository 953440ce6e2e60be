using System;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>Loads assets by their paths, and unloads each when it is no longer used.</summary>
public interface IAssetManager
{
    EngineObject GetAsset(string path, Type type);

    /// <summary>The callback gets the asset, or null after a failure, and the parameter.</summary>
    void GetAssetAsync(string path, Type type, Action<EngineObject?, object?>? callback, object? param);

    /// <summary>Has to be called once for each time that a caller got the asset.</summary>
    void UnuseAsset(EngineObject asset);
}
