using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;

namespace Veltra.Framework;

/// <summary>Helpers for path strings, and for listing folders and files on disk. The data path is that of the app package.</summary>
public static class PathUtil
{
    /// <summary>This system's separator, then the other one.</summary>
    public static char[] DirectorySeparatorChars { get; } = Path.DirectorySeparatorChar == '/' ? ['/', '\\'] : ['\\', '/'];

    public static string DataPath => Application.PackagePath + (IsMobile ? "/Veltra/" : "//");

    public static string ContentPath => Application.Platform switch
    {
        Platform.Phone => Application.StreamingPath + "/",
        Platform.ApplePhone => Application.PackagePath + "/Raw/",
        _ => Application.PackagePath + "//",
    };

    static bool IsMobile => Application.Platform is Platform.Phone or Platform.ApplePhone;

    public static string GetCurrentPlatformPath(string path) => path.Replace(DirectorySeparatorChars[1], DirectorySeparatorChars[0]);

    /// <summary>The address to which relative paths are appended.</summary>
    public static string GetRelativePath() =>
        Application.IsEditor ? $"file://{Environment.CurrentDirectory.Replace('\\', '/')}/Assets//"
        : IsMobile || Application.Platform == Platform.Console ? "file:///" + DataPath
        : $"file://{Application.StreamingPath}/";

    public static string GetRelativePath(string path) => GetRelativePath(Environment.CurrentDirectory, path);

    /// <summary>The path relative to the folder, ignoring case; the whole path when it lies elsewhere.</summary>
    public static string GetRelativePath(string workDirectory, string path)
    {
        path = GetCurrentPlatformPath(path);
        if (string.IsNullOrEmpty(workDirectory)) return path;
        char separator = DirectorySeparatorChars[0];
        string folder = GetCurrentPlatformPath(workDirectory).TrimEnd(separator) + separator;
        if (!(path + separator).StartsWith(folder, StringComparison.OrdinalIgnoreCase)) return path;
        return path[Math.Min(folder.Length, path.Length)..];
    }

    /// <summary>What follows the last dot; the whole path when it has none.</summary>
    public static string GetPathExt(string path) => path[(path.LastIndexOf('.') + 1)..];

    public static bool IsChildPath(string? childPath, string? parentPath) =>
        childPath != null && !string.IsNullOrEmpty(parentPath) && childPath.StartsWith(parentPath + "/", StringComparison.Ordinal);

    /// <summary>The paths that lie below another of the given paths. Each is listed once per such ancestor.</summary>
    public static string[] GetChildPaths(IEnumerable<string?> targetPaths) =>
        [.. from child in targetPaths from parent in targetPaths where IsChildPath(child, parent) select child];

    /// <summary>Null for a path without a slash, or with a trailing one.</summary>
    public static string? GetPathParentDirectory(string path)
    {
        int slash = path.LastIndexOf('/');
        return slash >= 0 && slash < path.Length - 1 ? path[..slash] : null;
    }

    /// <summary>Creates the folders that a file of this path needs.</summary>
    public static void CreateDirectoryRecu(string fullPath)
    {
        if (File.Exists(fullPath)) return;
        int slash = fullPath.LastIndexOf('/');
        if (slash > 0) Disk.Current.CreateFolder(fullPath[..slash]);
    }

    public static string[] GetChildDirectories(IEnumerable<string> paths, SearchOption searchOption) =>
        [.. Existing(paths).SelectMany(folder => Directory.GetDirectories(folder, "*", searchOption)).Distinct()];

    /// <summary>The folders that exist, without those that lie below another of them.</summary>
    public static string[] GetDirectories(IEnumerable<string> paths)
    {
        string[] folders = [.. Existing(paths).DistinctBy(Full)];
        return [.. folders.Where(folder => !folders.Any(other => IsChildPath(Full(folder), Full(other))))];

        static string Full(string folder) => Path.GetFullPath(folder).Replace('\\', '/').TrimEnd('/');
    }

    public static string[] GetAllFiles(IEnumerable<string> paths, string searchPattern) =>
        [.. GetDirectories(paths).SelectMany(folder => Directory.GetFiles(folder, searchPattern, SearchOption.AllDirectories))];

    static IEnumerable<string> Existing(IEnumerable<string> paths) => paths.Select(GetCurrentPlatformPath).Where(Directory.Exists);
}
