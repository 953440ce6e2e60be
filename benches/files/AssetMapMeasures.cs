/*
 * Measures how long an asset map takes from its file into the lookup table, against decoding the
 * same file alone. The constructor writes the map to a temporary file, which both methods read and
 * Dispose deletes.
 */
using System;
using System.IO;
using GN;
using GNBehaviorTree;
using KZ;

namespace Bench.files;

/// <summary>50,000 assets in 2,000 bundles.</summary>
public sealed class AssetMapMeasures : IDisposable
{
    readonly string path = Path.GetTempFileName();

    public AssetMapMeasures()
    {
        string[] extensions = [".prefab", ".png", ".mat", ".anim"];
        var map = new PBABMap();
        // 25 assets share a folder and its bundle. Asset 26 lies in Folder1 and gets extension 26
        // % 4 = 2, which is .mat.
        for (var i = 0; i < 50_000; i++)
            map.abnodes.Add(new()
            {
                path = $"Assets/ProjectRes/BundleResources/Folder{i / 25}/Asset{i}",
                ext = extensions[i % 4],
                abName = $"bundle_folder{i / 25}",
            });
        using var file = File.Create(path);
        ProtoBuf.Serializer.Serialize(file, map);
    }

    [Measure("asset map of 50,000 entries into the table", Peer = nameof(Decode), Target = 2)]
    public void Read()
    {
        // Empties the table first, so that each run does the whole work and does not meet the
        // entries of the last one.
        KZAssetBundleUtils.Clear();
        KZAssetBundleUtils._LoadAssetMapPB(path);
    }

    public void Decode()
    {
        using var file = File.OpenRead(path);
        new MySerializer().Deserialize<PBABMap>(file);
    }

    public void Dispose()
    {
        KZAssetBundleUtils.Clear();
        File.Delete(path);
    }
}
