using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using Veltra.Framework;

namespace KZ;

public sealed partial class KZAssetManager
{
    /// <summary>The pending load of one path. It uses the extension and the type of its first caller.</summary>
    sealed record AsyncLoad(string fullPath, string extension, Type type)
    {
        public readonly List<AsyncCallback<EngineObject>> callers = [];

        /// <summary>The paths passed to <see cref="UnuseAsset"/> during the load. They are released after the callbacks.</summary>
        public readonly List<string?> releases = [];
    }

    readonly Dictionary<string, AsyncLoad> _asyncLoadDict = [];

    /// <summary>
    /// The callback runs once, synchronously when the asset is cached; the caller then has a reference, as after
    /// <see cref="GetAsset(string, Type)"/>. It never runs for a path that isn't in the asset map.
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
            load = new(fullPath, extension, type) { callers = { caller } };
            _asyncLoadDict[fullPath] = load;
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
        var generation = Generation;
        EngineObject? asset = null;
        if (!_assetPath2WrapDict.ContainsKey(load.fullPath))
        {
            var request = bundle.LoadAssetAsync(load.fullPath + load.extension, load.type);
            yield return request;
            asset = request.Asset;
            if (asset == null && generation == Generation)
            {
                Log.Error("KZAssetManager._LoadAssetFromBundle(): load request return null asset");
                yield return null;
            }
        }
        if (generation == Generation) Serve(load, Cache(load.fullPath, asset, bundle));
    }

    /// <summary>
    /// Takes every caller's reference before the first callback, so that a caller who releases at once doesn't unload the asset for the
    /// next.
    /// </summary>
    void Serve(AsyncLoad load, AssetWrap? wrap)
    {
        var generation = Generation;
        _asyncLoadDict.Remove(load.fullPath);
        EngineObject? asset = null;
        foreach (var _ in load.callers) asset = Hold(wrap);
        for (var i = 0; i < load.callers.Count && generation == Generation; i++) load.callers[i].Call(asset);
        for (var i = 0; i < load.releases.Count && generation == Generation; i++) Release(load.fullPath, load.releases[i]);
    }
}
