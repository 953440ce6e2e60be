using System.Collections.Generic;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>Remembers the bundle of each asset, and releases it with the asset.</summary>
public sealed class DefaultAssetFromBundleLoader(IAssetBundleManager abMgr) : AbstractAssetFromBundleLoader(abMgr)
{
    readonly Dictionary<int, AssetBundle> _assetIdfromBundle = [];

    public override void UnloadAsset(EngineObject asset)
    {
        if (asset == null) throw new VeltraException("DefaultAssetFromBundleLoader: unload null");
        if (!_assetIdfromBundle.Remove(asset.InstanceId, out var bundle))
            throw new VeltraException("DefaultAssetFromBundleLoader: this asset is not load form this loader");
        _abMgr.UnuseAssetBundle(bundle, true);
    }

    protected override void OnLoadedAsset(AssetBundle bundle, EngineObject? asset)
    {
        if (asset == null)
        {
            _abMgr.UnuseAssetBundle(bundle, true);
            throw new VeltraException("DefaultAssetFromBundleLoader:Load Asset is null");
        }
        // Loaded once more, perhaps under another path: one reference on the bundle is enough.
        if (!_assetIdfromBundle.TryAdd(asset.InstanceId, bundle)) _abMgr.UnuseAssetBundle(bundle, true);
    }
}
