using System.Buffers;
using System.IO;
using System.IO.Compression;
using System.IO.Hashing;
using System.Threading;
using Engine;
using KZ;

namespace Nimbo;

/// <summary>Unpacks a downloaded archive into the folder that is named after its package. The archive is kept.</summary>
public sealed class NimboZipHandler
{
    /// <summary>
    /// Also returns true for a file that is no zip archive, and leaves it alone. Throws when the archive is damaged or an entry escapes
    /// the folder; each file is written atomically, so it is then either the old one or the new.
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
        var keepsFolders = fi.GetUnzipStrategy() == NimboFile.UnzipStrategy._UNZIP_FOLDER_DEPTH;
        using var archive = ZipFile.OpenRead(fi.DownloadedPath!);
        foreach (var entry in archive.Entries)
        {
            stop.ThrowIfCancellationRequested();
            var name = entry.FullName.Replace('\\', '/');
            if (name.EndsWith('/')) continue;
            var target = OutsideName.FileIn(folder, name) ?? throw new InvalidDataException($"The entry '{name}' is refused");
            var path = keepsFolders ? target : Path.Join(folder, Path.GetFileName(target));
            WholeFile.Write(path, entry, (file, entry) => Extract(entry, file, stop));
        }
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
