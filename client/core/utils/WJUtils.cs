using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>
/// Helpers for folders, files, time stamps and sizes. They don't check names; one from outside goes through <see cref="OutsideName"/>.
/// </summary>
public static class WJUtils
{
    const int KB = 1024, MB = KB * KB;

    /// <summary>Does nothing, since any thread can ask the engine for its folders.</summary>
    public static void InitPersistentPath() { }

    public static string GetPersistentDataPath(string? path = null, bool isIcloud = false) =>
        Path.Combine(Application.PersistentPath, path ?? "");

    public static string GetTempDataPath(string? path = null) => Path.Combine(Application.CachePath, path ?? "");

    /// <summary>False when there was no such file.</summary>
    public static bool SafeDeleteFile(string path)
    {
        if (!File.Exists(path)) return false;
        Disk.Current.Delete(path);
        return true;
    }

    public static string GetSameStylePath(string strPath) => strPath.Replace('\\', '/');

    /// <summary>
    /// The files with the given ending, or with <paramref name="isExclude"/> all others. A folder's own files come before its
    /// subfolders'.
    /// </summary>
    public static List<string> GetRecuresFile(string dir, string fileType, bool isExclude, bool hasMeta)
    {
        var folder = new DirectoryInfo(dir);
        if (!folder.Exists) return [];
        return
        [
            .. folder.EnumerateFiles().Select(static file => file.FullName).Where(IsTaken),
            .. folder.EnumerateDirectories().SelectMany(inner => GetRecuresFile(inner.FullName, fileType, isExclude, hasMeta)),
        ];

        bool IsTaken(string path) =>
            path.EndsWith(fileType, StringComparison.OrdinalIgnoreCase) != isExclude
                && (hasMeta || !path.EndsWith("meta", StringComparison.Ordinal));
    }

    /// <summary>Throws when the source has no length.</summary>
    public static bool CopyStream(Stream src, Stream dest, int buffSize = MB)
    {
        _ = src.Length;
        src.CopyTo(dest, MB);
        return true;
    }

    /// <summary>Seconds since 1970 by the local clock.</summary>
    public static int GetTimestamp() => (int)(DateTime.Now - DateTime.UnixEpoch).TotalSeconds;

    public static int GetTimestampUtc() => (int)(DateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    public static DateTime GetDateTimeByStamp(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    /// <summary>A size in MB or, up to 1 MiB, in whole KB.</summary>
    public static string GetHumanString(long bytesCount) =>
        bytesCount > MB ? $"{(double)bytesCount / MB:0.00} MB" : $"{Math.Max(bytesCount, 0) / KB:0.00} KB";

    public static bool IsLowEndDevice() => true;
}
