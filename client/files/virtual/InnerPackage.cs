using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using Engine;
using Veltra.Framework;

namespace Veltra.Core.FileSystem;

/// <summary>
/// The lower layer of the virtual file system: what the app package holds under "assets/". Read-only; names match exactly.
/// </summary>
public static class InnerPackage
{
    const string Visible = "assets/";

    static ZipArchive? _ZipFile;

    // Files and folders share the map: only a folder's name ends with a slash.
    static Dictionary<string, ZipArchiveEntry>? _entries;

    static InnerPackage() => Game.Ended += Close;

    static Dictionary<string, ZipArchiveEntry> Entries =>
        _entries ?? throw new VeltraException("The file system is used before its launcher has run.");

    /// <summary>Opens the package for the rest of the run. Two entries of one name are an error.</summary>
    public static void Init()
    {
        Close();
        _ZipFile = AppPackage.Open();
        _entries = (_ZipFile?.Entries ?? [])
            .Where(entry => entry.FullName.StartsWith(Visible, StringComparison.Ordinal))
            .ToDictionary(entry => entry.FullName[Visible.Length..]);
    }

    /// <summary>A seekable stream, or null for a missing file. A stored file is read in place, a deflated one from memory.</summary>
    public static Stream? OpenReadStream(string virtualPath)
    {
        if (Find(virtualPath) is not { } entry) return null;
        // The zip reader's own stream can't seek; it is opened only to learn whether the entry is deflated.
        using var sequential = entry.Open();
        return sequential is DeflateStream
            ? new MemoryStream(AppPackage.ReadAll(entry), writable: false)
            : PackageFile.Open(GetABReadRealPath(virtualPath))?.AsStream();
    }

    public static bool ExistsFile(string virtualPath) => Find(virtualPath) != null;

    /// <summary>True only for a folder that has its own zip entry. The path must end with a slash.</summary>
    public static bool ExistsDirectory(string virtualPath) => Entries.TryGetValue(virtualPath, out var entry) && !AppPackage.IsFile(entry);

    /// <summary>The path by which the engine's bundle loader reads the file.</summary>
    public static string GetABReadRealPath(string virtualPath) =>
        (_entries == null ? "Assets/" : $"{Application.PackagePath}!{Visible}") + virtualPath;

    /// <summary>The paths of the files that end with the suffix, each without its first folder.</summary>
    public static List<string> ListFileWithSuffix(string suffix) => _entries == null ? [] :
    [
        .. from path in _entries.Keys
           where path.EndsWith(suffix, StringComparison.Ordinal) && ExistsFile(path)
           select path[(path.IndexOf('/') + 1)..],
    ];

    internal static ZipArchiveEntry Entry(string virtualPath) =>
        Find(virtualPath) ?? throw new FileNotFoundException($"Could not find file \"{virtualPath}\".", virtualPath);

    static ZipArchiveEntry? Find(string virtualPath) =>
        Entries.TryGetValue(virtualPath, out var entry) && AppPackage.IsFile(entry) ? entry : null;

    static void Close()
    {
        _ZipFile?.Dispose();
        _ZipFile = null;
        _entries = null;
    }
}
