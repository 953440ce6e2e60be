using System;
using System.Buffers;
using System.IO;
using System.IO.Compression;
using System.IO.Hashing;
using System.Linq;
using System.Threading;
using Engine;
using KZ;

namespace Nimbo;

/// <summary>Unpacks a downloaded archive into the folder that is named after its package. The archive is kept.</summary>
public sealed class NimboZipHandler
{
    const long AlwaysAllowed = 256 << 20;
    const int MostGrowth = 100;

    /// <summary>
    /// True for sizes at which an archive is refused. The player has agreed only to its own size, and a small one could fill the disk.
    /// </summary>
    public static bool IsTooLarge(long unpacked, long archive) => unpacked > AlwaysAllowed && unpacked > archive * MostGrowth;

    /// <summary>
    /// Also returns true for a file that isn't a zip archive, and leaves it unchanged. Throws when the archive is damaged or too large, or
    /// the name of an entry is refused; each file is written atomically, so it is then either the old one or the new.
    /// </summary>
    public bool DoUnzip(NimboFileDownloader downloader, CancellationToken stop = default)
    {
        if (downloader.downloadFile.GetZipAlg() == NimboFile.ZipAlg._ZIP_ZIP) _UnzipImplement(downloader.downloadFile, stop);
        return true;
    }

    static void _UnzipImplement(NimboFile fi, CancellationToken stop)
    {
        var folder = NimboFileDownloader.PersistentFolder(fi.GetClientPkgName())
            ?? throw new InvalidDataException($"The package '{fi.GetClientPkgName()}' leads out of the persistent folder");
        using var archive = ZipFile.OpenRead(fi.DownloadedPath!);
        var size = archive.Entries.Sum(static entry => entry.Length);
        if (IsTooLarge(size, new FileInfo(fi.DownloadedPath!).Length))
            throw new InvalidDataException($"{fi.DownloadedPath} would unpack to {size} bytes");
        foreach (var entry in archive.Entries)
        {
            stop.ThrowIfCancellationRequested();
            var name = entry.FullName.Replace('\\', '/');
            if (name.EndsWith('/')) continue;
            var path = TargetOf(name, folder, fi) ?? throw new InvalidDataException($"The entry '{name}' is refused");
            // The package's folder itself may have been a file in an earlier version.
            UpdatePlace.MakeWay(Path.GetDirectoryName(folder)!, path);
            WholeFile.Write(path, entry, (file, entry) => Extract(entry, file, stop));
        }
    }

    /// <summary>Null for a name that leads out of the folder, is reserved or would take the archive's own place.</summary>
    static string? TargetOf(string name, string folder, NimboFile archive)
    {
        if (archive.GetUnzipStrategy() != NimboFile.UnzipStrategy._UNZIP_FOLDER_DEPTH)
        {
            if (OutsideName.FileIn(folder, name) is not { } place) return null;
            name = Path.GetFileName(place);
        }
        if (UpdatePlace.Of(folder, name) is not { } path) return null;
        var own = archive.DownloadedPath!;
        return IsAtOrBelow(path, own) || IsAtOrBelow(own, path) ? null : path;

        static bool IsAtOrBelow(string path, string folder) => $"{path}/".StartsWith($"{folder}/", StringComparison.Ordinal);
    }

    /// <summary>Copies an entry and verifies its checksum, which the runtime's zip reader doesn't do.</summary>
    static void Extract(ZipArchiveEntry entry, Stream file, CancellationToken stop)
    {
        using var data = entry.Open();
        using var buffer = MemoryPool<byte>.Shared.Rent(1 << 20);
        var checksum = new Crc32();
        for (int count; (count = data.Read(buffer.Memory.Span)) > 0;)
        {
            stop.ThrowIfCancellationRequested();
            checksum.Append(buffer.Memory.Span[..count]);
            file.Write(buffer.Memory.Span[..count]);
        }
        if (checksum.GetCurrentHashAsUInt32() != entry.Crc32) throw new InvalidDataException($"The entry '{entry.FullName}' is damaged");
    }
}
