using System;
using System.Collections;
using System.Collections.Generic;
using Engine;

namespace Veltra.Framework;

/// <summary>
/// Loads assets out of bundles, caches them by path, and counts who uses them. The game creates none: <see cref="Create"/> and
/// <see cref="Init()"/> switch it on.
/// </summary>
public sealed partial class AssetManager : ScriptComponent
{
    [Saved] int _assetCacheSize = 10;
    [Saved] int _bundleCacheSize = 5;

    readonly Dictionary<int, AssetReference> _loadedAssets = [];
    readonly Dictionary<string, AssetReference> _loadedAssetsByPath = [];

    /// <summary>Assets without a bundle that nobody uses any more.</summary>
    readonly HashSet<int> _unusedAssetsID = [];

    Routine? _clearing;

    static AssetManager() => Game.Ended += static () => Instance = null;

    /// <summary>Null until one is created.</summary>
    public static AssetManager? Instance { get; private set; }

    public bool ready => true;

    static AssetBundleLoader Loader => AssetBundleLoader.Instance;

    public static void Create()
    {
        var holder = new SceneObject("AssetManager");
        SceneObject.KeepAcrossScenes(holder);
        holder.Add<AssetManager>();
    }

    public void Init(int assetCacheSize, int bundleCacheSize)
    {
        _assetCacheSize = assetCacheSize;
        _bundleCacheSize = bundleCacheSize;
        Init();
    }

    /// <summary>Reads the asset map and the manifest, and starts to work on requests.</summary>
    public void Init()
    {
        Loader.Init(_bundleCacheSize);
        Loader.SetUnloadAssetBundleCallBack(_OnUnloadAssetBundle);
        StartLoad();
    }

    public static bool CanAssetBunleLoader() => true;

    public static bool CanResourcesLoader() => false;

    public bool TryGetAssetBundlePath(string path, out string abPath, out string assetName) =>
        Loader.TryGetAssetBundlePath(path, out abPath, out assetName);

    public bool TryGetAssetReference(EngineObject? asset, out AssetReference? reference)
    {
        reference = asset != null ? _loadedAssets.GetValueOrDefault(asset.InstanceId) : null;
        return reference != null;
    }

    /// <summary>Drops unused assets whenever there are more than the cache may hold.</summary>
    public void StartAutoClear()
    {
        StopAutoClear();
        _clearing = Run(_DoClear());
    }

    public void StopAutoClear() => _clearing?.Stop();

    /// <summary>A routine. Does nothing while there are no more unused assets than <paramref name="cacheSize"/>.</summary>
    public IEnumerator ClearUnusedAsset(int cacheSize)
    {
        if (_unusedAssetsID.Count <= cacheSize) yield break;
        foreach (int id in _unusedAssetsID)
        {
            if (_loadedAssets.TryGetValue(id, out var reference)) Forget(reference);
        }
        _unusedAssetsID.Clear();
        Log.Line("AssetManager:ClearUnusedAsset");
        yield return Resources.UnloadUnused();
    }

    public void UnloadUnusedAndGC()
    {
        GC.Collect();
        Loader.UnloadUnusedBundle();
    }

    protected override void CreateStep()
    {
        Instance = this;
        SetUpQueue();
    }

    IEnumerator _DoClear()
    {
        while (true)
        {
            if (_unusedAssetsID.Count > _assetCacheSize) yield return ClearUnusedAsset(_assetCacheSize);
            yield return null;
        }
    }

    void _OnUnloadAssetBundle(string abPath)
    {
        if (Loader.GetAssetBundleAllAssetPath(abPath) is not { } paths)
        {
            Log.Error($"OnUnloadAssetBundle:{abPath}-Get AssetPathList is null");
            return;
        }
        foreach (string path in paths)
        {
            // An asset that is in several bundles was loaded from the first.
            if (_loadedAssetsByPath.TryGetValue(path, out var reference) && reference.AssetBundlePath == abPath) Forget(reference);
        }
    }

    void NewLoaded(string path, EngineObject? asset)
    {
        if (asset == null)
        {
            Log.Warning($"load asset failed:{path}");
            return;
        }
        if (_loadedAssets.ContainsKey(asset.InstanceId)) return;
        var reference = new AssetReference(Key(path), asset);
        _loadedAssets.Add(asset.InstanceId, reference);
        _loadedAssetsByPath[reference.Path] = reference;
    }

    void Forget(AssetReference reference)
    {
        _loadedAssets.Remove(reference.Asset.InstanceId);
        _loadedAssetsByPath.Remove(reference.Path);
    }

    EngineObject? Cached(string? path) => path != null ? _loadedAssetsByPath.GetValueOrDefault(Key(path))?.Asset : null;

    /// <summary>As the asset map writes paths.</summary>
    static string Key(string path) => path.Replace('\\', '/');
}
