using System.Collections.Generic;
using Engine;
using KZ;

namespace Veltra.Framework.Asset;

/// <summary>Which bundle holds an asset, and which bundles need which others.</summary>
public static class AssetBundleUtils
{
    static AssetMapXml? _assetMap;
    static BundleManifest? _manifest;
    static bool _init;

    static AssetBundleUtils() => Game.Ended += static () =>
    {
        _assetMap = null;
        _manifest = null;
        _init = false;
    };

    /// <summary>Reads the asset map and the manifest, once in a run. Throws when there is no manifest.</summary>
    public static void Init()
    {
        if (_init) return;
        _assetMap = AssetMapXml.Read(KZAssetBundleUtils.PLATFORM_FOLDER + AssetMapXml.FileName);
        _manifest = ManifestBundle.Load(GetAssetBundlePath(ManifestBundle.Name));
        _init = true;
    }

    /// <summary>The asset's name in the bundle is its path. Without an entry in the map all three are empty.</summary>
    public static bool TryGetAssetBundleName(string? path, out string abName, out string assetName, out string ext)
    {
        path = path?.Replace('\\', '/');
        if (!ExistResPath(path))
        {
            abName = assetName = ext = "";
            return false;
        }
        abName = _assetMap!.Bundles[path!][0];
        assetName = path!;
        ext = _assetMap.Extensions[path!];
        return true;
    }

    public static bool ExistResPath(string? path) =>
        !string.IsNullOrEmpty(path) && _assetMap?.Bundles.ContainsKey(path.Replace('\\', '/')) == true;

    public static IReadOnlyList<string> GetDirectDependencies(string abName) =>
        _manifest != null ? _manifest.DirectDependencies(abName) : [];

    /// <summary>The path by which the engine's bundle loader reads the bundle.</summary>
    public static string GetAssetBundlePath(string abName) => VFileSystem.GetABReadRealPath(KZAssetBundleUtils.PLATFORM_FOLDER + abName);
}
