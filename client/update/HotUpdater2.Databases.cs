using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using Nimbo;

namespace KZ;

// The two databases: which files were downloaded, and which build they belong to.
public sealed partial class HotUpdater2
{
    public const string _HU2DOWNLOAD_DB = "_HU2_DOWNLOAD_DB", _HU2UPGRADE_DB = "_HU2_UPGRADE_DB";

    /// <summary>Seconds between saves. If the game is killed, the files finished since the last save are downloaded again.</summary>
    const float SaveInterval = 10;

    readonly string _folder = Application.PersistentPath;
    readonly Lock _lockDatabase = new();

    /// <summary>The latest save; saves run one after the other. Its result is true when the download database was written.</summary>
    Task<bool> _saving = Task.FromResult(true);

    /// <summary>The age of the oldest unsaved record; null when there is none.</summary>
    float? _unsavedSeconds;

    /// <summary>True until the upgrade record has been written; every save retries it.</summary>
    bool _isUpgradeUnsaved;

    /// <summary>Other threads change it while the update runs.</summary>
    public NimboDownloadedFileDatabase localClientDB { get; }

    public NimboClientUpgradeDB localUpgradeDB { get; }

    /// <summary>True on the first start of a build, and after a repair, until the first save.</summary>
    public bool IsUpgradedFirstRun { get; private set; }

    /// <summary>Saves both databases and blocks until that has ended. A failure is logged as a warning.</summary>
    public void SyncUpgradeDB()
    {
        BeginSave();
        WaitForSave();
    }

    /// <summary>Whether any package has a record of that path.</summary>
    internal bool HasDownloaded(string path)
    {
        lock (_lockDatabase)
        {
            foreach (var package in localClientDB.packagesList)
                if (package.FindFileByName(path) is not null) return true;
            return false;
        }
    }

    /// <summary>Queues a save on a pool thread.</summary>
    internal void BeginSave()
    {
        if (IsUpgradedFirstRun) localUpgradeDB.SetBinVersion(KZBuildVersion.binBuildTime);
        IsUpgradedFirstRun = false;
        _unsavedSeconds = null;
        _saving = _saving.ContinueWith(_ => SaveBoth(), TaskScheduler.Default);
    }

    internal void WaitForSave() => _saving.Wait();

    void SaveNowAndThen()
    {
        _unsavedSeconds += Time.RealDelta;
        if (_unsavedSeconds >= SaveInterval && MaySave && _saving.IsCompleted) BeginSave();
    }

    /// <summary>
    /// Writes the upgrade record first: a start that found the download records without it would discard them as an older build's.
    /// </summary>
    bool SaveBoth()
    {
        if (_isUpgradeUnsaved)
        {
            string path = Path.Join(_folder, _HU2UPGRADE_DB);
            Log.Line($"_SaveUpgradeDB {path}");
            _isUpgradeUnsaved = !NimboUtil.SerializeObjectToPath(path, localUpgradeDB);
        }
        bool isSaved = _SaveLocalClientDB();
        Log.Line("_SaveUpgradeDB");
        return isSaved;
    }

    bool _SaveLocalClientDB()
    {
        Log.Line("_SaveLocalClientDB");
        NimboDownloadedFileDatabase snapshot;
        lock (_lockDatabase) snapshot = localClientDB.Snapshot();
        return NimboUtil.SerializeObjectToPath(Path.Join(_folder, _HU2DOWNLOAD_DB), snapshot);
    }

    /// <summary>Loads a database; an empty one when its file is missing or damaged.</summary>
    T Load<T>(string name, string foundLine) where T : class, new()
    {
        if (NimboUtil.DeserializeObjectFromPath<T>(Path.Join(_folder, name)) is not { } database) return new();
        Log.Line(foundLine);
        return database;
    }
}
