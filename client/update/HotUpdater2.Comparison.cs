using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using Engine;
using Nimbo;

namespace KZ;

// Decides what to download, from stored hashes alone. The comparison's thread only builds a list, and the main thread queues it, so a
// comparison that fails or is superseded by a retry has nothing to undo.
public sealed partial class HotUpdater2
{
    void StartComparison()
    {
        KZAssetBundleUtils.InitBlock(true);
        var run = _run;
        run.Comparison = Task.Factory.StartNew(() => _CommitGrossInBackend(run.Indexes), TaskCreationOptions.LongRunning);
    }

    /// <summary>The files to be downloaded, each with its package's name and configuration.</summary>
    internal List<NimboFile> _CommitGrossInBackend(List<NimboGross> indexes)
    {
        var needed = new List<NimboFile>();
        foreach (var index in indexes)
        foreach (var package in index.FilePackages.OfType<NimboFilePackage>())
        {
            var config = ConfigOf(index, package);
            foreach (var file in package.nimboFileList ?? [])
            {
                if (file is null) continue;
                file.SetClientPkgName(package.filePackageAlias);
                file.downloadConfig = config;
                if (_CheckNeedDownload(file)) needed.Add(file);
            }
        }
        return needed;
    }

    /// <summary>
    /// The destination folder isn't validated here: the downloader fails each file that would land outside the persistent folder.
    /// </summary>
    NimboDownloadPackageSharedConfig ConfigOf(NimboGross index, NimboFilePackage package)
    {
        string related = index.NimboRelatedPath == "" ? "" : "/" + index.NimboRelatedPath;
        string[] backups = index.NimboServerBackupPath == "" ? [] : index.NimboServerBackupPath.Split(';');
        return new()
        {
            IsUsingCellular = true,
            DownloadDestDir = Path.Combine(_folder, package.filePackageDestDir ?? ""),
            NimboServerPath = index.NimboServerPath + related,
            NimboServerBackupPaths = [.. backups.Select(backup => backup == "" ? "" : backup + related)],
        };
    }

    /// <summary>Compares with the file's download record, or with the app package if the file was never downloaded.</summary>
    bool _CheckNeedDownload(NimboFile file)
    {
        NimboFile? record;
        lock (_lockDatabase) record = localClientDB.GetOrCreatePackage(file.GetClientPkgName()).FindFileByName(file.NimBoFilePath);
        bool isThere = record is null ? IsPackaged(file) : record.NimboHash == file.NimboHash && _IsLocalDownloadedValid(record);
        return !isThere || MayHoldOtherContent(file);
    }

    static bool _IsLocalDownloadedValid(NimboFile record) =>
        record.GetStorageTag() <= 0 || string.IsNullOrEmpty(record.DownloadedPath) || File.Exists(record.DownloadedPath);

    /// <summary>A hash of 0 never matches, because both look-ups return 0 for an unknown file.</summary>
    static bool IsPackaged(NimboFile file) => file.NimboHash != 0
        && (KZAssetBundleUtils.GetABHashFromInternal(file.FileDestName) == file.NimboHash
            || KZAssetBundleUtils.GetHashFromNormalBlock(file.NimBoFilePath) == file.NimboHash);

    void TakeComparison()
    {
        var run = _run;
        var comparison = run.Comparison!;
        run.Comparison = null;
        if (comparison.Exception is { } failure)
        {
            Log.Error($"The indexes could not be compared: {failure.InnerException}");
            _PushUpdateErrorEvent("Index Comparison Failed", ServiceFault);
            return;
        }
        var packages = run.Indexes.SelectMany(static index => index.FilePackages).OfType<NimboFilePackage>();
        run.Folders.UnionWith(packages.Select(static package => package.filePackageDestDir ?? ""));
        run.Indexes.Clear();
        if (comparison.Result.Count > 0) OfferDownload(comparison.Result);
    }
}
