using System;
using System.Collections.Generic;
using System.IO;
using System.Text.Json;
using Engine;
using OrbFS;

namespace KZ;

public static partial class KZAssetBundleUtils
{
    /// <summary>Packaged bundles are read from the packed blocks, not from their plain copies.</summary>
    public static bool isOpenOneBlocking = true;

    /// <summary>What the hot update has downloaded takes the place of what is packaged.</summary>
    public static bool openHotUpdateAB = true;

    static bool _init, _isInitBlock;
    static BundleManifest? _manifest;

    // The hot update's thread reads these two: each is complete when it is set, and never changed afterwards.
    static OrbFSCustomReader? s_ABInteralReader;
    static Dictionary<string, uint>? s_FileToHash;

    static KZAssetBundleUtils() => Game.Ended += static () =>
    {
        Clear();
        isOpenOneBlocking = openHotUpdateAB = true;
        _isInitBlock = false;
        _manifest = null;
        s_FileToHash = null;
    };

    /// <summary>Reads the asset map, the index of the blocks and the manifest, once until <see cref="Clear"/>. Throws when there is no manifest bundle.</summary>
    public static void Init()
    {
        if (_init) return;
        _LoadAssetMapPB(HotUpdatedCopy(ASSET_MAP_FILE));
        InitBlock(true);
        _LoadManifest();
        _init = true;
    }

    /// <summary>Makes the next <see cref="Init"/> read everything anew.</summary>
    public static void Clear()
    {
        _assets.Clear();
        s_ABInteralReader?.ClearReader();
        s_ABInteralReader = null;
        _init = false;
    }

    /// <summary>Opens the index of the packed blocks. After the first call a missing reader is only made with <paramref name="checkPreNull"/>.</summary>
    public static bool InitBlock(bool checkPreNull)
    {
        if (_isInitBlock && !checkPreNull) return true;
        _isInitBlock = true;
        if (!isOpenOneBlocking || s_ABInteralReader is not null) return true;
        try
        {
            var reader = new OrbFSCustomReader(OrbFSUtils.GetApplicationStreamPath(), GetPlatBundlePath(DB_NAME));
            reader.InitReader(BLOCK_NODE_FORMAT);
            s_ABInteralReader = reader;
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
            s_FileToHash = hashes;
            Logger.LogLine($"Init normal block from:{place}  count:{hashes.Count}");
        }
        else Log.Error($"Read normal block error:{place}");
    }

    /// <summary>The hash of a bundle in the blocks; 0 when it is unknown. Any thread may ask.</summary>
    public static uint GetABHashFromInternal(string fileName) => s_ABInteralReader?.GetFileHash(fileName, out _) ?? 0;

    /// <summary>The hash of a packaged file outside the blocks; 0 when it is unknown. Any thread may ask.</summary>
    public static uint GetHashFromNormalBlock(string filePath) => s_FileToHash?.GetValueOrDefault(filePath) ?? 0;

    public static string[] GetAllDependencies(string abName) => _manifest != null ? _manifest.AllDependencies(abName) : [];

    public static string[] GetDirectDependencies(string abName) => _manifest != null ? _manifest.DirectDependencies(abName) : [];

    static void _LoadManifest()
    {
        var bundle = LoadABFromFile(GetAssetBundlePath(MANIFEST_BUNDLE), false);
        if (bundle == null) throw new FileNotFoundException("KZAssetBundleUtils._LoadManifest(): manifest bundle not found");
        _manifest = bundle.LoadAsset<BundleManifest>(BundleManifest.AssetName);
        bundle.Unload(false);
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
}
