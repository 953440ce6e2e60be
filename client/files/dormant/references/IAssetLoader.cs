using System;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>Loads and unloads assets without counting their users.</summary>
public interface IAssetLoader
{
    EngineObject LoadAsset(string path, Type type);

    /// <summary>The callback gets the asset, or null after a failure, and the parameter.</summary>
    void LoadAssetAsync(string path, Type type, Action<EngineObject?, object?>? callback, object? param);

    void UnloadAsset(EngineObject asset);
}
