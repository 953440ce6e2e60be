using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Veltra.Framework;

namespace KZ;

public sealed partial class KZAssetBundleManager
{
    readonly Dictionary<string, AsyncLoadQueue> _asyncName2LoadDict = new(Names);
    readonly Dictionary<string, List<AsyncCallback<AssetBundle>>> _asyncName2CallbackDict = new(Names);

    /// <summary>
    /// The callback runs in a later frame, when the bundle and all its dependencies are loaded; the caller then has a reference. A
    /// callback that gets null has nothing to release.
    /// </summary>
    public void GetAssetBundleAsync(string abName, Action<AssetBundle?, object?>? callback, object? parameter)
    {
        if (string.IsNullOrEmpty(abName))
            throw new ArgumentException("KZAssetBundleManager.GetAssetBundleAsync(): abName is null or empty");
        if (!_asyncName2CallbackDict.TryGetValue(abName, out var callers)) _asyncName2CallbackDict[abName] = callers = [];
        callers.Add(new(callback, parameter));
        if (_bundleName2WrapDict.ContainsKey(abName)) VeltraCore.RunUnlessClosing(AnswerLater(abName, callers));
        else LoadFromQueue(abName);
    }

    /// <summary>Loads the bundle and its dependencies in parallel, then runs the callbacks that wait for it.</summary>
    public void LoadFromQueue(string abName)
    {
        if (_asyncName2LoadDict.ContainsKey(abName)) return;
        var queue = new AsyncLoadQueue(abName);
        _asyncName2LoadDict[abName] = queue;
        queue.AddRange(KZAssetBundleUtils.GetAllDependencies(abName));
        queue.OnLoadStart();
        foreach (var name in queue.loadQueue) VeltraCore.RunUnlessClosing(_LoadFromFileAsync(queue, name));
    }

    IEnumerator _LoadFromFileAsync(AsyncLoadQueue queue, string abName)
    {
        var generation = _generation;
        var wrap = _bundleName2WrapDict.GetValueOrDefault(abName) ?? BeginLoad(abName);
        do yield return null;
        while (wrap.request is not null);
        if (generation == _generation && queue.OnLoadFinish(abName)) Finish(queue);
    }

    AssetBundleWrap BeginLoad(string abName)
    {
        var wrap = new AssetBundleWrap(abName);
        _bundleName2WrapDict[abName] = wrap;
        var request = KZAssetBundleUtils.PathToLoad(abName) is { } path ? KZAssetBundleUtils.LoadABFromFileAsync(path) : null;
        wrap.request = request;
        if (request is null) Arrive(wrap, null);
        else request.Completed += () => Arrive(wrap, request.Bundle);
        return wrap;
    }

    void Arrive(AssetBundleWrap wrap, AssetBundle? bundle)
    {
        wrap.request = null;
        Store(wrap, bundle);
        if (!wrap.IsValid) Logger.LogErr($"KZAssetBundleManager._LoadFromFileAsync(): load request return null assetBundle {wrap.name}");
    }

    void Finish(AsyncLoadQueue queue)
    {
        var generation = _generation;
        var wrap = _bundleName2WrapDict[queue.mainName];
        if (wrap.IsValid)
        {
            Hold(wrap);
            Answer(wrap);
            if (generation == _generation) _asyncName2LoadDict.Remove(queue.mainName);
            return;
        }
        // The load has failed. Clean up before the callbacks, so that a retry from one of them starts a new load.
        _asyncName2LoadDict.Remove(queue.mainName);
        foreach (var name in queue.loadQueue)
            if (_bundleName2WrapDict[name] is { HasReference: false, HasDepend: false } unheld && !IsQueued(name)) Unload(unheld, true);
        Answer(wrap);
    }

    bool IsQueued(string abName) => _asyncName2LoadDict.Values.Any(queue => queue.loadQueue.Contains(abName, Names));

    /// <summary>
    /// Runs the callbacks for a cached bundle one frame later. By then it may have been unloaded, and its callbacks may have run or been
    /// dropped.
    /// </summary>
    IEnumerator AnswerLater(string abName, List<AsyncCallback<AssetBundle>> callers)
    {
        yield return null;
        if (_asyncName2CallbackDict.GetValueOrDefault(abName) != callers) yield break;
        if (IsSettled(abName) && Array.TrueForAll(KZAssetBundleUtils.GetAllDependencies(abName), IsSettled))
            Answer(_bundleName2WrapDict[abName]);
        else LoadFromQueue(abName);
    }

    bool IsSettled(string abName) => _bundleName2WrapDict.GetValueOrDefault(abName) is { request: null };

    /// <summary>
    /// Takes every caller's reference before the first callback, so that a caller who releases at once doesn't unload the bundle for the
    /// next.
    /// </summary>
    void Answer(AssetBundleWrap wrap)
    {
        if (!_asyncName2CallbackDict.Remove(wrap.name, out var callers)) return;
        if (wrap.IsValid)
        {
            Hold(wrap);
            foreach (var _ in callers) wrap.Reference();
        }
        var generation = _generation;
        for (var i = 0; i < callers.Count && generation == _generation; i++) callers[i].Call(wrap.assetBundle);
    }
}
