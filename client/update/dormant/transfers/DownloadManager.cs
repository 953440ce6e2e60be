using System;
using System.Collections;
using System.Linq;
using Engine;

namespace Veltra.Framework;

/// <summary>Works through download requests, one after another; the files of one are fetched at the same time. Main thread only.</summary>
public sealed class DownloadManager : ScriptComponent
{
    static DownloadManager? _instance;

    readonly AsyncExcutingQueue<DownloadRequest, Task> _downloadingQueue = new();
    (string User, string Password) _login = ("Anonymous", "");
    Routine? _download;

    /// <summary>The request whose files are being fetched.</summary>
    DownloadRequest? _running;

    static DownloadManager() => Game.Ended += static () => _instance = null;

    public static DownloadManager Instance
    {
        get
        {
            if (_instance != null) return _instance;
            var holder = new SceneObject("DownloadManager");
            SceneObject.KeepAcrossScenes(holder);
            return _instance = holder.Add<DownloadManager>();
        }
    }

    /// <summary>The FTP login of later requests. Those that wait already keep theirs.</summary>
    public void SetCredentials(string username, string password) => _login = (username, password);

    public void StartDownload()
    {
        StopDownload();
        _download = Run(DownloadAll());
    }

    /// <summary>Requests that wait stay in the queue.</summary>
    public void StopDownload()
    {
        _download?.Stop();
        _download = null;
    }

    /// <param name="onAllExcuted">Called when the request has ended, unless it was cancelled. One that the request has already stays.</param>
    public void DownloadRequestAsync(DownloadRequest? request, Action<Request>? onAllExcuted)
    {
        if (request is null) return;
        request.onAllExcuted ??= onAllExcuted;
        request.Login = _login;
        _downloadingQueue.AddRequest(request);
    }

    /// <summary>A routine that ends when the request is done or cancelled.</summary>
    public IEnumerator DownloadRequestAsync(DownloadRequest? request)
    {
        DownloadRequestAsync(request, null);
        yield return new RequestAsync(request);
    }

    protected override void CreateStep()
    {
        _downloadingQueue.SetRequestExcuted(OnRequestDownloaded);
        _downloadingQueue.SetTaskAsyncExcutor(DownloadTaskAsync);
        StartDownload();
    }

    protected override void DestroyStep() => _StopAllDownload();

    void _StopAllDownload()
    {
        WebManager.Instance.StopAllDownload();
        // Code that waits for them goes on.
        foreach (var request in _downloadingQueue.GetQueue().Append(_running))
            if (request is { IsDone: false }) request.Cancle();
        if (_running is not null) DiscardUnfinished(_running);
    }

    IEnumerator DownloadAll()
    {
        while (true)
        {
            if (_downloadingQueue.GetQueue().Count > 0) yield return _downloadingQueue.Excute();
            else yield return null;
        }
    }

    void DownloadTaskAsync(Task task)
    {
        if (task.IsDone) return;
        if (task is not DownloadTask download)
        {
            task.IsDone = true;
            return;
        }
        _running = (DownloadRequest)download.Request!;
        WebManager.Instance.SetCredentials(_running.Login.User, _running.Login.Password);
        WebManager.Instance.BeginDownload(download.RemotePath, new WebDownloadCallback(), download, download.NetType);
    }

    void OnRequestDownloaded(DownloadRequest request)
    {
        _running = null;
        DiscardUnfinished(request);
        if (request.IsCancel) return;
        try
        {
            request.CallAllExcuted();
        }
        catch (Exception e)
        {
            // It would end the routine, and with it all later downloads.
            Log.Exception(e);
        }
    }

    static void DiscardUnfinished(DownloadRequest request)
    {
        foreach (var task in request.OfType<DownloadTask>().Where(task => task.IsError))
        {
            WebManager.Instance.StopDownload(task);
            task.Discard();
        }
    }
}
