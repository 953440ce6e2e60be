using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using Veltra.Framework;

namespace KZ;

/// <summary>
/// Loads assets by path and counts who holds them. Each cached asset keeps exactly one reference on its bundle.
/// The type that a path is first asked for with decides what all its holders get.
/// </summary>
public sealed partial class KZAssetManager : SingletonPtr<KZAssetManager>
{
    const string Banner = "---------------------- Asset Cache ----------------------";

    readonly Dictionary<string, AssetWrap> _assetPath2WrapDict = [];
    readonly Dictionary<int, string> _assetID2PathDict = [];

    /// <summary>The records by the paths as callers write them: making the full path costs ten times the look-up.</summary>
    readonly Dictionary<string, AssetWrap> _spelling2WrapDict = [];

    /// <summary>Rises with each <see cref="Clear"/>: a load that began under another number has nothing left to do.</summary>
    int _generation;

    static KZAssetBundleManager Bundles => KZAssetBundleManager.getInstance;

    internal IReadOnlyDictionary<string, AssetWrap> Records => _assetPath2WrapDict;

    public void Init() => Bundles.Init();

    /// <summary>Takes a hold on the asset, also when its bundle has nothing of that type. Without a bundle nothing is held.</summary>
    public EngineObject? GetAsset(string? path, Type type) => Hold(Load(path, type));

    /// <summary>The same for a caller that first turns its own spelling into the path, which it is spared while the asset is cached.</summary>
    internal EngineObject? GetAsset(string spelling, Func<string, string> toPath, Type type)
    {
        if (!_spelling2WrapDict.TryGetValue(spelling, out var wrap) && (wrap = Load(toPath(spelling), type)) is not null)
        {
            _spelling2WrapDict[spelling] = wrap;
            wrap.spellings.Add(spelling);
        }
        return Hold(wrap);
    }

    /// <summary>Gives one hold back: inside the call or, while the path is loading asynchronously, when its callers have been served.</summary>
    public bool UnuseAsset(string? path)
    {
        var fullPath = _GetAssetFullPathWithoutExtension(path ?? "");
        if (_asyncLoadDict.TryGetValue(fullPath, out var load)) load.releases.Add(path);
        else Release(fullPath, path);
        return true;
    }

    public void UnloadUnusedAssets(Action? callback) => VeltraCore.RunUnlessClosing(UnloadUnused(callback));

    /// <summary>Unloads every asset and bundle, whoever holds it. Those who wait for one are not answered.</summary>
    public void Clear()
    {
        Bundles.Clear();
        _generation++;
        _assetPath2WrapDict.Clear();
        _assetID2PathDict.Clear();
        _spelling2WrapDict.Clear();
        _asyncLoadDict.Clear();
    }

    public void Print()
    {
        Log.Line(Banner);
        foreach (var wrap in _assetPath2WrapDict.Values) Log.Line($"[{wrap}]");
        Log.Line(Banner);
        Bundles.Print();
    }

    static string _GetAssetFullPathWithoutExtension(string path)
    {
        var root = path.StartsWith("Assets/", StringComparison.Ordinal) ? "" : path.StartsWith("ProjectRes/", StringComparison.Ordinal) ? "Assets/" : "Assets/ProjectRes/";
        return (root + path).Replace('\\', '/');
    }

    /// <summary>What the asset map says about a path; none, with a line in the name of the operation, when it says nothing.</summary>
    static (string FullPath, string Bundle, string Extension)? Find(string? path, string operation)
    {
        if (string.IsNullOrEmpty(path))
        {
            Log.Error($"KZAssetManager.{operation}(): asset path is null or empty");
            return null;
        }
        var fullPath = _GetAssetFullPathWithoutExtension(path);
        if (KZAssetBundleUtils.TryGetAssetBundleName(fullPath, out var abName, out var extension)) return (fullPath, abName, extension);
        Log.Error($"KZAssetManager.{operation}(): asset {path} not found in assetbundle");
        return null;
    }

    AssetWrap? Load(string? path, Type type)
    {
        ArgumentNullException.ThrowIfNull(type);
        if (Find(path, nameof(GetAsset)) is not var (fullPath, abName, extension)) return null;
        if (_assetPath2WrapDict.TryGetValue(fullPath, out var wrap)) return wrap;
        var bundle = Bundles.GetAssetBundle(abName);
        if (bundle != null) return Cache(fullPath, bundle.LoadAsset(fullPath + extension, type), bundle);
        Log.Error($"KZAssetManager.GetAsset(): bundle {abName} of asset {path} can't be loaded");
        return null;
    }

    static EngineObject? Hold(AssetWrap? wrap)
    {
        if (wrap is null) return null;
        wrap.Reference();
        return wrap.asset;
    }

    /// <summary>The record takes over the reference on the bundle. When another load was faster, its record stays and the reference goes back.</summary>
    AssetWrap Cache(string fullPath, EngineObject? asset, AssetBundle bundle)
    {
        if (_assetPath2WrapDict.TryGetValue(fullPath, out var wrap))
        {
            Bundles.UnuseAssetBundle(bundle, true);
            return wrap;
        }
        _assetPath2WrapDict[fullPath] = wrap = new(fullPath, asset, bundle);
        if (_assetID2PathDict.TryGetValue(wrap.assetInstanceID, out var other))
        {
            Log.Warning($"{wrap.assetInstanceID} {fullPath}is exist");
            if (Application.IsDebugBuild) Log.Line($"id conflict {other}&{fullPath}");
        }
        _assetID2PathDict[wrap.assetInstanceID] = fullPath;
        return wrap;
    }

    void Release(string fullPath, string? path)
    {
        if (!_assetPath2WrapDict.TryGetValue(fullPath, out var wrap))
        {
            Log.Error($"KZAssetManager.UnuseAsset(): asset path == {path} not found in cache");
            return;
        }
        if (!wrap.UnReference()) return;
        _assetPath2WrapDict.Remove(fullPath);
        _assetID2PathDict.Remove(wrap.assetInstanceID);
        foreach (var spelling in wrap.spellings) _spelling2WrapDict.Remove(spelling);
        Bundles.UnuseAssetBundle(wrap.bundle, true);
    }

    static IEnumerator UnloadUnused(Action? callback)
    {
        yield return null;
        yield return Resources.UnloadUnused();
        GC.Collect();
        callback?.Invoke();
    }
}
