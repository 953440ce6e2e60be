using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using Veltra.Framework;

namespace KZ;

public sealed partial class KZAssetManager
{
    /// <summary>The load of one path, with the extension and the type of its first caller.</summary>
    sealed record AsyncLoad(string fullPath, string extension, Type type)
    {
        public readonly List<AsyncCallback<EngineObject>> callers = [];

        /// <summary>The paths of those who have let go meanwhile, as they gave them.</summary>
        public readonly List<string?> releases = [];
    }

    readonly Dictionary<string, AsyncLoad> _asyncLoadDict = [];

    /// <summary>
    /// Calls back once, inside the call when the asset is cached, and the caller holds the asset then as with <see cref="GetAsset(string, Type)"/>.
    /// For a path that the asset map doesn't know it never calls back.
    /// </summary>
    public void GetAssetAsync(string? path, Type type, Action<EngineObject?, object?>? callback, object? parameter)
    {
        ArgumentNullException.ThrowIfNull(type);
        if (Find(path, nameof(GetAssetAsync)) is not var (fullPath, abName, extension)) return;
        var caller = new AsyncCallback<EngineObject>(callback, parameter);
        if (_asyncLoadDict.TryGetValue(fullPath, out var load)) load.callers.Add(caller);
        else if (_assetPath2WrapDict.TryGetValue(fullPath, out var wrap)) caller.Call(Hold(wrap));
        else
        {
            _asyncLoadDict[fullPath] = load = new(fullPath, extension, type) { callers = { caller } };
            Bundles.GetAssetBundleAsync(abName, (bundle, _) => _LoadAssetBundleCallback(bundle, load), null);
        }
    }

    void _LoadAssetBundleCallback(AssetBundle? bundle, AsyncLoad load)
    {
        if (bundle != null) VeltraCore.RunUnlessClosing(_LoadAssetFromBundle(bundle, load));
        else
        {
            Log.Error($"KZAssetManager._LoadAssetBundleCallback(): assetbundle from path {load.fullPath} is null");
            Serve(load, _assetPath2WrapDict.GetValueOrDefault(load.fullPath));
        }
    }

    IEnumerator _LoadAssetFromBundle(AssetBundle bundle, AsyncLoad load)
    {
        var generation = _generation;
        EngineObject? asset = null;
        if (!_assetPath2WrapDict.ContainsKey(load.fullPath))
        {
            var request = bundle.LoadAssetAsync(load.fullPath + load.extension, load.type);
            yield return request;
            asset = request.Asset;
            if (asset == null && generation == _generation)
            {
                Log.Error("KZAssetManager._LoadAssetFromBundle(): load request return null asset");
                yield return null;
            }
        }
        if (generation == _generation) Serve(load, Cache(load.fullPath, asset, bundle));
    }

    /// <summary>All get their holds before the first is called: one who lets go at once must not take the asset from the next.</summary>
    void Serve(AsyncLoad load, AssetWrap? wrap)
    {
        var generation = _generation;
        _asyncLoadDict.Remove(load.fullPath);
        EngineObject? asset = null;
        foreach (var _ in load.callers) asset = Hold(wrap);
        for (var i = 0; i < load.callers.Count && generation == _generation; i++) load.callers[i].Call(asset);
        for (var i = 0; i < load.releases.Count && generation == _generation; i++) Release(load.fullPath, load.releases[i]);
    }
}
