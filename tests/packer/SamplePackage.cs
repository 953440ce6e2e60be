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
    string? _update;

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

    /// <summary>The folder for the update service. Few tests need it, so it is packed when the first one asks.</summary>
    public string Update => _update ??= PackUpdate();

    public void Dispose() => _folder.Dispose();

    string PackUpdate()
    {
        // A game may have the package open.
        var options = new PackOptions(Source, _folder["served.pkg"]) { WithUpdate = true };
        Pack.Run(options);
        return options.UpdateFolder;
    }

    static string FindSource()
    {
        string folder = AppContext.BaseDirectory;
        while (!System.IO.File.Exists(Path.Combine(folder, "Game.slnx"))) folder = Path.GetDirectoryName(folder)!;
        return Path.Combine(folder, "sample");
    }
}
