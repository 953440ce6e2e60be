using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using Engine;
using OrbFS;

namespace Packer;

/// <summary>The entries of the package in their order. They are stored uncompressed, because readers open them at offsets.</summary>
sealed class PackageFiles
{
    // A fixed timestamp, the earliest that zip allows, so that the same content always gives the same bytes.
    static readonly DateTimeOffset s_time = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);

    readonly List<(PackedFile File, byte[] Bytes)> _entries = [];

    public IReadOnlyList<PackedFile> List => _entries.ConvertAll(entry => entry.File);

    public IReadOnlyList<(PackedFile File, byte[] Bytes)> Entries => _entries;

    public void Add(string name, byte[] bytes, int hashFrom = 0) =>
        _entries.Add((new PackedFile(name, bytes.Length, OrbFSHash.GenerateEntryHash(bytes, hashFrom)), bytes));

    public void Write(string path)
    {
        var stream = Zip();
        WholeFile.Write(path, stream.GetBuffer().AsSpan(0, (int)stream.Length));
    }

    public MemoryStream Zip(CompressionLevel level = CompressionLevel.NoCompression)
    {
        var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (file, bytes) in _entries)
            {
                var entry = zip.CreateEntry(file.Name, level);
                entry.LastWriteTime = s_time;
                using var content = entry.Open();
                content.Write(bytes);
            }
        return stream;
    }
}
