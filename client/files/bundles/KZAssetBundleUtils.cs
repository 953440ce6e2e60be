using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json;
using Engine;
using OrbFS;

namespace KZ;

public static partial class KZAssetBundleUtils
{
    static State s_state = new();

    static KZAssetBundleUtils() => Game.Ended += static () =>
    {
        Clear();
        s_state = new();
    };

    /// <summary>Packaged bundles are read from the packed blocks, not from their plain copies.</summary>
    public static bool isOpenOneBlocking { get => s_state.ReadsBlocks; set => s_state.ReadsBlocks = value; }

    /// <summary>Files downloaded by the hot update replace the packaged ones.</summary>
    public static bool openHotUpdateAB { get => s_state.ReadsDownloads; set => s_state.ReadsDownloads = value; }

    /// <summary>
    /// Reads the asset map, the index of the blocks and the manifest, once until <see cref="Clear"/>. Throws when no manifest can be read.
    /// </summary>
    public static void Init()
    {
        if (s_state._init) return;
        _LoadAssetMapPB(HotUpdatedCopy(ASSET_MAP_FILE));
        InitBlock(true);
        _LoadManifest();
        s_state._init = true;
    }

    /// <summary>Makes the next <see cref="Init"/> read everything again.</summary>
    public static void Clear()
    {
        s_state.Assets.Clear();
        s_state.s_ABInteralReader?.ClearReader();
        s_state.s_ABInteralReader = null;
        s_state._init = false;
    }

    /// <summary>
    /// Opens the index of the packed blocks. Later calls retry a missing reader only with <paramref name="checkPreNull"/>.
    /// </summary>
    public static bool InitBlock(bool checkPreNull)
    {
        if (s_state._isInitBlock && !checkPreNull) return true;
        s_state._isInitBlock = true;
        if (!isOpenOneBlocking || s_state.s_ABInteralReader is not null) return true;
        try
        {
            var reader = new OrbFSCustomReader(OrbFSUtils.GetApplicationStreamPath(), GetPlatBundlePath(DB_NAME));
            reader.InitReader(BLOCK_NODE_FORMAT);
            s_state.s_ABInteralReader = reader;
            return true;
        }
        catch (Exception e)
        {
            Log.Error($"{DB_NAME}: {e}");
            return false;
        }
    }

    /// <summary>Reads the hashes of the packaged files that lie in no block.</summary>
    public static void InitNormalBlock()
    {
        var file = GetPlatBundlePath(NORMAL_BLOCK_INDEX_FILE);
        var place = $"{OrbFSUtils.GetApplicationStreamPath()}/{file}";
        if (ParseHashes(OrbFSUtils.GetBytesFromZip(file)) is { } hashes)
        {
            s_state.s_FileToHash = hashes;
            Logger.LogLine($"Init normal block from:{place}  count:{hashes.Count}");
        }
        else Log.Error($"Read normal block error:{place}");
    }

    /// <summary>The hash of a bundle in the blocks; 0 when it is unknown. Thread-safe.</summary>
    public static uint GetABHashFromInternal(string fileName) => s_state.s_ABInteralReader?.GetFileHash(fileName, out _) ?? 0;

    /// <summary>The hash of a packaged file outside the blocks; 0 when it is unknown. Thread-safe.</summary>
    public static uint GetHashFromNormalBlock(string filePath) => s_state.s_FileToHash?.GetValueOrDefault(filePath) ?? 0;

    public static string[] GetAllDependencies(string abName) =>
        s_state._manifest != null ? s_state._manifest.AllDependencies(abName) : [];

    public static string[] GetDirectDependencies(string abName) =>
        s_state._manifest != null ? s_state._manifest.DirectDependencies(abName) : [];

    /// <summary>
    /// Reads the downloaded manifest. The packaged one doesn't know what newer bundles depend on, so it is read only if that fails.
    /// </summary>
    static void _LoadManifest()
    {
        var path = GetAssetBundlePath(MANIFEST_BUNDLE);
        s_state._manifest = Places(path, HotUpdatedCopy(path), false).Select(ReadManifest).FirstOrDefault(static manifest => manifest != null);
        if (s_state._manifest == null) throw new FileNotFoundException("KZAssetBundleUtils._LoadManifest(): manifest bundle not found");
    }

    static BundleManifest? ReadManifest((string File, long Offset) place)
    {
        var bundle = AssetBundle.LoadFromFile(place.File, place.Offset);
        if (bundle == null) return null;
        var manifest = bundle.LoadAsset<BundleManifest>(BundleManifest.AssetName);
        bundle.Unload(false);
        return manifest;
    }

    static Dictionary<string, uint>? ParseHashes(byte[]? json)
    {
        if (json is null or []) return null;
        try { return JsonSerializer.Deserialize<Dictionary<string, uint>>(new MemoryStream(json)); }
        catch (JsonException e)
        {
            Log.Error($"{NORMAL_BLOCK_INDEX_FILE}: {e.Message}");
            return null;
        }
    }

    sealed class State
    {
        public bool ReadsBlocks = true, ReadsDownloads = true;
        public bool _init, _isInitBlock;
        public BundleManifest? _manifest;

        /// <summary>The asset map, by full path without extension. For an asset in several bundles it names the first.</summary>
        public readonly Dictionary<string, (string? Bundle, string? Extension)> Assets = [];

        // The hot update's thread reads these two: each is complete when it is set, and never changed afterwards.
        public OrbFSCustomReader? s_ABInteralReader;
        public Dictionary<string, uint>? s_FileToHash;
    }
}
