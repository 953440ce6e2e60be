using System;
using System.IO;
using System.IO.Compression;
using System.Linq;
using Engine;
using Veltra.Framework;

namespace OrbFS;

/// <summary>Helpers that split the names of stored files, and that find entries of the app package by a part of their name.</summary>
public static class OrbFSUtils
{
    /// <summary>The address of the package's visible folder, with a trailing slash.</summary>
    public static string GetApplicationStreamPath() => Application.StreamingPath + "/";

    /// <summary>The file name's pieces before its first and its second dot: "x/a.b.c" gives "a" and "b".</summary>
    public static void FetchBaseAndExtName(string path, out string baseName, out string extName)
    {
        baseName = BaseName(path).ToString();
        extName = FetchFileName(path).Split('.').ElementAtOrDefault(1) ?? "";
    }

    public static string FetchFileName(string path) => FileName(path).ToString();

    public static string GetSlashPath(string s) => s.Replace('\\', '/');

    /// <summary>The path from its first "Assets/" on. A rooted path stays as it is, unless <paramref name="noCheckRoot"/> is set.</summary>
    public static string GetAssetPath(string fullPath, bool noCheckRoot = false)
    {
        const string Assets = "Assets/";
        if (!noCheckRoot && Path.IsPathRooted(fullPath)) return fullPath;
        string path = GetSlashPath(fullPath);
        int at = path.IndexOf(Assets, StringComparison.Ordinal);
        return at >= 0 ? path[at..] : Assets + path;
    }

    /// <summary>
    /// Opens the first file of the package whose name contains the given one, or returns null. The caller closes the archive.
    /// </summary>
    public static Stream? GetFileStreamFromZip(string qryEntryName, out ZipArchive? rZipFile) =>
        FromZip(qryEntryName, static entry => entry.Open(), out rZipFile);

    /// <summary>
    /// All bytes of the file that <see cref="GetFileStreamFromZip"/> finds. <paramref name="isClose"/> is ignored: the archive is always
    /// closed, because the caller has no way to close it.
    /// </summary>
    public static byte[]? GetBytesFromZip(string qryEntryName, bool isClose = true)
    {
        byte[]? bytes = FromZip(qryEntryName, AppPackage.ReadAll, out var package);
        package?.Dispose();
        return bytes;
    }

    public static byte[] ReadAllBytesFromPath(string filePath) => File.ReadAllBytes(filePath);

    internal static ReadOnlySpan<char> BaseName(ReadOnlySpan<char> path)
    {
        var name = FileName(path);
        int dot = name.IndexOf('.');
        return dot >= 0 ? name[..dot] : name;
    }

    static ReadOnlySpan<char> FileName(ReadOnlySpan<char> path) => path[(path.LastIndexOfAny('/', '\\') + 1)..];

    static T? FromZip<T>(string name, Func<ZipArchiveEntry, T> read, out ZipArchive? package) where T : class
    {
        package = null;
        try
        {
            package = AppPackage.Open();
            name = GetSlashPath(name);
            var entry = AppPackage.Files(package).FirstOrDefault(file => GetSlashPath(file.FullName).Contains(name));
            if (entry is null) return null;
            OrbFSDebug.Log("found ==== " + entry.FullName);
            return read(entry);
        }
        catch (Exception e)
        {
            OrbFSDebug.LogError($"{name} in {Application.PackagePath}: {e}");
            package?.Dispose();
            package = null;
            return null;
        }
    }
}
