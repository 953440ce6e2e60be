using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json;
using Engine;
using GNBehaviorTree;
using KZ;
using OrbFS;
using ProtoBuf;

namespace Packer;

public sealed partial class Pack
{
    const string Visible = "assets/";
    const string BundleFolder = Visible + KZAssetBundleUtils.PLATFORM_FOLDER;
    const string StoreFolder = Visible + OrbFSConst.ORBFS_PACKAGE_TAG + "/";

    /// <summary>Lays all files out as the game's readers look for them.</summary>
    PackageFiles Lay()
    {
        var writers = FillBundles();
        writers.Remove(SourceFile.PlayerBundle, out var player);
        var bundles = new SortedDictionary<string, byte[]>(StringComparer.Ordinal);
        foreach (var (name, writer) in writers) bundles.Add(name, writer.Write());
        bundles.Add(KZAssetBundleUtils.MANIFEST_BUNDLE, PackManifest(writers.Values, bundles));
        foreach (var (name, bytes) in bundles) _blocks.Add(name, bytes, KZAssetBundleUtils.AB_SHUFFLE_BYTE);
        foreach (var (name, bytes) in _scripts) _scriptStore.Add(name, bytes, 0);

        List<(string Name, byte[] Bytes)> loose =
        [
            (BundleFolder + KZAssetBundleUtils.ASSET_MAP_FILE, Serialize(MapAssets())),
            (StoreFolder + OrbFSConst.ORBFS_DEVICE_DB_NAME, _scriptStore.Index()),
            .. _scriptStore.DataFiles().Select(file => (StoreFolder + file.Name, file.Bytes)),
            .. _rawFiles.Select(file => (Visible + file.Key, file.Value)),
        ];
        var files = new PackageFiles();
        // Both indexes come first: the game takes the first entry whose name contains theirs.
        files.Add(BundleFolder + KZAssetBundleUtils.DB_NAME, _blocks.Index());
        files.Add(BundleFolder + KZAssetBundleUtils.NORMAL_BLOCK_INDEX_FILE, PackHashes(loose));
        files.Add(SourceFile.PlayerBundle, player!.Write(), KZAssetBundleUtils.AB_SHUFFLE_BYTE);
        foreach (var (name, bytes) in loose) files.Add(name, bytes);
        foreach (var (name, bytes) in _blocks.DataFiles()) files.Add(BundleFolder + name, bytes);
        // Plain copies too, for code that needs a bundle before the blocks are open.
        foreach (var (name, bytes) in bundles) files.Add(BundleFolder + name, bytes, KZAssetBundleUtils.AB_SHUFFLE_BYTE);
        return files;
    }

    /// <summary>
    /// The bundle that lists each bundle's dependencies and hash. The player bundle is left out, since it is always open.
    /// </summary>
    static byte[] PackManifest(IEnumerable<BundleWriter> bundles, IReadOnlyDictionary<string, byte[]> files)
    {
        var needed = bundles.ToDictionary(
            bundle => bundle.Name,
            bundle => bundle.Dependencies.Where(name => name != SourceFile.PlayerBundle).ToArray());
        var manifest = new BundleWriter(KZAssetBundleUtils.MANIFEST_BUNDLE);
        manifest.Add(BundleManifest.AssetName, typeof(BundleManifest), BundleManifest.Pack(needed, files));
        return manifest.Write();
    }

    /// <summary>One entry for each asset in each of its bundles; the bundle that the game uses comes first.</summary>
    PBABMap MapAssets()
    {
        var map = new PBABMap();
        foreach (var asset in _byPath.Select(assets => assets.First()).OrderBy(asset => asset.Path, StringComparer.Ordinal))
            foreach (string bundle in asset.Source.Bundles.Where(bundle => bundle != SourceFile.PlayerBundle))
            {
                string ending = Path.GetExtension(asset.Path);
                map.abnodes.Add(new PBABNode { path = asset.Path[..^ending.Length], ext = ending, abName = bundle });
            }
        return map;
    }

    static byte[] Serialize(PBABMap map)
    {
        var stream = new MemoryStream();
        Serializer.Serialize(stream, map);
        return stream.ToArray();
    }

    static byte[] PackHashes(IEnumerable<(string Name, byte[] Bytes)> files) => JsonSerializer.SerializeToUtf8Bytes(
        files.ToDictionary(file => Path.GetFileName(file.Name), file => OrbFSHash.GenerateEntryHash(file.Bytes, 0)));
}
