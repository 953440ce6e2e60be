using System;
using System.Collections.Generic;
using Engine;
using Nimbo;

namespace KZ;

/// <summary>
/// Brings the device's content up to date: asks the update service for its documents and indexes, compares them with what the device has,
/// queues the rest for download and keeps the record of what has arrived. The bus ticks it. Errors and notices leave over the event bus.
/// It outlives its update, since the bundle loader asks it what was downloaded.
/// </summary>
public sealed partial class HotUpdater2 : NimboVersionInterface
{
    public enum WorkingState { _START, _DOWNLOADING, _ERROR }

    /// <summary>The error after which the player is offered no retry.</summary>
    internal const string IndexFailed = "Index File Failed";

    /// <summary>When the indexes were asked for, in seconds since 1970; 0 until then.</summary>
    public static long gameUpdateAssetBeginTime;

    static HotUpdater2? s_lazyInstance;

    /// <summary>Called on the main thread, for each file.</summary>
    public Action<NimboFileDownloader>? SucCallbacks, FailCallbacks;

    Run _run = new();

    static HotUpdater2() => Game.Ended += static () =>
    {
        s_lazyInstance?.StopService();
        (s_lazyInstance, gameUpdateAssetBeginTime) = (null, 0);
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
        KZAssetBundleUtils.InitNormalBlock();
        s_lazyInstance = this;
    }

    /// <summary>The one made last.</summary>
    public static HotUpdater2? GetLazyInstance => s_lazyInstance;

    public WorkingState currentState { get; private set; }

    /// <summary>True until the documents have let this client through.</summary>
    public bool IsBlockedByMinVersion { get; private set; } = true;

    /// <summary>Whether indexes have arrived whose comparison isn't over.</summary>
    public bool HasWaitGross => _run.Indexes.Count > 0;

    /// <summary>The documents have passed and nothing is being compared: what the databases say now is worth keeping.</summary>
    internal bool MaySave => currentState == WorkingState._DOWNLOADING && !HasWaitGross && !IsBlockedByMinVersion;

    /// <summary>Nothing is left to do, provided that the bus has nothing either.</summary>
    internal bool IsSettled => MaySave && _run.Outstanding == 0 && _run.Verified.IsEmpty && _run.Failed.IsEmpty && _run.WaitingForRetry.Count == 0;

    /// <summary>Begins anew with the version document. Only the databases remain of an earlier try.</summary>
    public void StartService()
    {
        StopService();
        _run = new();
        if (PrepareDevice()) _RequestVersionInfo();
        else _PushUpdateErrorEvent("Package Copy Failed");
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
        // The note has served once the files were held against an index, and their records are safe.
        if (_run.Folders.Count > 0 && _saving.Result) Delete(UnfinishedFile);
    }

    public void ReloadHotupdate() { }

    void _PushUpdateErrorEvent(string text)
    {
        _run.IsOver = true;
        currentState = WorkingState._ERROR;
        KZSysEventMgr.PushEvent(KZSysEventType.HOT_UPDATE_NET_ERROR, new() { strParam1 = text });
    }
}
