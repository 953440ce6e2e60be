/*
 * Hands out assets by path and keeps each loaded until its last user gives it back. GetAsset and
 * GetAssetAsync look for a held asset first and otherwise ask the asset loader, whose result Hold
 * enters in two tables: by path for requests, by instance id for UnuseAsset. Both tables share one
 * record per asset.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>Counts the users of each asset. An asset that is known under several paths has one count.</summary>
public sealed class ReferenceAssetManager(IAssetLoader assetLoader) : IAssetManager
{
    public sealed class AssetReference(EngineObject asset)
    {
        int _referenceCount;

        public EngineObject Asset { get; } = asset;

        public bool HasReference => _referenceCount > 0;
        public bool CanUnload => !HasReference;

        public void Reference() => _referenceCount++;
        public void UnReference() => _referenceCount--;
    }

    readonly Dictionary<string, AssetReference> _path2AssetReference = [];
    readonly Dictionary<int, AssetReference> _id2Reference = [];
    readonly WaitingLists<EngineObject> _path2Callback = new();

    public EngineObject GetAsset(string path, Type type)
    {
        Require(path);
        if (!_path2AssetReference.TryGetValue(path, out var reference)) reference = Hold(path, assetLoader.LoadAsset(path, type));
        reference.Reference();
        return reference.Asset;
    }

    /// <summary>Calls back in a later frame, or at the end of this one when the asset is held already.</summary>
    public void GetAssetAsync(string path, Type type, Action<EngineObject?, object?>? callback, object? param)
    {
        Require(path);
        if (_path2AssetReference.TryGetValue(path, out var reference))
        {
            // Counted before the wait, so that a release by another user in the meantime can't
            // unload the asset.
            reference.Reference();
            if (callback != null) VeltraCore.Instance.Run(AnswerLater(reference.Asset, callback, param));
            return;
        }
        if (!_path2Callback.Add(path, callback, param)) return;
        try { assetLoader.LoadAssetAsync(path, type, _LoadAssetCallback, path); }
        catch
        {
            // The exception means that no callback is to be expected. A list left behind would
            // make later requests for the path wait for a load that isn't running.
            _path2Callback.Drop(path);
            throw;
        }
    }

    public void UnuseAsset(EngineObject asset)
    {
        if (asset == null) throw new VeltraException("ReferenceAssetManager:unuse asset is null");
        if (!_id2Reference.TryGetValue(asset.InstanceId, out var reference))
            throw new VeltraException("asset is not manage with ReferenceAssetManager");
        reference.UnReference();
        // With two users, the first call leaves a count of 1 and returns here; the second reaches
        // 0 and goes on to unload.
        if (!reference.CanUnload) return;
        _id2Reference.Remove(asset.InstanceId);
        // Every path of the asset has to go, or a later request would get the record of an
        // unloaded asset. The array is a snapshot, so entries can be removed while looping.
        foreach (var (path, _) in _path2AssetReference.Where(entry => entry.Value == reference).ToArray()) _path2AssetReference.Remove(path);
        assetLoader.UnloadAsset(asset);
    }

    void _LoadAssetCallback(EngineObject? asset, object? param)
    {
        string path = (string)param!;
        if (asset == null) Log.Error($"ReferenceAssetManager: load asset \"{path}\"");
        else
        {
            // All callers are counted before the first callback, which may release the asset at once.
            var reference = Hold(path, asset);
            for (int waiting = _path2Callback.Count(path); waiting > 0; waiting--) reference.Reference();
        }
        // After a failure the callers get null and nothing was counted, so they have nothing to
        // give back.
        _path2Callback.Answer(path, asset);
    }

    AssetReference Hold(string path, EngineObject asset)
    {
        // Two paths that yield the same instance meet here in one record, so the asset is unloaded
        // only when the users of both have given it back.
        if (!_id2Reference.TryGetValue(asset.InstanceId, out var reference))
            _id2Reference[asset.InstanceId] = reference = new AssetReference(asset);
        return _path2AssetReference[path] = reference;
    }

    static IEnumerator AnswerLater(EngineObject asset, Action<EngineObject?, object?> callback, object? param)
    {
        yield return Wait.FrameEnd;
        callback(asset, param);
    }

    static void Require(string path)
    {
        if (string.IsNullOrEmpty(path)) throw new VeltraException($"ReferenceAssetManager:path \"{path}\" is null or empty");
    }
}
