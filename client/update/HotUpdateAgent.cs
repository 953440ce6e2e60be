using Engine;
using Nimbo;
using static KZ.HotUpdater2Utils;

namespace KZ;

/// <summary>Starts the hot update when it is created. When the update has finished, it calls back once and destroys its object.</summary>
public sealed class HotUpdateAgent : ScriptComponent
{
    /// <summary>May be set after the creation step, because the update never finishes within that step.</summary>
    public HotUpdateFinish? callback;

    readonly KZSysEvtObj _holder = new();

    /// <summary>True while the notice of a failed download is open.</summary>
    bool _bIsBlocked;

    bool _isFinished;

    public HotUpdater2 updater2 { get; private set; } = null!;

    static NimboBusMgr Bus => NimboBusMgr.getInstance;

    protected override void CreateStep()
    {
        NimboUtil.SetBinVersion(KZBuildVersion.binBuildTime);
        updater2 = new() { SucCallbacks = ReportVerified, FailCallbacks = ReportFailed };
        KZSysEventMgr.RegEvent(KZSysEventType.HOT_UPDATE_REACTIVE, _ => Restart(), _holder);
        KZSysEventMgr.RegEvent(KZSysEventType.HOT_UPDATE_DOWNLOAD_FAIL, _ => OfferRetry(), _holder);
        Restart();
    }

    protected override void FrameStep()
    {
        if (_isFinished) return;
        Bus.Tick(Time.Delta);
        if (_bIsBlocked || !Bus.IsAllDone() || !updater2.IsSettled || !updater2.CheckScripts()) return;

        // The callback runs last, because it starts the scripts, which may throw.
        _isFinished = true;
        SceneObject.Destroy(Object);
        updater2.OnAllDone();
        callback?.Invoke();
    }

    protected override void PauseStep(bool paused)
    {
        if (paused) SyncSaveUpgradeDB();
    }

    protected override void QuitStep() => SyncSaveUpgradeDB();

    protected override void DestroyStep()
    {
        KZSysEventMgr.UnRegByHolder(_holder);
        Bus.StopAgent();
    }

    /// <summary>Blocks until the save has ended, also at a pause: a paused game may be killed without warning.</summary>
    void SyncSaveUpgradeDB()
    {
        if (!_isFinished && updater2.MaySave) updater2.SyncUpgradeDB();
    }

    void Restart()
    {
        _bIsBlocked = false;
        Bus.StartAgent(updater2);
    }

    /// <summary>Opens the retry notice. Its answer also retries the downloads that fail while it is open.</summary>
    void OfferRetry()
    {
        if (_bIsBlocked) return;
        _bIsBlocked = true;
        Log.Line("-----HOT_UPDATE_DOWNLOAD_FAIL");
        KZSysEventMgr.PushEvent(KZSysEventType.NOTICE_OPEN_ONE, new() { strParam1 = "HOT_UPDATE_DOWNLOAD_FAIL", cbParam1 = Retry });
    }

    void Retry()
    {
        updater2.ReaddFailWaitList();
        Log.Line("_RePostFailWaitListCB cb");
        _bIsBlocked = false;
    }

    static void ReportVerified(NimboFileDownloader downloader)
    {
        Report("UpdateAssetEvent", "Success", downloader.rawUrl);
        Report("ResDecEvent", "Success");
    }

    static void ReportFailed(NimboFileDownloader downloader)
    {
        Report("ResDecEvent", "Error");
        Report("UpdateAssetEvent", "Error", downloader.rawUrl, downloader.GetErrorString(), downloader.GetErrorString());
    }
}
