using System;
using System.IO;
using Engine;
using KZ;
using Veltra.Framework;

namespace Veltra.Core.FileSystem;

/// <summary>The upper layer of the virtual file system: a writable folder below the persistent one.</summary>
public static class OuterPackage
{
    /// <summary>In the persistent folder.</summary>
    internal const string Folder = "OuterPackage";

    [Lasting("A scratch buffer")]
    static readonly byte[] _CopyCache = new byte[128 * 1024];

    static string Root => Application.PersistentPath + "/" + Folder;

    public static void Init() => Disk.Current.CreateFolder(Root);

    /// <summary>The file's path on disk, whether it exists or not. A path that leaves the folder is logged and throws.</summary>
    public static string GetRealPath(string virtualPath) =>
        RealPathOrNone(virtualPath) ?? throw new ArgumentException($"\"{virtualPath}\" leaves the file system.", nameof(virtualPath));

    /// <summary>Main thread only: all calls share one buffer.</summary>
    public static void CopyFromInternal(string virtualPath) => CopyFromInternal(virtualPath, _CopyCache);

    /// <summary>
    /// Copies a file out of the app package. The copy is atomic, because a partial one would hide the packaged file. Throws if the file
    /// exists already.
    /// </summary>
    public static void CopyFromInternal(string virtualPath, byte[] buffer)
    {
        string path = OutsideName.FileIn(Root, virtualPath)
            ?? throw new ArgumentException($"\"{virtualPath}\" names no file.", nameof(virtualPath));
        if (File.Exists(path)) throw AlreadyExists(virtualPath);
        AppPackage.CopyOut(InnerPackage.Entry(virtualPath), path, buffer);
    }

    public static void Clear()
    {
        if (Directory.Exists(Root)) Disk.Current.DeleteFolder(Root);
    }

    internal static string? RealPathOrNone(string virtualPath) => OutsideName.PathIn(Root, virtualPath);

    internal static IOException AlreadyExists(string virtualPath) => new($"Could not create file \"{virtualPath}\". File already exists.");
}
