/*
 * Compares loading a bundle from a plain file with loading the same bytes from the middle of an
 * entry in a zip package. The constructor writes both files to a temporary folder, which Dispose
 * deletes. Both measures go through Load and differ only in path and offset.
 */
using System;
using System.IO;
using System.IO.Compression;
using Engine;

namespace Bench.engine.assets;

/// <summary>One bundle, as a file of its own and between others in a block of the app package.</summary>
public sealed class BundleReadMeasures : IDisposable
{
    const int Before = 5_000_001;

    readonly string folder = Directory.CreateTempSubdirectory("bench-").FullName;

    public BundleReadMeasures()
    {
        var writer = new BundleWriter("bench");
        for (int i = 0; i < 10; i++)
            writer.Add($"Assets/{i}.txt", typeof(TextAsset), new byte[50_000]);
        byte[] bundle = writer.Write();
        File.WriteAllBytes($"{folder}/plain", bundle);
        using var package = ZipFile.Open($"{folder}/package", ZipArchiveMode.Create);
        // Stored without compression, so the bundle's bytes stand in the package as they are and
        // can be reached by an offset.
        using var block = package.CreateEntry("assets/block", CompressionLevel.NoCompression).Open();
        block.Write([.. new byte[Before], .. bundle, .. new byte[Before]]);
    }

    [Measure("load a bundle from a block in the package", Peer = nameof(Plain), Target = 1.2)]
    public void Packed() => Load($"jar:file://{folder}/package!/assets/block", Before);

    public void Plain() => Load($"{folder}/plain", 0);

    static void Load(string path, long offset)
    {
        var bundle = AssetBundle.LoadFromFile(path, offset)!;
        bundle.LoadAllAssets();
        // Unloaded in each run, so that the next one has to load it again.
        bundle.Unload(true);
    }

    public void Dispose() => Directory.Delete(folder, true);
}
