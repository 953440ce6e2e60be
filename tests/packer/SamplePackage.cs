using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using Packer;

namespace Tests;

/// <summary>The repository's own sample content, packed once for a class of tests.</summary>
public sealed class SamplePackage : IDisposable
{
    readonly TemporaryFolder _folder = new();

    public SamplePackage()
    {
        Files = Pack.Run(new PackOptions(Source, File));
        using var zip = ZipFile.OpenRead(File);
        Entries = zip.Entries.ToDictionary(entry => entry.FullName, entry =>
        {
            var bytes = new byte[entry.Length];
            using var stream = entry.Open();
            stream.ReadExactly(bytes);
            return bytes;
        });
    }

    public static string Source { get; } = FindSource();

    public string File => _folder["sample.pkg"];
    public IReadOnlyList<PackedFile> Files { get; }
    public Dictionary<string, byte[]> Entries { get; }

    public void Dispose() => _folder.Dispose();

    static string FindSource()
    {
        string folder = AppContext.BaseDirectory;
        while (!System.IO.File.Exists(Path.Combine(folder, "Game.slnx"))) folder = Path.GetDirectoryName(folder)!;
        return Path.Combine(folder, "sample");
    }
}
