using Engine;
using KZ;

namespace Nimbo;

/// <summary>
/// Holds the queues of the hot update and takes each downloaded file through verifying and unpacking to the version service,
/// which alone decides what is fetched and what follows a failure. Its owner ticks it once a frame.
/// </summary>
public sealed partial class NimboBusMgr : SingletonPtr<NimboBusMgr>
{
    Worker? _worker;
    bool _wasBusy = true;

    public NimboDownloadHandler downloadService { get; } = new(NimboDownloadHandler.DownloadStrategy.ERROR_PAUSE);
    public NimboVerifyHandler verifyService { get; } = new();
    public NimboZipHandler zipServie { get; } = new();
    public NimboHttpHandler httpService { get; } = new();
    public NimboVersionInterface? versionService { get; private set; }

    /// <summary>Begins a new run. Whatever the one before still does is ended, and none of it is reported after this.</summary>
    public void StartAgent(NimboVersionInterface versioner)
    {
        _wasBusy = true;
        EndWorker();
        downloadService.StartService();
        httpService.StopService();
        httpService.StartService();
        versionService = versioner;
        versioner.StartService();
    }

    public void Tick(float dt)
    {
        downloadService.Tick(dt);
        httpService.Tick(dt);
        // Asked before the version service takes its reports: a worker that is idle here has made them all.
        var isWorking = _worker is { IsBusy: true };
        versionService?.FrontedTickService();
        _wasBusy = isWorking || httpService.IsBusy || downloadService.IsBusy;
    }

    /// <summary>Aborts transfers and requests. Files that have arrived are still unpacked and reported.</summary>
    public void StopAgent()
    {
        downloadService.StopService();
        httpService.StopService();
        versionService?.StopService();
    }

    /// <summary>Whether nothing is left to do, and the version service has had a tick since the last report.</summary>
    public bool IsAllDone() => !_wasBusy && !httpService.IsBusy && !downloadService.IsBusy;

    public void AbortAgent() { }

    protected override void OnInit()
    {
        downloadService.onDownloaderFinish = _OnDownloaded;
        downloadService.IsUsedByOwner = path => _worker is not null && _worker.Holds(path);
    }

    /// <summary>The folder may belong to somebody else in a moment, so nothing may go on writing into it.</summary>
    protected override void OnDestroy()
    {
        downloadService.Clear();
        EndWorker();
    }

    void EndWorker()
    {
        _worker?.End();
        _worker = null;
    }

    void _OnDownloaded(NimboFileDownloader downloader)
    {
        if (downloader.IsError)
        {
            Log.Line($"download finish failure: {Http.Shown(downloader.rawUrl)} error:{downloader.GetErrorString()}");
            _ErrorDownloaderHandle(downloader, NimboErrorType._DOWNLOAD_ERROR);
        }
        else (_worker ??= new(this)).Add(downloader);
    }

    void _ErrorDownloaderHandle(NimboFileDownloader downloader, NimboErrorType type)
    {
        versionService?.OnLocalVersionError(downloader);
        Log.Error($"error in {downloader.downloadFile.DownloadedPath} {type}");
    }
}
