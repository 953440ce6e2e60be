using System;
using System.Collections.Generic;
using System.Threading;

namespace Nimbo;

/// <summary>
/// Runs downloads in order, a limited number at once, and keeps the totals that the update screen shows. Any thread may add downloads;
/// everything else is for the main thread only.
/// </summary>
public sealed class NimboDownloadHandler(NimboDownloadHandler.DownloadStrategy strategy)
{
    /// <summary>Whether a failure keeps further downloads from starting until <see cref="ResumeDownloaders"/>.</summary>
    public enum DownloadStrategy { ERROR_PAUSE, ERROR_CONTINUE }

    public enum InnerState { _NONE, _START, _WORKING, _STOP, _ABORT, _PAUSED }

    public const int DEFAULT_CONCURRENT_COUNT = 10;

    /// <summary>Called for each downloader that has ended, with or without an error.</summary>
    public Action<NimboFileDownloader>? onDownloaderFinish;

    /// <summary>The pause, set by a failure: no download starts, and the running ones continue.</summary>
    public volatile bool IsPauseDownload;

    /// <summary>The hold, which has the same effect as the pause. It keeps new downloads waiting for the player's consent.</summary>
    public volatile bool _lockWaitDownBusy;

    /// <summary>Guards the waiting list and its total.</summary>
    readonly Lock _waitLock = new();

    readonly LinkedList<NimboFileDownloader> _lWaitDownload = [], _lCurrentDownload = [];
    readonly List<NimboFileDownloader> _lFinishDownload = [];
    long _nTotalFinishedSize;

    public DownloadStrategy currentStategy { get; set; } = strategy;
    public int MaxConcurrent { get; set; } = DEFAULT_CONCURRENT_COUNT;

    /// <summary>For information only: the queue is stopped by the pause and the hold, not by this state.</summary>
    public InnerState _state { get; private set; }

    /// <summary>The total size of all files added, including the finished and the failed ones.</summary>
    public long totalWaitSize
    {
        get { lock (_waitLock) return field; }
        set { lock (_waitLock) field = value; }
    }

    /// <summary>The bytes of the finished files and those of the running ones so far.</summary>
    public long totalDownloadedSize { get; set; }

    /// <summary>The bytes received between the last two ticks.</summary>
    public long totalDownloadSpeed { get; set; }

    public bool IsBusy
    {
        get { lock (_waitLock) return _lWaitDownload.Count + _lCurrentDownload.Count + _lFinishDownload.Count > 0; }
    }

    /// <summary>Returns whether the owner is still verifying or unpacking the finished file at a path.</summary>
    internal Predicate<string>? IsUsedByOwner { get; set; }

    public void StartService()
    {
        Clear();
        _state = InnerState._START;
    }

    public void StopService()
    {
        Clear();
        _state = InnerState._STOP;
    }

    /// <summary>Like <see cref="Clear"/>, but keeps the totals, the hold and the pause.</summary>
    public void AbortDownloaders()
    {
        DropAll();
        _state = InnerState._ABORT;
    }

    /// <summary>
    /// Aborts the running downloads without calling their callbacks, and resets the queue, the totals, the hold and the pause.
    /// </summary>
    public void Clear()
    {
        DropAll();
        totalWaitSize = totalDownloadedSize = totalDownloadSpeed = _nTotalFinishedSize = 0;
        IsPauseDownload = _lockWaitDownBusy = false;
    }

    public void AddWaitDownloader(NimboFileDownloader downloader)
    {
        lock (_waitLock)
        {
            _lWaitDownload.AddLast(downloader);
            totalWaitSize += Math.Max(downloader.downloadFile.FileSize, 0);
        }
    }

    /// <summary>Adds a downloader and holds the queue.</summary>
    public void AddWaitDownloaderBackend(NimboFileDownloader downloader)
    {
        _lockWaitDownBusy = true;
        AddWaitDownloader(downloader);
    }

    public void AddWaitDownloaderBackendOPDone() => _lockWaitDownBusy = false;

    /// <summary>Requeues a failed downloader, whose size is already in the total. Holds the queue.</summary>
    public void InsertToFirstWaitDownloaderBackend(NimboFileDownloader downloader)
    {
        _lockWaitDownBusy = true;
        // A file that was downloaded and then failed to unpack would otherwise count twice.
        if (downloader.isDone() && !downloader.IsError) _nTotalFinishedSize -= downloader.downloadedSize;
        lock (_waitLock) _lWaitDownload.AddFirst(downloader);
    }

    public void ResumeDownloaders() => IsPauseDownload = false;

    /// <summary>Whether the queue is not held.</summary>
    public bool IsWaitDownload() => !_lockWaitDownBusy;

    public void Tick(float dt)
    {
        foreach (var finished in _lFinishDownload) _nTotalFinishedSize += finished.downloadedSize;
        _lFinishDownload.Clear();

        while (_lCurrentDownload.Count < MaxConcurrent && TakeNext() is { } next)
        {
            _state = InnerState._WORKING;
            _lCurrentDownload.AddLast(next);
            next.Value.Boot();
        }

        totalDownloadedSize = _nTotalFinishedSize;
        totalDownloadSpeed = 0;
        // A downloader's callback may clear the queue, which detaches the next node.
        for (var node = _lCurrentDownload.First; node?.List is not null;)
        {
            var running = node;
            node = node.Next;
            Poll(running, dt);
        }
    }

    /// <summary>
    /// Dequeues the first waiting downloader whose destination is free: two with the same path would corrupt each other's file.
    /// </summary>
    LinkedListNode<NimboFileDownloader>? TakeNext()
    {
        lock (_waitLock)
        {
            if (_lockWaitDownBusy || IsPauseDownload) return null;
            var node = _lWaitDownload.First;
            while (node?.Value.Destination is { } path && IsInUse(path)) node = node.Next;
            if (node is not null) _lWaitDownload.Remove(node);
            return node;
        }
    }

    bool IsInUse(string path)
    {
        foreach (var running in _lCurrentDownload)
            if (running.Destination == path) return true;
        return IsUsedByOwner?.Invoke(path) ?? false;
    }

    void Poll(LinkedListNode<NimboFileDownloader> node, float dt)
    {
        var downloader = node.Value;
        downloader.Check(dt);
        // isDone() is read first, because a downloader with its own thread sets its error before it is done.
        var hasEnded = downloader.isDone() || downloader.IsError;
        totalDownloadedSize += downloader.downloadedSize;
        if (!hasEnded)
        {
            totalDownloadSpeed += Math.Max(downloader.downloadLastReceiveSize, 0);
            return;
        }

        _lCurrentDownload.Remove(node);
        if (!downloader.IsError) _lFinishDownload.Add(downloader);
        else if (currentStategy == DownloadStrategy.ERROR_PAUSE)
        {
            IsPauseDownload = true;
            _state = InnerState._PAUSED;
        }
        downloader.Finish();
        try { downloader.onFinishCallback?.Invoke(); }
        finally { onDownloaderFinish?.Invoke(downloader); }
    }

    void DropAll()
    {
        lock (_waitLock) _lWaitDownload.Clear();
        foreach (var running in _lCurrentDownload)
        {
            running.Abort();
            running.Finish();
        }
        _lCurrentDownload.Clear();
        _lFinishDownload.Clear();
    }
}
