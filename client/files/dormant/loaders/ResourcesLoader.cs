using System;
using System.Collections;
using System.Collections.Generic;
using Engine;

namespace Veltra.Framework;

/// <summary>Loads what is built into the player.</summary>
public sealed class ResourcesLoader
{
    static ResourcesLoader? _instance;

    readonly HashSet<string> _loadingAssets = [];

    static ResourcesLoader() => Game.Ended += static () => _instance = null;

    public static ResourcesLoader Instance => _instance ??= new();

    public EngineObject? Load(string path, Type type) => Resources.Load(path, type);

    /// <summary>A routine. Simultaneous requests for one path share a load.</summary>
    public IEnumerator LoadAsync(string path, Type type, Action<EngineObject?>? callback)
    {
        if (!_loadingAssets.Add(path))
        {
            while (_loadingAssets.Contains(path)) yield return null;
            callback?.Invoke(Load(path, type));
            yield break;
        }
        AssetRequest request;
        try
        {
            request = Resources.LoadAsync(path, type);
            yield return request;
        }
        finally   // Also when the routine is stopped.
        {
            _loadingAssets.Remove(path);
        }
        callback?.Invoke(request.Asset);
    }
}
