using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using Nimbo;

namespace KZ;

// The record of what was downloaded, and of the build that it belongs to.
public sealed partial class HotUpdater2
{
    public const string _HU2DOWNLOAD_DB = "_HU2_DOWNLOAD_DB", _HU2UPGRADE_DB = "_HU2_UPGRADE_DB";

    /// <summary>So many seconds of finished files are fetched again, at most, after the game was killed.</summary>
    const float SaveInterval = 10;

    readonly string _folder = Application.PersistentPath;
    readonly Lock _lockDatabase = new();

    /// <summary>The last of the saves, which run one after the other. Tells whether the records were written.</summary>
    Task<bool> _saving = Task.FromResult(true);

    /// <summary>The age of the oldest record that no save has taken.</summary>
    float? _unsavedSeconds;

    /// <summary>The saves' own: each tries again until the build is on disk.</summary>
    bool _isUpgradeUnsaved;

    /// <summary>Other threads change it while the update runs.</summary>
    public NimboDownloadedFileDatabase localClientDB { get; }

    public NimboClientUpgradeDB localUpgradeDB { get; }

    /// <summary>True on the first start of a build, and after a repair, until the first save.</summary>
    public bool IsUpgradedFirstRun { get; private set; }

    /// <summary>Saves both databases, and returns when that is over. A failure is a warning in the log.</summary>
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

    /// <summary>Leaves the work to a pool thread.</summary>
    internal void BeginSave()
    {
        if (IsUpgradedFirstRun) localUpgradeDB.SetBinVersion(KZBuildVersion.binBuildTime);
        (IsUpgradedFirstRun, _unsavedSeconds) = (false, null);
        _saving = _saving.ContinueWith(_ => SaveBoth(), TaskScheduler.Default);
    }

    internal void WaitForSave() => _saving.Wait();

    void SaveNowAndThen()
    {
        _unsavedSeconds += Time.RealDelta;
        if (_unsavedSeconds >= SaveInterval && MaySave && _saving.IsCompleted) BeginSave();
    }

    /// <summary>The build goes first: a start that found the records without it would take them for an older build's and throw them away.</summary>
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

    /// <summary>One that is damaged counts as missing.</summary>
    T Load<T>(string name, string foundLine) where T : class, new()
    {
        if (NimboUtil.DeserializeObjectFromPath<T>(Path.Join(_folder, name)) is not { } database) return new();
        Log.Line(foundLine);
        return database;
    }
}
