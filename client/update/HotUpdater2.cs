using System;
using System.Collections.Generic;
using Engine;
using Nimbo;

namespace KZ;

/// <summary>
/// Brings the device's content up to date: requests the update service's documents and indexes, compares them with what the device has,
/// queues the difference for download and records what has arrived. <see cref="NimboBusMgr"/> ticks it. Errors and notices are pushed as
/// system events. It outlives its update, because the bundle loader asks it what was downloaded.
/// </summary>
public sealed partial class HotUpdater2 : NimboVersionInterface
{
    public enum WorkingState { _START, _DOWNLOADING, _ERROR }

    /// <summary>The error after which the player is offered no retry.</summary>
    internal const string IndexFailed = "Index File Failed";

    // The keys of the sentences that tell the player why an update has stopped.
    const string ServiceFault = "HOT_UPDATE_SERVICE_FAULT", NoConnection = "HOT_UPDATE_NO_CONNECTION", NotSecure = "HOT_UPDATE_NOT_SECURE",
        NotSaved = "HOT_UPDATE_NOT_SAVED", Damaged = "HOT_UPDATE_DAMAGED", NoIndex = "HOT_UPDATE_NO_INDEX";

    /// <summary>When the indexes were requested, in seconds since 1970; 0 until then.</summary>
    public static long gameUpdateAssetBeginTime;

    static HotUpdater2? s_lazyInstance;

    /// <summary>Called on the main thread, for each file.</summary>
    public Action<NimboFileDownloader>? SucCallbacks, FailCallbacks;

    Run _run = new();

    static HotUpdater2() => Game.Ended += static () =>
    {
        s_lazyInstance?.StopService();
        s_lazyInstance = null;
        gameUpdateAssetBeginTime = 0;
    };

    public HotUpdater2()
    {
        localUpgradeDB = Load<NimboClientUpgradeDB>(_HU2UPGRADE_DB, "exist local upgrade db.");
        IsUpgradedFirstRun = _mustCopy = _isUpgradeUnsaved = localUpgradeDB.storageBinVersion < KZBuildVersion.binBuildTime;
        Log.Line($"storageBinVersion:{localUpgradeDB.storageBinVersion} binVersion:{KZBuildVersion.binBuildTime}");
        _mustClean = IsUpgradedFirstRun && localUpgradeDB.storageBinVersion >= 1;
        localClientDB = _mustClean ? new() : Load<NimboDownloadedFileDatabase>(_HU2DOWNLOAD_DB, "exist local download db.");
        _unfinished = _mustClean ? [] : Load<Dictionary<string, uint?>>(UnfinishedFile, "An earlier update was not finished.");
        localClientDB.packagesList.RemoveAll(static package => package is null);
        DoubtRecords();
        KZAssetBundleUtils.InitNormalBlock();
        s_lazyInstance = this;
    }

    /// <summary>The most recently created instance, or null.</summary>
    public static HotUpdater2? GetLazyInstance => s_lazyInstance;

    public WorkingState currentState { get; private set; }

    /// <summary>True until the client's version has been accepted and the servers are open.</summary>
    public bool IsBlockedByMinVersion { get; private set; } = true;

    /// <summary>True from the arrival of the first index until the comparison has ended.</summary>
    public bool HasWaitGross => _run.Indexes.Count > 0;

    /// <summary>True when the databases may be saved: the documents were accepted and no comparison is pending.</summary>
    internal bool MaySave => currentState == WorkingState._DOWNLOADING && !HasWaitGross && !IsBlockedByMinVersion;

    /// <summary>True when the updater has no work left. The bus may still have some.</summary>
    internal bool IsSettled =>
        MaySave && _run.Outstanding == 0 && _run.Verified.IsEmpty && _run.Failed.IsEmpty && _run.WaitingForRetry.Count == 0;

    /// <summary>Restarts with the version document. Only the databases are kept from an earlier attempt.</summary>
    public void StartService()
    {
        StopService();
        _run = new();
        if (PrepareDevice()) _RequestVersionInfo();
        else _PushUpdateErrorEvent("Package Copy Failed", NotSaved);
    }

    /// <summary>No thread of the update changes anything on disk after this call.</summary>
    public void StopService()
    {
        _run.IsOver = true;
        WaitForSave();
    }

    public void FrontedTickService()
    {
        if (_run is { Comparison.IsCompleted: true, IsOver: false }) TakeComparison();
        _DispatchNotify();
        SaveNowAndThen();
    }

    public void OnAllDone()
    {
        Log.Line("OnAllDone from main thread.");
        if (gameUpdateAssetBeginTime > 0)
        {
            HotUpdater2Utils.Report("UpdateAssetEvent", "Success", HotUpdater2Utils.GetResourceInfoURL(0));
            HotUpdater2Utils.Report("ResDecEvent", "Success");
        }
        DeletePartialFiles();
        SyncUpgradeDB();
        // The journal is obsolete once the files have been compared with an index and their records are saved.
        if (_run.Folders.Count > 0 && _saving.Result) Delete(UnfinishedFile);
    }

    public void ReloadHotupdate() { }

    /// <param name="text">What went wrong, for the log and the event's listeners.</param>
    /// <param name="sentence">The key of the sentence that the player reads.</param>
    void _PushUpdateErrorEvent(string text, string sentence)
    {
        Log.Error($"The hot update has stopped: {text}");
        _run.IsOver = true;
        currentState = WorkingState._ERROR;
        KZSysEventMgr.PushEvent(KZSysEventType.HOT_UPDATE_NET_ERROR, new() { strParam1 = text, strParam2 = sentence });
    }
}
