using System;
using System.Collections;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>Loads assets out of the bundles that the asset map names. Each loaded asset keeps one reference on its bundle.</summary>
public abstract class AbstractAssetFromBundleLoader(IAssetBundleManager abMgr) : IAssetLoader
{
    sealed record Request(string Path, string AssetName, Type Type);

    readonly WaitingLists<EngineObject> _path2Callbacks = new();

    protected readonly IAssetBundleManager _abMgr = abMgr;

    /// <summary>Takes a path with or without "Assets/" in front.</summary>
    public EngineObject LoadAsset(string path, Type type)
    {
        string fullPath = path.StartsWith("Assets/", StringComparison.Ordinal) ? path : $"Assets/{path}";
        var (abName, assetName) = Find(fullPath);
        var bundle = _abMgr.GetAssetBunlde(abName);
        var asset = bundle.LoadAsset(assetName, type);
        OnLoadedAsset(bundle, asset);
        return asset!;
    }

    /// <summary>Takes the path as it is in the asset map. Simultaneous requests for one path share a load.</summary>
    public virtual void LoadAssetAsync(string path, Type type, Action<EngineObject?, object?>? callback, object? param)
    {
        var (abName, assetName) = Find(path);
        if (_path2Callbacks.Add(path, callback, param))
            _abMgr.GetAssetBunldeAsync(abName, _LoadedBundleCallBack, new Request(path, assetName, type));
    }

    public abstract void UnloadAsset(EngineObject asset);

    /// <summary>Called with each loaded asset. Without one it has to release the bundle and to throw.</summary>
    protected abstract void OnLoadedAsset(AssetBundle bundle, EngineObject? asset);

    void _LoadedBundleCallBack(AssetBundle? bundle, object? param)
    {
        var request = (Request)param!;
        if (bundle != null)
        {
            VeltraCore.Instance.Run(_LoadAssetFromBundle(bundle, request));
            return;
        }
        Log.Error("AssetFromBundleLoader:AB is null:" + request.Path);
        _path2Callbacks.Answer(request.Path, null, lastFirst: true);
    }

    IEnumerator _LoadAssetFromBundle(AssetBundle bundle, Request request)
    {
        var loading = bundle.LoadAssetAsync(request.AssetName, request.Type);
        yield return loading;
        var asset = loading.Asset;
        try { OnLoadedAsset(bundle, asset); }
        catch (VeltraException e)
        {
            Log.Exception(e, request.Path);
            asset = null;
        }
        _path2Callbacks.Answer(request.Path, asset, lastFirst: true);
    }

    static (string Bundle, string Asset) Find(string path) =>
        AssetBundleUtils.TryGetAssetBundleName(path, out string abName, out string assetName, out string ext)
            ? (abName, assetName + ext)
            : throw new VeltraException("AssetFromBundleLoader:Not Found path in ab:" + path);
}
