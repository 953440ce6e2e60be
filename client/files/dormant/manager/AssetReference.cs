/*
 * Pairs an asset with its user count and with the bundle it comes from, which is looked up once,
 * at construction.
 */
using Engine;

namespace Veltra.Framework;

/// <summary>An asset of the <see cref="AssetManager"/>, and how many use it.</summary>
public sealed class AssetReference
{
    int _referenceCount;

    public AssetReference(string path, EngineObject asset)
    {
        Path = path;
        Asset = asset;
        // Without an entry in the asset map this is false and both names are empty. AssetManager
        // then tracks the asset through _unusedAssetsID.
        IsLoadByAssetBundle = AssetBundleLoader.Instance.TryGetAssetBundlePath(path, out string abPath, out string assetName);
        AssetBundlePath = abPath;
        AssetName = assetName;
    }

    public EngineObject Asset { get; }
    public string Path { get; }
    public bool IsLoadByAssetBundle { get; }
    public string AssetBundlePath { get; }
    public string AssetName { get; }

    public bool HasReference => _referenceCount > 0;

    public void Reference() => _referenceCount++;
    public void UnReference() => _referenceCount--;
}
