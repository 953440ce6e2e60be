using System;
using System.IO;
using Engine;
using Nimbo;
using OrbFS;

namespace KZ;

// What the update deletes and copies. The game may be killed between any two changes, so their order matters:
// the next start must find either a state that is true or the reason to do the step again.
public sealed partial class HotUpdater2
{
    /// <summary>What the first start of a build has still to do.</summary>
    bool _mustClean, _mustCopy;

    /// <summary>The repair: the next update runs as on a new device. What can't be deleted is logged, and the rest still goes.</summary>
    public static void ClearAllDownloadFile()
    {
        s_lazyInstance?.WaitForSave();
        DeleteDownloads();
        Delete(_HU2UPGRADE_DB);
    }

    /// <summary>The files go before their records: a record without its file is noticed, while a bundle of the start is loaded just for being there.</summary>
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

    /// <summary>Clears an older build's downloads away and sees to a script store. Nothing is saved before this has succeeded, so the next try does it again.</summary>
    bool PrepareDevice()
    {
        if (_mustClean && !DeleteDownloads()) return false;
        _mustClean = false;
        return Try(() =>
        {
            _mustCopy |= !OrbFSReader.GetInstance.HasIndex;
            if (_mustCopy) _mustCopy = !_BeforeUpdateExtract();
            return !_mustCopy;
        });
    }

    /// <summary>
    /// The copy undoes every download into the store's folder. Their records must have left the disk before it begins,
    /// or a later start would fetch a new index to go with old data files.
    /// </summary>
    bool _BeforeUpdateExtract()
    {
        Log.Line("---_BeforeUpdateExtract");
        lock (_lockDatabase) localClientDB.packagesList.ForEach(static package => package.RemoveClientFiles(file => IsInStore(package, file)));
        return (!File.Exists(Path.Join(_folder, _HU2DOWNLOAD_DB)) || _SaveLocalClientDB()) && OrbFSReader.GetInstance.InitCopy();
    }

    /// <summary>An archive is unpacked into the folder that is named like its package.</summary>
    static bool IsInStore(NimboFilePackage package, NimboFile record) =>
        IsStoreFolder(Path.GetDirectoryName(record.DownloadedPath)) || record.GetZipAlg() != NimboFile.ZipAlg._ZIP_NONE && IsStoreFolder(package.filePackageAlias);

    /// <summary>By its name alone, since records may come with a state folder that was copied from elsewhere.</summary>
    static bool IsStoreFolder(ReadOnlySpan<char> folder) => Path.GetFileName(Path.TrimEndingDirectorySeparator(folder)) is OrbFSConst.ORBFS_DEVICE_PATH;

    /// <summary>When all is there, a partial file is left from an update that was withdrawn or from an older build, and nothing would ever finish it.</summary>
    void DeletePartialFiles()
    {
        foreach (string name in _run.Folders)
        {
            if (SafePath.Inside(_folder, name) is not { } folder || !Directory.Exists(folder)) continue;
            Try(() =>
            {
                foreach (string path in Directory.GetFiles(folder, "*" + EngineBufferDownloadHandler.TempEnding)) Disk.Current.Delete(path);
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
