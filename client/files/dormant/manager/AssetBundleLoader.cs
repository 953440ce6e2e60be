using System;
using System.Collections.Generic;
using Engine;

namespace Veltra.Framework;

/// <summary>
/// Loads bundles with all that they depend on, and caches them: a bundle that nobody needs is unloaded when the cache is full. Until
/// <see cref="Init"/> has run it knows no assets.
/// </summary>
public sealed partial class AssetBundleLoader
{
    /// <summary>Called with the path of a bundle that was unloaded.</summary>
    public delegate void OnUnloadAssetBundle(string abPath);

    static AssetBundleLoader? _instance;

    readonly Dictionary<string, AssetBundleReference> _loadingAssetBundles = [];
    readonly HashSet<string> _loadingAssets = [];
    LRU<string, AssetBundleReference>? _loadedAssetBundles;
    BundleManifest? _manifest;
    Dictionary<string, List<string>>? _assetMapBundles;
    Dictionary<string, List<string>>? _bundleMapAsset;
    OnUnloadAssetBundle? _onUnloadAssetBundle;

    static AssetBundleLoader() => Game.Ended += static () => _instance = null;

    public static AssetBundleLoader Instance => _instance ??= new();

    /// <summary>Called once more, it forgets the loaded bundles without unloading them.</summary>
    public void Init(int lruSize)
    {
        _loadedAssetBundles = new(lruSize) { onRemoveEntry = OnCacheOverflow };
        _loadingAssetBundles.Clear();
        _loadingAssets.Clear();
        try { _manifest = LoadLocalManifest(); }
        catch (Exception e)
        {
            _manifest = null;
            Log.Error($"{e}");
        }
        _loadMapping(AssetMapXml.FileName);
    }

    public void SetUnloadAssetBundleCallBack(OnUnloadAssetBundle? callback) => _onUnloadAssetBundle = callback;

    /// <summary>Replaces the asset map by that in another file.</summary>
    public void _loadMapping(string path) => LoadAssetMapXML(path, out _assetMapBundles, out _bundleMapAsset);

    /// <summary>Reads an asset map: the bundles of each asset, and the assets of each bundle. Both are null when it can't be read.</summary>
    public void LoadAssetMapXML(string path, out Dictionary<string, List<string>>? assetMap, out Dictionary<string, List<string>>? bundleMap)
    {
        var map = AssetMapXml.Read(path);
        assetMap = map?.Bundles;
        bundleMap = map?.Assets;
    }

    /// <summary>Null when the bundle holds no manifest; throws when there is no such bundle.</summary>
    public static BundleManifest? LoadLocalManifest() => ManifestBundle.Load(VFileSystem.GetABReadRealPath(GetReadMainBundlePath()));

    public static string GetReadFullPath(string abPath) => abPath;

    public static string GetReadMainBundlePath() => GetReadFullPath(ManifestBundle.Name);

    /// <summary>An asset's name in its bundle is the last part of its path. Without an entry in the map both are empty.</summary>
    public bool TryGetAssetBundlePath(string? resPath, out string abPath, out string assetName)
    {
        resPath = resPath?.Replace('\\', '/');
        if (string.IsNullOrEmpty(resPath) || _assetMapBundles?.TryGetValue(resPath, out var bundles) != true)
        {
            abPath = assetName = "";
            return false;
        }
        abPath = bundles![0];
        assetName = resPath[(resPath.LastIndexOf('/') + 1)..];
        return true;
    }

    /// <summary>The assets that the map lists for a bundle. Null when it lists none.</summary>
    public List<string>? GetAssetBundleAllAssetPath(string abPath) => _bundleMapAsset?.GetValueOrDefault(abPath);

    public void ReferenceAssetBundle(string? abPath) => Cached(abPath)?.Reference();

    public void UnReferenceAssetBundle(string? abPath) => Cached(abPath)?.UnReference();

    /// <summary>Keeps a bundle loaded until <see cref="AutoUnloadAssetBundle"/>. False for one that is neither loaded nor loading.</summary>
    public bool DontUnLoadAssetBundle(string? abPath) => AllowUnload(abPath, false);

    public bool AutoUnloadAssetBundle(string? abPath) => AllowUnload(abPath, true);

    public bool IsLoadedAssetBundle(string abPath) => _loadedAssetBundles?.ContainsKey(abPath) == true;

    public bool IsLoading(string abPath) => _loadingAssetBundles.ContainsKey(abPath);

    public bool HasReference(string abPath) => Cached(abPath)?.HasReference == true;

    /// <summary>Unloads a bundle that nobody needs, or cancels its load. False when it is needed or unknown.</summary>
    /// <param name="unloadDependencies">Also unloads the bundles that only this one has needed.</param>
    public bool UnloadAssetBundle(string abPath, bool unloadDependencies)
    {
        if (_loadingAssetBundles.TryGetValue(abPath, out var loading)) return loading.CanUnload && _loadingAssetBundles.Remove(abPath);
        if (Cached(abPath) is not { CanUnload: true } reference) return false;

        reference.AssetBundle!.Unload(true);
        reference.AssetBundle = null;
        _loadedAssetBundles!.Remove(abPath);
        Log.Line($"Unload  AB:{abPath}");
        _onUnloadAssetBundle?.Invoke(abPath);
        foreach (string needed in reference.Dependencies)
        {
            Known(needed)?.UnDepend();
            if (unloadDependencies) UnloadAssetBundle(needed, true);
        }
        return true;
    }

    /// <summary>Unloads the least recently used bundle that nobody needs. One call unloads one bundle and what only that has needed.</summary>
    public void UnloadUnusedBundle() => _loadedAssetBundles?.ClearOverflow(0);

    // A look-up marks the bundle as used and would move it to the front of the cache, which ends the pass. So the counts are tested first.
    public bool OnCacheOverflow(string abPath, AssetBundleReference reference) => reference.CanUnload && UnloadAssetBundle(abPath, true);

    bool AllowUnload(string? abPath, bool allows)
    {
        if (Known(abPath) is not { } reference) return false;
        reference.AllowsUnload = allows;
        return true;
    }

    AssetBundleReference? Known(string? abPath) =>
        abPath != null && _loadingAssetBundles.TryGetValue(abPath, out var loading) ? loading : Cached(abPath);

    /// <summary>Marks the bundle as used.</summary>
    AssetBundleReference? Cached(string? abPath) =>
        !string.IsNullOrEmpty(abPath) && _loadedAssetBundles?.TryGetValue(abPath, out var reference) == true ? reference : null;
}
