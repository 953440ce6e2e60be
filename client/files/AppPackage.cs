using System;
using System.Collections.Generic;
using System.IO.Compression;
using System.Linq;
using Engine;

namespace Veltra.Framework;

/// <summary>The app package as a zip archive, for code that lists its entries or reads entries that may be deflated.</summary>
static class AppPackage
{
    /// <summary>Null in a run that was started without a package.</summary>
    public static ZipArchive? Open() => Application.PackagePath == "" ? null : ZipFile.OpenRead(Application.PackagePath);

    public static IEnumerable<ZipArchiveEntry> Files(ZipArchive? package) => package?.Entries.Where(IsFile) ?? [];

    public static bool IsFile(ZipArchiveEntry entry) => !entry.FullName.EndsWith('/');

    public static byte[] ReadAll(ZipArchiveEntry entry)
    {
        using var source = entry.Open();
        var bytes = new byte[entry.Length];
        int count = source.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
        if (count != bytes.Length) throw new VeltraException($"Length not match, stream length is {entry.Length}, read length is {count}");
        return bytes;
    }

    /// <summary>Extracts the entry atomically: the file appears under its name only when it is complete.</summary>
    public static void CopyOut(ZipArchiveEntry entry, string path, byte[] buffer)
    {
        ArgumentOutOfRangeException.ThrowIfZero(buffer.Length);
        using var source = entry.Open();
        WholeFile.Write(path, entry.Length, (target, length) =>
        {
            for (long left = length; left > 0; left -= buffer.Length)
            {
                var chunk = buffer.AsSpan(0, (int)Math.Min(left, buffer.Length));
                if (source.ReadAtLeast(chunk, chunk.Length, throwOnEndOfStream: false) < chunk.Length)
                    throw new VeltraException("Some thing wrong in read count!");
                target.Write(chunk);
            }
        });
    }
}
