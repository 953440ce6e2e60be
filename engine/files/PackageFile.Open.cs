using System;
using System.IO;

namespace Engine;

public sealed partial class PackageFile
{
    /// <summary>The prefix of the address of an entry in a package.</summary>
    public const string PackageAddress = "jar:file://";

    /// <summary>Null, with one error line, when there is no such file or entry or it can't be read in place.</summary>
    public static PackageFile? Open(string path)
    {
        try
        {
            return OpenOrThrow(path);
        }
        catch (Exception e) when (IsFileFault(e))
        {
            Log.Error($"{path}: {e.Message}");
            return null;
        }
    }

    /// <summary>All bytes of a small file; null, with one error line, as for <see cref="Open"/>.</summary>
    public static byte[]? ReadAll(string path)
    {
        try
        {
            using var file = OpenOrThrow(path);
            return file.ReadBytes(0, file.Length);
        }
        catch (Exception e) when (IsFileFault(e))
        {
            Log.Error($"{path}: {e.Message}");
            return null;
        }
    }

    static bool IsFileFault(Exception e) =>
        e is IOException or InvalidDataException or UnauthorizedAccessException or ArgumentException or NotSupportedException;

    internal static PackageFile OpenOrThrow(string path)
    {
        (string file, string? entry) = Split(path.Replace('\\', '/'));
        // Shared for writing and deleting, so that an update can replace a file that is open here.
        var handle = File.OpenHandle(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        try
        {
            var whole = new PackageFile(handle, 0, RandomAccess.GetLength(handle));
            if (entry == null)
                return whole;
            (long start, long length) = ZipDirectory.Of(file, whole).Find(whole, entry);
            return new PackageFile(handle, start, length);
        }
        catch
        {
            handle.Dispose();
            throw;
        }
    }

    /// <summary>Splits at the first "!" that follows the path of an existing file, because folder names may contain "!" too.</summary>
    static (string File, string? Entry) Split(string path)
    {
        bool inPackage = path.StartsWith(PackageAddress, StringComparison.Ordinal);
        if (inPackage)
            path = path[PackageAddress.Length..];
        else if (!path.Contains('!') || File.Exists(path))
            return (path, null);
        for (int mark = path.IndexOf('!'); mark >= 0; mark = path.IndexOf('!', mark + 1))
        {
            if (File.Exists(path[..mark]))
                return (path[..mark], path[(mark + 1)..].TrimStart('/'));
        }
        return inPackage ? throw new FileNotFoundException("no package of that name") : (path, null);
    }
}
