using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using Veltra.Framework;

namespace KZ;

/// <summary>
/// Caches the loaded bundles with their dependencies, and counts references. A bundle is unloaded when it has no reference left and no
/// referenced bundle depends on it.
/// </summary>
public sealed partial class KZAssetBundleManager : SingletonPtr<KZAssetBundleManager>
{
    const string Banner = "---------------------- Bundle Cache ----------------------";

    // Names ignore case, as in the manifest and the blocks. Otherwise another spelling would load a second copy of the bundle, and
    // unloading that copy would destroy the assets of the first.
    static readonly StringComparer Names = StringComparer.OrdinalIgnoreCase;

    readonly Dictionary<string, AssetBundleWrap> _bundleName2WrapDict = new(Names);
    readonly Dictionary<int, string> _bundleID2NameDict = [];

    /// <summary>Incremented by <see cref="Clear"/>, which cancels the routines that began in an earlier generation.</summary>
    int _generation;

    public IReadOnlyDictionary<string, AssetBundleWrap> BundleName2WrapDict => _bundleName2WrapDict;

    public void Init() => KZAssetBundleUtils.Init();

    /// <summary>
    /// Takes a reference on the bundle, and completes any pending load of it or its dependencies synchronously. Null when it can't be
    /// loaded; the failure is cached until <see cref="Clear"/>.
    /// </summary>
    public AssetBundle? GetAssetBundle(string abName)
    {
        if (string.IsNullOrEmpty(abName)) throw new ArgumentException("KZAssetBundleManager.GetAssetBundle(): abName is null or empty");
        var wrap = LoadNow(abName);
        Hold(wrap);
        wrap.Reference();
        return wrap.assetBundle;
    }

    /// <summary>Releases one reference. While asynchronous loads are pending, the release is deferred until the last has ended.</summary>
    public void UnuseAssetBundle(AssetBundle? assetBundle, bool unloadAllLoadedObjects)
    {
        if (ReferenceEquals(assetBundle, null)) throw new ArgumentException("KZAssetBundleManager.UnuseAssetBundle(): assetBundle is null");
        var wrap = _bundleID2NameDict.TryGetValue(assetBundle.InstanceId, out var name) ? _bundleName2WrapDict[name] : null;
        if (wrap is null && assetBundle)
            throw new ArgumentException("KZAssetBundleManager.UnuseAssetBundle(): assetBundle instance id not found in cache");

        if (wrap is null || wrap.ReferenceCount == wrap.waitingReleases)
            Log.Error("KZAssetBundleManager.UnuseAssetBundle(): "
                + $"{name ?? "an unloaded bundle"} is released more often than it was asked for");
        else if (_asyncName2LoadDict.Count == 0) Release(wrap, unloadAllLoadedObjects);
        else VeltraCore.RunUnlessClosing(ReleaseLater(wrap, unloadAllLoadedObjects));
    }

    /// <summary>Unloads every bundle with its assets. Pending callbacks are dropped.</summary>
    public void Clear()
    {
        Log.Line("==================>>>> KZAssetBundleManager.Clear()");
        ClearAllAssetBundles();
    }

    public void ClearAllAssetBundles()
    {
        _generation++;
        _asyncName2LoadDict.Clear();
        _asyncName2CallbackDict.Clear();
        foreach (var wrap in (AssetBundleWrap[])[.. _bundleName2WrapDict.Values])
        {
            // Complete a pending load now. If it finished later, it would briefly replace a copy that has been loaded since.
            wrap.request?.Complete();
            Unload(wrap, true);
        }
    }

    public void Print()
    {
        Log.Line(Banner);
        foreach (var (name, wrap) in _bundleName2WrapDict) Log.Line($"{name},{wrap}\n");
        Log.Line(Banner);
    }

    /// <summary>The bundle's record. Its load has succeeded or failed when this returns.</summary>
    AssetBundleWrap LoadNow(string abName)
    {
        if (_bundleName2WrapDict.TryGetValue(abName, out var wrap)) wrap.request?.Complete();
        else
        {
            wrap = new(abName);
            _bundleName2WrapDict[abName] = wrap;
            if (KZAssetBundleUtils.PathToLoad(abName) is { } path) Store(wrap, KZAssetBundleUtils.LoadABFromFile(path, false));
        }
        return wrap;
    }

    void Store(AssetBundleWrap wrap, AssetBundle? bundle)
    {
        wrap.Set(bundle);
        if (wrap.IsValid) _bundleID2NameDict[wrap.GetInstanceID()] = wrap.name;
    }

    /// <summary>Raises the depend count of the bundle and of each dependency, unless the bundle has done so already.</summary>
    void Hold(AssetBundleWrap wrap)
    {
        if (wrap.holds is not null) return;
        wrap.holds = [wrap, .. Array.ConvertAll(KZAssetBundleUtils.GetAllDependencies(wrap.name), LoadNow)];
        foreach (var held in wrap.holds) held.Depend();
    }

    void Release(AssetBundleWrap wrap, bool withAssets)
    {
        if (!wrap.UnReference() || wrap.holds is not { } holds) return;
        wrap.holds = null;
        foreach (var held in holds)
            if (held.UnDepend() && !held.HasReference) Unload(held, withAssets);
    }

    /// <summary>Waits for the pending loads, because they rely on cached bundles whose counts they haven't raised yet.</summary>
    IEnumerator ReleaseLater(AssetBundleWrap wrap, bool withAssets)
    {
        var generation = _generation;
        wrap.waitingReleases++;
        while (generation == _generation && _asyncName2LoadDict.Count > 0) yield return null;
        wrap.waitingReleases--;
        if (generation == _generation) Release(wrap, withAssets);
    }

    void Unload(AssetBundleWrap wrap, bool withAssets)
    {
        _bundleName2WrapDict.Remove(wrap.name);
        if (ReferenceEquals(wrap.assetBundle, null)) return;
        _bundleID2NameDict.Remove(wrap.assetBundle.InstanceId);
        // A script that was handed the bundle may have unloaded it on its own.
        if (wrap.assetBundle) wrap.assetBundle.Unload(withAssets);
    }
}
