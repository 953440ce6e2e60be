using System;
using System.IO;
using Engine;
using Nimbo;
using OrbFS;

namespace KZ;

// Deleting and copying files on the device. The game may be killed between any two changes, so their order matters: the next start must
// find either a consistent state or a reason to repeat the step.
public sealed partial class HotUpdater2
{
    /// <summary>The steps that the first start of a build still has to do.</summary>
    bool _mustClean, _mustCopy;

    /// <summary>The repair: the next update runs as on a new device. A file that can't be deleted is logged and skipped.</summary>
    public static void ClearAllDownloadFile()
    {
        s_lazyInstance?.WaitForSave();
        DeleteDownloads();
        Delete(_HU2UPGRADE_DB);
    }

    /// <summary>
    /// Deletes the files before their records: a record without its file is detected, but a start-up bundle is loaded even without a
    /// record.
    /// </summary>
    static bool DeleteDownloads() =>
        Delete(KZAssetBundleUtils.AB_PERSISTENT_PATH)
        & Delete(KZAssetBundleUtils.ORBFS_TEMP_PERSISTENT_PATH)
        & Delete(_HU2DOWNLOAD_DB)
        & Delete(UnfinishedFile);

    static bool Delete(string name) => Try(() =>
    {
        string path = WJUtils.GetPersistentDataPath(name);
        if (Directory.Exists(path)) Disk.Current.DeleteFolder(path);
        else WJUtils.SafeDeleteFile(path);
        return true;
    });

    /// <summary>
    /// Deletes an older build's downloads and a damaged manifest, and makes sure that there is a whole script store. Nothing is saved until
    /// this has succeeded, so a failure is retried.
    /// </summary>
    bool PrepareDevice()
    {
        if (_mustClean && !DeleteDownloads()) return false;
        _mustClean = false;
        KZAssetBundleUtils.CheckDownloadedManifest();
        return Try(() =>
        {
            _mustCopy = _mustCopy || !IsStoreWhole;
            if (_mustCopy) _mustCopy = !_BeforeUpdateExtract();
            return !_mustCopy;
        });
    }

    /// <summary>While an update is unfinished, its index may be there before its data files.</summary>
    bool IsStoreWhole => OrbFSReader.GetInstance is { HasIndex: true } store && store.IsReadable(checksData: _unfinished.Count == 0);

    /// <summary>
    /// Tells the player, and returns false, when the scripts' index can't be read. It has then been published like that: a retry and the
    /// next start fetch it again.
    /// </summary>
    internal bool CheckScripts()
    {
        if (OrbFSReader.GetInstance is not { HasIndex: true } store || store.IsReadable(checksData: false)) return true;
        SyncUpgradeDB();
        _PushUpdateErrorEvent("Script Index Damaged", Damaged);
        return false;
    }

    /// <summary>
    /// Copies the script store out of the app package, which overwrites every download in the store's folder. Their records are removed
    /// from disk first; otherwise a later start could pair a new index with old data files.
    /// </summary>
    bool _BeforeUpdateExtract()
    {
        Log.Line("---_BeforeUpdateExtract");
        lock (_lockDatabase)
            localClientDB.packagesList.ForEach(static package => package.RemoveClientFiles(file => IsInStore(package, file)));
        if (File.Exists(Path.Join(_folder, _HU2DOWNLOAD_DB)) && !_SaveLocalClientDB()) return false;
        return OrbFSReader.GetInstance.InitCopy();
    }

    /// <summary>
    /// True for a file in the store's folder, and for an archive unpacked there: archives go into the folder named after their package.
    /// </summary>
    static bool IsInStore(NimboFilePackage package, NimboFile record) =>
        IsStoreFolder(Path.GetDirectoryName(record.DownloadedPath))
        || (record.GetZipAlg() != NimboFile.ZipAlg._ZIP_NONE && IsStoreFolder(package.filePackageAlias));

    /// <summary>Compares only the last name, because the records may come from a data folder that was copied from elsewhere.</summary>
    static bool IsStoreFolder(ReadOnlySpan<char> folder) =>
        Path.GetFileName(Path.TrimEndingDirectorySeparator(folder)) is OrbFSConst.ORBFS_DEVICE_PATH;

    /// <summary>
    /// Runs after a complete update. A partial file that is left then belongs to a withdrawn update or an older build, and would never be
    /// finished.
    /// </summary>
    void DeletePartialFiles()
    {
        foreach (string name in _run.Folders)
        {
            if (SafePath.Inside(_folder, name) is not { } folder || !Directory.Exists(folder)) continue;
            Try(() =>
            {
                foreach (string path in Directory.GetFiles(folder, "*" + EngineBufferDownloadHandler.TempEnding))
                    Disk.Current.Delete(path);
                return true;
            });
        }
    }

    static bool Try(Func<bool> change)
    {
        try { return change(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The hot update can't change its files: {e.Message}");
            return false;
        }
    }
}
