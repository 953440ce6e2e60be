/*
 * Keeps the user counts of managed assets on two levels: plain references, and references held by
 * a scene object through its AssetReferenceComponent, which are passed on to the plain ones. What
 * a change leads to depends on where the asset came from. A bundle asset hands it on to its
 * bundle, whose counts decide about unloading. One without a bundle enters _unusedAssetsID when
 * its last user leaves, and ClearUnusedAsset can drop it from there.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Veltra.Framework;

// Each user of an asset that comes from a bundle also adds a reference to that bundle.
public sealed partial class AssetManager
{
    public static void RetainAsset(EngineObject? asset) => Required.ReferenceAsset(asset);

    public static void ReleaseAsset(EngineObject? asset) => Required.UnReferenceAsset(asset);

    /// <summary>The manager, for callers that can't do without. Throws when there is none.</summary>
    internal static AssetManager Required => Instance != null ? Instance : throw new VeltraException("There is no AssetManager.");

    public void ReferenceAsset(EngineObject? asset)
    {
        if (asset == null) return;
        if (!TryGetAssetReference(asset, out var reference))
        {
            Log.Warning($"asset not managed:{asset}");
            return;
        }
        reference!.Reference();
        if (reference.IsLoadByAssetBundle) Loader.ReferenceAssetBundle(reference.AssetBundlePath);
        else if (reference.HasReference) _unusedAssetsID.Remove(asset.InstanceId);
    }

    public void UnReferenceAsset(EngineObject? asset)
    {
        if (!TryGetAssetReference(asset, out var reference)) return;
        reference!.UnReference();
        if (reference.IsLoadByAssetBundle) Loader.UnReferenceAssetBundle(reference.AssetBundlePath);
        else if (!reference.HasReference) _unusedAssetsID.Add(asset!.InstanceId);
    }

    /// <summary>Counts the object as one user of the asset, until it is destroyed.</summary>
    public void ReferenceAssetWithGo(SceneObject? go, EngineObject? asset)
    {
        if (!go) return;
        var holder = go.Get<AssetReferenceComponent>();
        ReferenceAssetWithGo(holder ? holder : go.Add<AssetReferenceComponent>(), asset);
    }

    public void ReferenceAssetWithGo(AssetReferenceComponent? holder, EngineObject? asset)
    {
        // The manager counts only what the holder accepts, which keeps it in step with
        // UnReferenceAssetWithGo, where it releases only what the holder gives up.
        if (holder && asset && holder.AddReference(asset)) ReferenceAsset(asset);
    }

    public void ReferenceAssetsWithGo(SceneObject? go, IEnumerable<EngineObject?> assets)
    {
        foreach (var asset in assets) ReferenceAssetWithGo(go, asset);
    }

    /// <summary>
    /// LoadedAsset is null for a task that failed, and such entries are not counted. Called in the
    /// request's callback, this keeps the bundles needed: OnRequestLoaded gives back the request's
    /// own references just before.
    /// </summary>
    public void ReferenceAssetsWithGo(SceneObject? go, LoadRequest request) =>
        ReferenceAssetsWithGo(go, request.OfType<LoadTask>().Select(static task => task.LoadedAsset));

    public void UnReferenceAssetWithGo(SceneObject? go, EngineObject? asset)
    {
        if (!go || !asset) return;
        var holder = go.Get<AssetReferenceComponent>();
        if (holder && holder.RemoveRef(asset)) UnReferenceAsset(asset);
    }
}
