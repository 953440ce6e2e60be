using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using Veltra.Framework;

namespace KZ;

/// <summary>
/// Keeps the loaded bundles, each with all that it depends on. A bundle is unloaded when no caller has it any more
/// and no bundle that a caller has depends on it.
/// </summary>
public sealed partial class KZAssetBundleManager : SingletonPtr<KZAssetBundleManager>
{
    const string Banner = "---------------------- Bundle Cache ----------------------";

    // As in the manifest and the blocks. Another spelling would load a second copy, and take the first one's assets with it when it goes.
    static readonly StringComparer Names = StringComparer.OrdinalIgnoreCase;

    readonly Dictionary<string, AssetBundleWrap> _bundleName2WrapDict = new(Names);
    readonly Dictionary<int, string> _bundleID2NameDict = [];

    /// <summary>Rises with each <see cref="Clear"/>: a routine that began under another number has nothing left to do.</summary>
    int _generation;

    public IReadOnlyDictionary<string, AssetBundleWrap> BundleName2WrapDict => _bundleName2WrapDict;

    public void Init() => KZAssetBundleUtils.Init();

    /// <summary>
    /// Takes a reference on the bundle. What is still loading of it is completed inside the call.
    /// None when it can't be loaded, which is remembered until <see cref="Clear"/>.
    /// </summary>
    public AssetBundle? GetAssetBundle(string abName)
    {
        if (string.IsNullOrEmpty(abName)) throw new ArgumentException("KZAssetBundleManager.GetAssetBundle(): abName is null or empty");
        var wrap = LoadNow(abName);
        Hold(wrap);
        wrap.Reference();
        return wrap.assetBundle;
    }

    /// <summary>Gives one reference back: inside the call or, while asynchronous loads are pending, when the last of them has ended.</summary>
    public void UnuseAssetBundle(AssetBundle? assetBundle, bool unloadAllLoadedObjects)
    {
        if (ReferenceEquals(assetBundle, null)) throw new ArgumentException("KZAssetBundleManager.UnuseAssetBundle(): assetBundle is null");
        var wrap = _bundleID2NameDict.TryGetValue(assetBundle.InstanceId, out var name) ? _bundleName2WrapDict[name] : null;
        if (wrap is null && assetBundle) throw new ArgumentException("KZAssetBundleManager.UnuseAssetBundle(): assetBundle instance id not found in cache");

        if (wrap is null || wrap.ReferenceCount == wrap.waitingReleases)
            Log.Error($"KZAssetBundleManager.UnuseAssetBundle(): {name ?? "an unloaded bundle"} is released more often than it was asked for");
        else if (_asyncName2LoadDict.Count == 0) Release(wrap, unloadAllLoadedObjects);
        else VeltraCore.RunUnlessClosing(ReleaseLater(wrap, unloadAllLoadedObjects));
    }

    /// <summary>Unloads every bundle with its assets. Those who wait for one are not answered.</summary>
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
            // Left to arrive later, it would for a moment stand in for the copy that has been loaded since.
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

    /// <summary>The record of that name, loaded or failed when the call returns.</summary>
    AssetBundleWrap LoadNow(string abName)
    {
        if (_bundleName2WrapDict.TryGetValue(abName, out var wrap)) wrap.request?.Complete();
        else
        {
            _bundleName2WrapDict[abName] = wrap = new(abName);
            if (KZAssetBundleUtils.PathToLoad(abName) is { } path) Store(wrap, KZAssetBundleUtils.LoadABFromFile(path, false));
        }
        return wrap;
    }

    void Store(AssetBundleWrap wrap, AssetBundle? bundle)
    {
        wrap.Set(bundle);
        if (wrap.IsValid) _bundleID2NameDict[wrap.GetInstanceID()] = wrap.name;
    }

    /// <summary>Puts one hold on the record and on each dependency, unless it has done so already.</summary>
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

    /// <summary>A pending load counts on bundles that it doesn't hold yet.</summary>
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
