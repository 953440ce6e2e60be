using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.IO;
using Engine;
using GN;
using GNBehaviorTree;
using Veltra.Framework;

namespace KZ;

public static partial class KZAssetBundleUtils
{
    static readonly MySerializer sharedBtSerializer = new();

    /// <summary>The bundle that holds an asset, and the extension that it has there, with its dot.</summary>
    public static bool TryGetAssetBundleName(string? assetPath,
        [NotNullWhen(true)] out string? abName, [NotNullWhen(true)] out string? extension)
    {
        abName = null;
        extension = null;
        if (string.IsNullOrEmpty(assetPath)) return false;
        var entry = s_state.Assets.GetValueOrDefault(assetPath.Replace('\\', '/'));
        if (string.IsNullOrEmpty(entry.Bundle) || entry.Extension is null) return false;
        (abName, extension) = entry;
        return true;
    }

    /// <summary>
    /// Reads the downloaded map, and falls back to the packaged one if that fails: without assets the player couldn't reach the repair.
    /// </summary>
    internal static void _LoadAssetMapPB(string? copy)
    {
        if (copy is not null)
        {
            if (TryAddAssetMap(() => File.OpenRead(copy))) return;
            Log.Error($"_LoadAssetMapPB from error{copy}");
        }
        TryAddAssetMap(static () => VFileSystem.OpenFile(GetPlatBundlePath(ASSET_MAP_FILE), FileMode.Open, FileAccess.Read));
    }

    static bool TryAddAssetMap(Func<Stream?> open)
    {
        try
        {
            using var stream = open() ?? throw new FileNotFoundException("the app package has none");
            AddAssets(sharedBtSerializer.Deserialize<PBABMap>(stream).abnodes);
            return true;
        }
        catch (Exception e)
        {
            Log.Error($"{ASSET_MAP_FILE}: {e}");
            return false;
        }
    }

    static void AddAssets(List<PBABNode> nodes)
    {
        // The decoder allocates two strings for each entry, and few of them differ, so they are interned.
        var texts = new HashSet<string?>();
        s_state.Assets.EnsureCapacity(nodes.Count);
        foreach (var node in nodes)
            if (node.path is not null) s_state.Assets.TryAdd(node.path, (Shared(node.abName), Shared(node.ext)));

        string? Shared(string? text)
        {
            if (texts.TryGetValue(text, out var first)) return first;
            texts.Add(text);
            return text;
        }
    }
}
