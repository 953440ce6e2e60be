using System;

namespace Nimbo;

/// <summary>Puts files on the download queue of the bus.</summary>
public static class NimboDownloadFactory
{
    static NimboDownloadHandler Queue => NimboBusMgr.getInstance.downloadService;

    public static NimboFileDownloader AddEngineDownloader(NimboDownloadPackageSharedConfig cfg, NimboFile fi, Action? finishCallck)
    {
        var downloader = new NimboFileDownloaderEngineWebRequest(fi, cfg) { onFinishCallback = finishCallck };
        Queue.AddWaitDownloader(downloader);
        return downloader;
    }

    /// <summary>Thread-safe. Holds the queue until <see cref="AddEngineDownloaderBackendDone"/>.</summary>
    public static NimboFileDownloader AddEngineDownloaderBackend(NimboDownloadPackageSharedConfig cfg, NimboFile fi, Action? finishCallck)
    {
        var downloader = new NimboFileDownloaderEngineWebRequest(fi, cfg) { onFinishCallback = finishCallck };
        Queue.AddWaitDownloaderBackend(downloader);
        return downloader;
    }

    public static void AddEngineDownloaderBackendDone() => Queue.AddWaitDownloaderBackendOPDone();

    /// <summary>Puts a failed download at the head of the queue. Holds the queue until <see cref="ResumeDownloadService"/>.</summary>
    public static void ReAddEngineDownloaderBackend(NimboFileDownloader downloader)
    {
        downloader.ResetStatus();
        Queue.InsertToFirstWaitDownloaderBackend(downloader);
    }

    /// <summary>Ends both the hold and the pause.</summary>
    public static void ResumeDownloadService()
    {
        Queue.AddWaitDownloaderBackendOPDone();
        Queue.ResumeDownloaders();
    }
}
