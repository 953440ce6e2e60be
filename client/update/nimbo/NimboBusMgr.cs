using Engine;
using KZ;

namespace Nimbo;

/// <summary>
/// Owns the hot update's queues. It verifies and unpacks each downloaded file and reports it to the version service, which alone decides
/// what is downloaded and what follows a failure. Its owner ticks it once a frame.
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

    /// <summary>Starts a new run. The previous run is cancelled, and reports nothing after this.</summary>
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
        // Read before the version service's tick: if the worker is idle now, that tick sees all its reports.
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

    /// <summary>Stops all writing, because the next run of the game may be about to use the folder.</summary>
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
        else
        {
            _worker ??= new(this);
            _worker.Add(downloader);
        }
    }

    void _ErrorDownloaderHandle(NimboFileDownloader downloader, NimboErrorType type)
    {
        versionService?.OnLocalVersionError(downloader);
        Log.Error($"error in {downloader.downloadFile.DownloadedPath} {type}");
    }
}
