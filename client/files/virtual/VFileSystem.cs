using System;
using System.Collections.Generic;
using System.IO;
using System.Text;
using Engine;
using Veltra.Core.FileSystem;

namespace Veltra.Framework;

/// <summary>
/// Opens files by a case-sensitive relative path with '/': from the <see cref="OuterPackage"/> if it has them, else from the
/// <see cref="InnerPackage"/>. Only the outer one is written. A path that leaves the file system is treated as missing, and
/// operations that need a file there throw.
/// </summary>
public static class VFileSystem
{
    /// <summary>
    /// For reading, returns null when there is no such file. For writing, a file of the app package is copied out first, unless the mode
    /// would empty it.
    /// </summary>
    public static Stream? OpenFile(string virtualPath, FileMode fileMode, FileAccess fileAccess)
    {
        if (fileAccess != FileAccess.Read) return OpenToWrite(virtualPath, fileMode, fileAccess);
        Require(virtualPath);
        if (fileMode != FileMode.Open) throw new ArgumentException("'fileMode' and 'fileAccess' do not cooperate.");
        if (OuterOrNone(virtualPath) is not { } path) return null;
        return File.Exists(path) ? File.OpenRead(path) : InnerPackage.OpenReadStream(virtualPath);
    }

    public static byte[] ReadAllBytes(string virtualPath)
    {
        string path = Outer(virtualPath);
        return File.Exists(path) ? File.ReadAllBytes(path) : AppPackage.ReadAll(InnerPackage.Entry(virtualPath));
    }

    public static string[] ReadAllLines(string virtualPath, Encoding? encoding = null)
    {
        using var reader = OpenText(virtualPath, encoding);
        var lines = new List<string>();
        while (reader.ReadLine() is { } line) lines.Add(line);
        return [.. lines];
    }

    public static string ReadAllText(string virtualPath, Encoding? encoding = null)
    {
        using var reader = OpenText(virtualPath, encoding);
        return reader.ReadToEnd();
    }

    /// <summary>The path by which the engine's bundle loader reads the file, in whichever layer it is.</summary>
    public static string GetABReadRealPath(string virtualPath)
    {
        string path = Outer(virtualPath);
        return File.Exists(path) ? path : InnerPackage.GetABReadRealPath(virtualPath);
    }

    public static bool Exists(string virtualPath) => OuterOrNone(virtualPath) is { } path
        && (Path.Exists(path) || InnerPackage.ExistsFile(virtualPath) || InnerPackage.ExistsDirectory(virtualPath));

    public static bool ExistsFile(string virtualPath) =>
        OuterOrNone(virtualPath) is { } path && (File.Exists(path) || InnerPackage.ExistsFile(virtualPath));

    public static bool ExistsDirectory(string virtualPath) =>
        OuterOrNone(virtualPath) is { } path && (Directory.Exists(path) || InnerPackage.ExistsDirectory(virtualPath));

    public static void CreateDirectory(string virtualPath) => Disk.Current.CreateFolder(Outer(virtualPath));

    public static void CreateParentDirectory(string virtualPath)
    {
        Require(virtualPath);
        int slash = virtualPath.LastIndexOf('/');
        if (slash > 0) CreateDirectory(virtualPath[..slash]);
    }

    static FileStream OpenToWrite(string virtualPath, FileMode fileMode, FileAccess fileAccess)
    {
        string path = Outer(virtualPath);
        if (!File.Exists(path) && InnerPackage.ExistsFile(virtualPath))
        {
            if (fileMode == FileMode.CreateNew) throw OuterPackage.AlreadyExists(virtualPath);
            CreateParentDirectory(virtualPath);
            if (fileMode == FileMode.Truncate) fileMode = FileMode.CreateNew;
            else if (fileMode != FileMode.Create) OuterPackage.CopyFromInternal(virtualPath);
        }
        return Disk.Current.Open(path, fileMode, fileAccess);
    }

    // The encoding is optional because scripts have no way to name one.
    static StreamReader OpenText(string virtualPath, Encoding? encoding) =>
        new(new MemoryStream(ReadAllBytes(virtualPath)), encoding ?? Encoding.UTF8);

    static string Outer(string virtualPath) => OuterPackage.GetRealPath(Require(virtualPath));

    static string? OuterOrNone(string virtualPath) => OuterPackage.RealPathOrNone(Require(virtualPath));

    static string Require(string? virtualPath) =>
        string.IsNullOrEmpty(virtualPath) ? throw new ArgumentNullException(nameof(virtualPath)) : virtualPath;
}
