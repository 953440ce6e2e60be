using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Nimbo;

namespace KZ;

// Offers the download to the player, records the verified files and retries the failed ones.
public sealed partial class HotUpdater2
{
    /// <summary>Called on the bus's worker thread.</summary>
    public void OnLocalVersionConfirmed(NimboFileDownloader downloader)
    {
        var file = downloader.downloadFile!;
        lock (_lockDatabase) localClientDB.GetOrCreatePackage(file.GetClientPkgName()).AddClientFile(file);
        _run.Verified.Enqueue(downloader);
    }

    /// <summary>May be called on any thread.</summary>
    public void OnLocalVersionError(NimboFileDownloader downloader) => _run.Failed.Enqueue(downloader);

    /// <summary>Puts the failed downloads at the head of the queue, the last failure first, and resumes the queue.</summary>
    public void ReaddFailWaitList()
    {
        // The answer to a stale retry notice must not release downloads that still wait for the player's consent.
        if (_run.WaitingForRetry.Count == 0) return;
        _run.WaitingForRetry.ForEach(NimboDownloadFactory.ReAddEngineDownloaderBackend);
        _run.WaitingForRetry.Clear();
        NimboDownloadFactory.ResumeDownloadService();
    }

    /// <summary>Queues the files and holds the queue until the player has accepted their total size.</summary>
    void OfferDownload(List<NimboFile> files)
    {
        var run = _run;
        foreach (var file in files) _AddToDownloadQueue(file, run.Pending);
        string size = WJUtils.GetHumanString(run.Pending.Sum(static file => Math.Max(file.FileSize, 0L)));
        KZSysEventMgr.PushEventDelay(KZSysEventType.NOTICE_OPEN_ONE,
            new() { strParam1 = "HOT_UPDATE_WILL_DOWNLOAD_TIP", strParam2 = size, cbParam1 = Release }, 1);

        void Release()
        {
            if (run.IsOver) return;
            NoteUnfinished(files);
            NimboDownloadFactory.AddEngineDownloaderBackendDone();
        }
    }

    static void _AddToDownloadQueue(NimboFile file, HashSet<NimboFile> pending)
    {
        pending.Add(file);
        NimboDownloadFactory.AddEngineDownloaderBackend(file.downloadConfig!, file, () =>
        {
            if (!pending.Remove(file)) Log.Error($"f.not in dir.{file.FileDestName}");
        });
    }

    void _DispatchNotify()
    {
        var run = _run;
        while (run.Verified.TryDequeue(out var verified))
        {
            _unsavedSeconds ??= 0;
            SucCallbacks?.Invoke(verified);
        }
        if (run.Failed.IsEmpty) return;

        var failures = new List<object>();
        while (run.Failed.TryDequeue(out var failed))
        {
            failures.Add(failed);
            run.WaitingForRetry.Add(failed);
            FailCallbacks?.Invoke(failed);
        }
        KZSysEventMgr.PushEvent(KZSysEventType.HOT_UPDATE_DOWNLOAD_FAIL, new() { intParam1 = failures.Count, arrayParam1 = failures });
    }
}
