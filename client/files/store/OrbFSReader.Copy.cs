using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Veltra.Framework;

namespace OrbFS;

public sealed partial class OrbFSReader
{
    const string Waiting = ".new";
    const int CopyBufferSize = 1 << 20;

    /// <summary>
    /// Copies the store out of the app package; false, with an error in the log, when that failed. The old index is deleted first and the
    /// new one moved in last, so an interruption never leaves an index beside the wrong data files. Call <see cref="InitReader"/> before
    /// the next read.
    /// </summary>
    public bool InitCopy()
    {
        var targets = new List<string>();
        try
        {
            CopyBeside(targets);
            if (targets.Count == 0) return true;
            Unload();
            if (targets.Contains(_path)) ClearOrbFSDB();
            foreach (string target in targets.OrderBy(target => target == _path))
            {
                MakeWay(target);
                Disk.Current.Move(target + Waiting, target);
            }
            return true;
        }
        catch (Exception e)
        {
            OrbFSDebug.LogError($"The store of {Application.PackagePath} was not copied: {e}");
            Discard(targets);
            return false;
        }
    }

    void CopyBeside(List<string> targets)
    {
        using var package = AppPackage.Open();
        var buffer = new byte[CopyBufferSize];
        foreach (var entry in AppPackage.Files(package).Where(entry => entry.FullName.Contains(OrbFSConst.ORBFS_PACKAGE_TAG)))
        {
            string name = entry.FullName[(entry.FullName.LastIndexOf('/') + 1)..];
            if (SafePath.Inside(_deviceOrbFSPersistentPath, name) is not { } target || target == _deviceOrbFSPersistentPath)
                throw new InvalidDataException($"\"{entry.FullName}\" names no file in the store's folder");
            if (!targets.Contains(target)) targets.Add(target);
            MakeWay(target + Waiting);
            AppPackage.CopyOut(entry, target + Waiting, buffer);
        }
    }

    /// <summary>
    /// Deletes a folder that an update has put in the place of a file. No later update could remove it, because the game copies the store
    /// first.
    /// </summary>
    static void MakeWay(string path)
    {
        if (Directory.Exists(path)) Disk.Current.DeleteFolder(path);
    }

    /// <summary>Deletes the temporary copies to free their space: a full disk is the likeliest cause of the failure.</summary>
    static void Discard(List<string> targets)
    {
        try
        {
            foreach (string target in targets) Disk.Current.Delete(target + Waiting);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The next copy overwrites what is left.
        }
    }
}
