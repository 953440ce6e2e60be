/*
 * Measures the asset loader on two paths: an asset that is already cached, against a dictionary
 * lookup, and a bundle with its dependencies, against bare loads of the same files. The
 * constructor starts the package and the asset manager, puts the asset into the cache and looks up
 * where the bundles lie. So the peers do no searching of their own.
 */
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using KZ;
using OrbFS;
using Veltra.Core.FileSystem;

namespace Bench.files;

/// <summary>On the sample's package, in which the hill needs the atlas and the rope.</summary>
public sealed class AssetMeasures : MeasuredGame
{
    const string Hill = "demo_hill", Cached = "BundleResources/Effect/PostProcessingDefaultProfile.asset";

    /// <summary>
    /// The key is a copy of the constant, so the lookup has to compare the characters and cannot
    /// stop at equal references.
    /// </summary>
    readonly Dictionary<string, object> table = new() { [new string(Cached)] = new() };
    readonly (string File, long Offset)[] places;
    /// <summary>
    /// One slot for the hill and one for each of its two dependencies. BareLoads takes as many
    /// places as there are slots.
    /// </summary>
    readonly AssetBundle[] open = new AssetBundle[3];

    public AssetMeasures() : base(_ => SampleFolder.Path, scene: "")
    {
        InnerPackage.Init();
        KZAssetManager.getInstance.Init();
        if (ResourcesLoad.LoadObject(Cached) == null) throw new FileNotFoundException(Cached);

        var blocks = new OrbFSCustomReader(OrbFSUtils.GetApplicationStreamPath(), KZAssetBundleUtils.DB_NAME);
        blocks.InitReader(KZAssetBundleUtils.BLOCK_NODE_FORMAT);
        // The hill comes first, then its dependencies. The spread runs the query here, outside the
        // measure.
        places =
        [
            .. from name in KZAssetBundleUtils.GetAllDependencies(Hill).Prepend(Hill)
               let entry = blocks.GetFileIndex(name, out _)
               let file = KZAssetBundleUtils.GetAssetBundlePath(blocks.GetIndexNodeName(entry))
               select (file, (long)entry.FsOffset + KZAssetBundleUtils.AB_SHUFFLE_BYTE),
        ];
    }

    /// <summary>
    /// Takes the result of both sides, so that neither load is thrown away unused.
    /// </summary>
    public static object? Kept { get; private set; }

    [Measure("LoadObject of a cached asset", Peer = nameof(LookUp), Target = 3, TargetBytes = 0)]
    public void LoadCached() => Kept = ResourcesLoad.LoadObject(Cached);

    public void LookUp() => Kept = table[Cached];

    [Measure("load and release a bundle with two dependencies", Peer = nameof(BareLoads), Target = 1.2)]
    public void LoadAndRelease() => ResourcesLoad.UnuseAssetBundle(KZAssetBundleManager.getInstance.GetAssetBundle(Hill));

    public void BareLoads()
    {
        // All three are open together before the first is unloaded.
        for (var i = 0; i < open.Length; i++) open[i] = AssetBundle.LoadFromFile(places[i].File, places[i].Offset)!;
        foreach (var bundle in open) bundle.Unload(true);
    }
}
