using System;
using System.IO;
using System.Linq;
using Engine;
using KZ;
using OrbFS;
using Veltra.Core.FileSystem;

namespace Nimbo;

/// <summary>The rules for where an update may put its files. Downloads and archives follow them, and the packer checks its packs.</summary>
public static class UpdatePlace
{
    /// <summary>
    /// True for the settings, the saves, the update's own records and half-written copies, and for the folders without which the game
    /// can't start. Files below these folders are allowed.
    /// </summary>
    /// <param name="path">Relative to the persistent folder, with '/'.</param>
    public static bool IsReserved(string path)
    {
        var parts = path.Split('/');
        return path is KZAssetBundleUtils.AB_PERSISTENT_PATH or OrbFSConst.ORBFS_DEVICE_PATH or OuterPackage.Folder
            || parts[0] is Preferences.FileName or KZSerializeManager.Folder
            || parts[0].StartsWith("_HU2_", StringComparison.Ordinal)
            || parts.Any(static part => part.EndsWith(EngineBufferDownloadHandler.TempEnding, StringComparison.Ordinal)
                || part.EndsWith(WholeFile.HalfWritten, StringComparison.Ordinal));
    }

    /// <summary>The full path of a file below the folder. Null when the name leads out of it or is reserved.</summary>
    internal static string? Of(string folder, string name)
    {
        var path = OutsideName.FileIn(folder, name);
        return path is null || IsReserved(OutsideName.From(Application.PersistentPath, path)) ? null : path;
    }

    /// <summary>
    /// Deletes what an earlier version has left in the way of a new file: a file where one of its folders must be, or a folder in its
    /// own place.
    /// </summary>
    /// <param name="folder">Only what lies below this folder is deleted.</param>
    internal static void MakeWay(string folder, string path)
    {
        for (var above = Path.GetDirectoryName(path)!; above.Length > folder.Length; above = Path.GetDirectoryName(above)!)
            if (File.Exists(above)) Disk.Current.Delete(above);
        if (Directory.Exists(path)) Disk.Current.DeleteFolder(path);
    }
}
