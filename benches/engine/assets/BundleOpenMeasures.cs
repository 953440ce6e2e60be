using System;
using System.IO;
using Engine;

namespace Bench.engine.assets;

/// <summary>A hundred assets of one size: whatever they hold, opening reads the directory alone.</summary>
public sealed class BundleOpenMeasures : IDisposable
{
    readonly string path = Path.GetTempFileName();

    public BundleOpenMeasures(int size)
    {
        var writer = new BundleWriter("bench");
        for (int i = 0; i < 100; i++)
            writer.Add($"Assets/{i}.txt", typeof(TextAsset), new byte[size]);
        File.WriteAllBytes(path, writer.Write());
    }

    [Measure("open a bundle with much data", Size = 300_000, PeerSize = 3, Target = 1.1)]
    public void Open() => AssetBundle.LoadFromFile(path)!.Unload(true);

    public void Dispose() => File.Delete(path);
}
