using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Text;
using Engine;
using Veltra.Framework;

namespace Tests;

/// <summary>A debug run whose app package has only the given entries, below "assets/". They are compressed, as by another packer.</summary>
sealed class ZippedGame : IDisposable
{
    readonly TemporaryFolder _folder = new();

    public ZippedGame(params IEnumerable<(string Name, byte[] Bytes)> entries)
    {
        using (var zip = ZipFile.Open(Package, ZipArchiveMode.Create))
        {
            Add(zip.CreateEntry("engine/player", CompressionLevel.NoCompression), new BundleWriter("player").Write());
            foreach (var (name, bytes) in entries) Add(zip.CreateEntry("assets/" + name), bytes);
        }
        Game = new TestGame(options => options with { Package = Package, Debug = true });
    }

    public TestGame Game { get; }

    public string Package => _folder["test.pkg"];

    public string[] Errors => Game.Errors;

    public static (string, byte[]) Text(string name, string text) => (name, Encoding.UTF8.GetBytes(text));

    /// <summary>The same, with the virtual file system open.</summary>
    public static ZippedGame Launched(params IEnumerable<(string Name, byte[] Bytes)> entries)
    {
        var game = new ZippedGame(entries);
        VeltraFramework.Start();
        return game;
    }

    public void Dispose()
    {
        Game.Dispose();
        _folder.Dispose();
    }

    public static void Add(ZipArchiveEntry entry, byte[] bytes)
    {
        using var stream = entry.Open();
        stream.Write(bytes);
    }
}
