using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using Packer;

namespace Tests;

/// <summary>The repository's own sample content, packed once for all tests. None of them may change it.</summary>
public sealed class SamplePackage
{
    static readonly Lazy<(PackOptions Options, IReadOnlyList<PackedFile> Files)> s_packed = new(PackOnce);

    public SamplePackage() : this(s_packed.Value.Options.Output) { }

    /// <summary>Uses a package that another process has packed. For processes that a test starts.</summary>
    internal SamplePackage(string file) => File = file;

    public static string Source { get; } = FindSource();

    public string File { get; }
    public IReadOnlyList<PackedFile> Files => s_packed.Value.Files;
    public Dictionary<string, byte[]> Entries => field ??= ReadEntries();

    /// <summary>The folder that the update service serves.</summary>
    public string Update => new PackOptions(Source, File).UpdateFolder;

    static (PackOptions, IReadOnlyList<PackedFile>) PackOnce()
    {
        // ./test gives each process a folder and deletes it afterwards. Without it, the package is overwritten by the next run.
        var folder = Environment.GetEnvironmentVariable("TEST_FOLDER") ?? AppContext.BaseDirectory;
        var options = new PackOptions(Source, Path.Join(folder, "packed", "sample.pkg")) { WithUpdate = true };
        return (options, Pack.Run(options));
    }

    Dictionary<string, byte[]> ReadEntries()
    {
        using var zip = ZipFile.OpenRead(File);
        return zip.Entries.ToDictionary(entry => entry.FullName, entry =>
        {
            var bytes = new byte[entry.Length];
            using var stream = entry.Open();
            stream.ReadExactly(bytes);
            return bytes;
        });
    }

    static string FindSource()
    {
        string folder = AppContext.BaseDirectory;
        while (!System.IO.File.Exists(Path.Combine(folder, "Game.slnx"))) folder = Path.GetDirectoryName(folder)!;
        return Path.Combine(folder, "sample");
    }
}
