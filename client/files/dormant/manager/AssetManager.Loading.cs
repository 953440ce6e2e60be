using System;
using System.Collections;
using Engine;

namespace Veltra.Framework;

public sealed partial class AssetManager
{
    readonly AsyncExcutingQueue<LoadRequest, Task> _loadingQueue = new();
    Routine? _loading;
    Routine? _pass;

    /// <summary>Null, with a warning, when there is no such asset. Counts no user.</summary>
    public EngineObject? LoadAsset(string path, Type type)
    {
        if (string.IsNullOrEmpty(path)) throw new VeltraException("LoadAsset:path is null or empty");
        var asset = Cached(path);
        if (asset) return asset;
        if (Loader.TryGetAssetBundlePath(path, out string abPath, out string assetName))
            asset = Loader.LoadFromAssetBundle(abPath, assetName, type);
        NewLoaded(path, asset);
        return asset;
    }

    /// <summary>
    /// The callback gets the asset, or null when there is none, and the path. An asset that was loaded for it keeps its bundle loaded.
    /// </summary>
    public void LoadAssetAsync(string path, Type type, Action<EngineObject?, string>? callback)
    {
        if (string.IsNullOrEmpty(path)) throw new VeltraException("LoadAssetAsync:path is null or empty");
        Run(_LoadAsync(path, type, callback));
    }

    /// <summary>Loads all within the call.</summary>
    public void LoadRequest(LoadRequest? req)
    {
        if (req == null) return;
        foreach (var task in req) LoadTask(task);
        OnRequestLoaded(req);
    }

    /// <param name="onAllExcuted">Ignored when the request has a callback already.</param>
    public void LoadRequestAsync(LoadRequest req, Action<Request>? onAllExcuted)
    {
        req.onAllExcuted ??= onAllExcuted;
        _loadingQueue.AddRequest(req);
    }

    /// <summary>A routine that queues the request and ends when it is done or cancelled.</summary>
    public IEnumerator LoadRequestAsync(LoadRequest req)
    {
        _loadingQueue.AddRequest(req);
        yield return new RequestAsync(req);
    }

    public Routine LoadReq(LoadRequest req) => Run(LoadRequestAsync(req));

    /// <summary>Starts to work on the queued requests.</summary>
    public void StartLoad()
    {
        StopLoad();
        _loading = Run(_DoLoad());
    }

    public void StopLoad()
    {
        _loading?.Stop();
        _pass?.Stop();
    }

    void SetUpQueue()
    {
        _loadingQueue.SetTaskAsyncExcutor(LoadTaskAsync);
        _loadingQueue.SetTaskExcutor(LoadTask);
        _loadingQueue.SetRequestExcuted(OnRequestLoaded);
    }

    IEnumerator _DoLoad()
    {
        while (true)
        {
            // A separate routine: an exception in a request's callback ends only this pass.
            if (_loadingQueue.GetQueue().Count > 0 && _pass is not { IsRunning: true }) _pass = Run(_loadingQueue.Excute());
            yield return null;
        }
    }

    IEnumerator _LoadAsync(string path, Type type, Action<EngineObject?, string>? callback)
    {
        var cached = Cached(path);
        if (cached || !Loader.TryGetAssetBundlePath(path, out string abPath, out string assetName))
        {
            callback?.Invoke(cached, path);
            yield break;
        }
        yield return Loader.LoadFromAssetBundleAsync(abPath, assetName, type, asset =>
        {
            if (callback == null) return;
            if (asset) Loader.ReferenceAssetBundle(abPath);
            NewLoaded(path, asset);
            callback(asset, path);
        });
    }

    void LoadTaskAsync(Task task)
    {
        if (task.IsDone) return;
        if (task is not LoadTask load)
        {
            task.IsDone = true;
            return;
        }
        var cached = Cached(load.Path);
        if (cached) Deliver(load, cached);
        else if (!load.IsLoadFromBundle) load.IsDone = true;
        else Run(Loader.LoadFromAssetBundleAsync(load.AssetBundlePath!, load.AssetName!, load.AssetType, asset =>
        {
            NewLoaded(load.Path!, asset);
            Deliver(load, asset);
        }));
    }

    void LoadTask(Task task)
    {
        if (task.IsDone) return;
        if (task is LoadTask load) Deliver(load, LoadAsset(load.Path!, load.AssetType));
        else task.IsDone = true;
    }

    /// <summary>The bundle is referenced until <see cref="OnRequestLoaded"/>, so that it outlives the request's other tasks.</summary>
    void Deliver(LoadTask task, EngineObject? asset)
    {
        task.LoadedAsset = asset;
        if (asset && task.IsLoadFromBundle) Loader.ReferenceAssetBundle(task.AssetBundlePath);
        task.IsDone = true;
    }

    void OnRequestLoaded(LoadRequest req)
    {
        foreach (var task in req)
        {
            if (task is LoadTask { IsLoadFromBundle: true } load && load.LoadedAsset) Loader.UnReferenceAssetBundle(load.AssetBundlePath);
        }
        if (!req.IsCancel) req.CallAllExcuted();
    }
}
