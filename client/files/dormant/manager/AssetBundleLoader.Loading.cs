/*
 * Opens bundle files, puts them in the cache and then loads their direct dependencies recursively,
 * either within the call (Load) or as a routine (LoadAsync). The two meet in _loadingAssetBundles:
 * Load takes the entry of a pending routine, which then learns from EndLoading that it has lost
 * and discards its own copy. Neither reports a result, so callers look in the cache afterwards,
 * where a missing bundle means failure. Init must come first, because Open throws without a cache.
 */
using System;
using System.Collections;
using Engine;

namespace Veltra.Framework;

// While a bundle's dependencies are loaded it is held by one dependency, so that a full cache doesn't unload it.
public sealed partial class AssetBundleLoader
{
    /// <summary>Null, with a warning, for an asset that the map doesn't list.</summary>
    public AssetBundle? LoadAssetBundleWithResPath(string resPath)
    {
        if (TryGetAssetBundlePath(resPath, out string abPath, out _)) return LoadAssetBundle(abPath);
        Log.Warning($"not found bundle resPath:{resPath}");
        return null;
    }

    public AssetBundle? LoadAssetBundle(string abPath)
    {
        Load(abPath, isDep: false);
        return Cached(abPath)?.AssetBundle;
    }

    /// <summary>A routine. The callback gets null after a failure.</summary>
    public IEnumerator LoadAssetBundleAsync(string abPath, Action<AssetBundle?>? callback)
    {
        yield return LoadAsync(abPath, isDep: false);
        callback?.Invoke(Cached(abPath)?.AssetBundle);
    }

    public EngineObject? LoadFromAssetBundle(string abPath, string assetName, Type type)
    {
        var bundle = LoadAssetBundle(abPath);
        return bundle != null ? Checked(bundle.LoadAsset(assetName, type), abPath, assetName) : null;
    }

    /// <summary>A routine. Simultaneous requests for one asset share a load.</summary>
    public IEnumerator LoadFromAssetBundleAsync(string abPath, string assetName, Type type, Action<EngineObject?> callback)
    {
        if (!IsLoadedAssetBundle(abPath)) yield return LoadAssetBundleAsync(abPath, null);
        if (Cached(abPath) is not { } reference)
        {
            callback(null);
            yield break;
        }
        string key = $"{abPath}@{assetName}";
        if (!_loadingAssets.Add(key))
        {
            while (_loadingAssets.Contains(key)) yield return null;
            // The first request may have failed or been stopped, so this one loads for itself
            // instead of taking over a result.
            callback(LoadFromAssetBundle(abPath, assetName, type));
            yield break;
        }
        // Without this count the bundle could be unloaded while the asset is on its way. It is
        // given back before the callback runs, so a callback that wants the bundle kept must add
        // its own reference, as those in AssetManager do.
        reference.Reference();
        AssetRequest request;
        try
        {
            request = reference.AssetBundle!.LoadAssetAsync(assetName, type);
            yield return request;
        }
        finally   // Also when the routine is stopped.
        {
            reference.UnReference();
            _loadingAssets.Remove(key);
        }
        callback(Checked(request.Asset, abPath, assetName));
    }

    void Load(string abPath, bool isDep)
    {
        if (Cached(abPath) is { } cached)
        {
            if (isDep) cached.Depend();
            return;
        }
        var bundle = Open(abPath, static path => AssetBundle.LoadFromFile(path));
        if (bundle == null)
        {
            Log.Error($"Fail Load AssetBundle:{abPath}");
            return;
        }
        // Takes over the counts of an asynchronous load that is under way. That one drops its copy when it arrives.
        if (_loadingAssetBundles.Remove(abPath, out var reference)) reference.IsAwaited = true;
        else reference = new(abPath);
        // For a dependency this is the count of the bundle that needs it, and it stays. For a
        // requested bundle it is only a hold until its dependencies are in: when A needs B and
        // both are new, A goes from 0 to 1 and back to 0, while B ends at 1.
        reference.Depend();
        Keep(reference, bundle);
        foreach (string needed in DirectDependencies(abPath))
        {
            Load(needed, isDep: true);
            // UnloadAssetBundle takes one count from each bundle listed here, so one that failed
            // to load must stay out.
            if (IsLoadedAssetBundle(needed)) reference.Dependencies.Add(needed);
        }
        if (!isDep) reference.UnDepend();
    }

    IEnumerator LoadAsync(string abPath, bool isDep)
    {
        if (Known(abPath) is { } known)
        {
            // Counted before the wait, so that the load can't be cancelled in between.
            if (isDep) known.Depend();
            while (IsLoading(abPath)) yield return null;
            yield break;
        }
        var reference = new AssetBundleReference(abPath);
        if (isDep) reference.Depend();
        _loadingAssetBundles.Add(abPath, reference);
        var request = Open(abPath, static path => AssetBundle.LoadFromFileAsync(path));
        bool isHeld = false;
        try
        {
            yield return request;
            var bundle = request?.Bundle;
            // After a cancellation or a takeover by Load the entry is gone, and nobody else will
            // unload this copy.
            if (!EndLoading(reference)) Discard(bundle);
            else if (bundle != null)
            {
                isHeld = !isDep;
                if (isHeld) reference.Depend();
                Keep(reference, bundle);
                foreach (string needed in DirectDependencies(abPath))
                {
                    yield return LoadAsync(needed, isDep: true);
                    if (IsLoadedAssetBundle(needed)) reference.Dependencies.Add(needed);
                }
            }
        }
        finally   // Also when the routine is stopped.
        {
            // Has no effect after a normal arrival. When the routine was stopped during the wait
            // it removes the entry, without which others would wait on IsLoading for ever.
            EndLoading(reference);
            reference.IsAwaited = false;
            // A stopped routine can't receive the bundle, so it is unloaded once the file request
            // completes.
            if (request is { IsDone: false }) request.Completed += () => Discard(request.Bundle);
            if (isHeld) reference.UnDepend();
        }
    }

    /// <summary>False when the load was cancelled, or a synchronous one was faster.</summary>
    bool EndLoading(AssetBundleReference reference) =>
        _loadingAssetBundles.TryGetValue(reference.Path, out var loading) && loading == reference && _loadingAssetBundles.Remove(reference.Path);

    /// <summary>
    /// Runs before the dependencies are loaded, so that a cycle ends: when A needs B and B needs A,
    /// the second look for A finds it in the cache.
    /// </summary>
    void Keep(AssetBundleReference reference, AssetBundle bundle)
    {
        reference.AssetBundle = bundle;
        _loadedAssetBundles!.Set(reference.Path, reference);
    }

    string[] DirectDependencies(string abPath) => _manifest != null ? _manifest.DirectDependencies(abPath) : [];

    /// <summary>Null, with a log line, for a path that leaves the file system.</summary>
    T? Open<T>(string abPath, Func<string, T?> open) where T : class
    {
        if (_loadedAssetBundles == null) throw new VeltraException("AssetBundleLoader.Init hasn't been called.");
        try { return open(VFileSystem.GetABReadRealPath(GetReadFullPath(abPath))); }
        catch (ArgumentException e)
        {
            Log.Exception(e);
            return null;
        }
    }

    static void Discard(AssetBundle? bundle)
    {
        if (bundle != null) bundle.Unload(true);
    }

    static EngineObject? Checked(EngineObject? asset, string abPath, string assetName)
    {
        if (asset == null) Log.Warning($"No found {assetName} in {abPath}");
        return asset;
    }
}
