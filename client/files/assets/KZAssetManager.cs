using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using Veltra.Framework;

namespace KZ;

/// <summary>
/// Loads and caches assets by path, with reference counts. Each cached asset keeps exactly one reference on its bundle. The type of the
/// first request for a path decides what later requests get.
/// </summary>
public sealed partial class KZAssetManager : SingletonPtr<KZAssetManager>
{
    const string Banner = "---------------------- Asset Cache ----------------------";

    readonly Dictionary<string, AssetWrap> _assetPath2WrapDict = [];
    readonly Dictionary<int, string> _assetID2PathDict = [];

    /// <summary>A cache of the records by the path as callers spell it: building the full path costs ten times the look-up.</summary>
    readonly Dictionary<string, AssetWrap> _spelling2WrapDict = [];

    /// <summary>
    /// Incremented by <see cref="Clear"/>, which cancels the loads that began in an earlier generation, and ends the references taken in it.
    /// </summary>
    internal int Generation { get; private set; }

    /// <summary>Raised at the end of <see cref="Clear"/>.</summary>
    internal event Action? Cleared;

    static KZAssetBundleManager Bundles => KZAssetBundleManager.getInstance;

    internal IReadOnlyDictionary<string, AssetWrap> Records => _assetPath2WrapDict;

    public void Init() => Bundles.Init();

    /// <summary>
    /// Takes a reference on the path, even when its bundle has no asset of that type; takes none when the bundle can't be loaded.
    /// </summary>
    public EngineObject? GetAsset(string? path, Type type) => Hold(Load(path, type));

    /// <summary>The same for a path that needs converting first. <paramref name="toPath"/> is skipped while the asset is cached.</summary>
    internal EngineObject? GetAsset(string spelling, Func<string, string> toPath, Type type)
    {
        if (_spelling2WrapDict.TryGetValue(spelling, out var wrap)) return Hold(wrap);
        wrap = Load(toPath(spelling), type);
        if (wrap is null) return null;
        _spelling2WrapDict[spelling] = wrap;
        wrap.spellings.Add(spelling);
        return Hold(wrap);
    }

    /// <summary>
    /// Releases one reference. While the path is loading asynchronously, the release is deferred until its callbacks have run.
    /// </summary>
    public bool UnuseAsset(string? path)
    {
        var fullPath = _GetAssetFullPathWithoutExtension(path ?? "");
        if (_asyncLoadDict.TryGetValue(fullPath, out var load)) load.releases.Add(path);
        else Release(fullPath, path);
        return true;
    }

    public void UnloadUnusedAssets(Action? callback) => VeltraCore.RunUnlessClosing(UnloadUnused(callback));

    /// <summary>Unloads every asset and bundle, whatever its reference count. Pending callbacks are dropped.</summary>
    public void Clear()
    {
        Bundles.Clear();
        Generation++;
        _assetPath2WrapDict.Clear();
        _assetID2PathDict.Clear();
        _spelling2WrapDict.Clear();
        _asyncLoadDict.Clear();
        Cleared?.Invoke();
    }

    public void Print()
    {
        Log.Line(Banner);
        foreach (var wrap in _assetPath2WrapDict.Values) Log.Line($"[{wrap}]");
        Log.Line(Banner);
        Bundles.Print();
    }

    /// <summary>The path from "Assets/" on. A path without a root is relative to "Assets/ProjectRes/".</summary>
    internal static string WithRoot(string path)
    {
        if (path.StartsWith("Assets/", StringComparison.Ordinal)) return path;
        return (path.StartsWith("ProjectRes/", StringComparison.Ordinal) ? "Assets/" : "Assets/ProjectRes/") + path;
    }

    internal static string _GetAssetFullPathWithoutExtension(string path) => WithRoot(path).Replace('\\', '/');

    /// <summary>Looks a path up in the asset map. For an unknown one it logs an error that names the operation, and returns null.</summary>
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

    /// <summary>
    /// Caches the asset; its record takes over the caller's reference on the bundle. If another load has cached the path first, that
    /// record stays and the reference is released.
    /// </summary>
    AssetWrap Cache(string fullPath, EngineObject? asset, AssetBundle bundle)
    {
        if (_assetPath2WrapDict.TryGetValue(fullPath, out var wrap))
        {
            Bundles.UnuseAssetBundle(bundle, true);
            return wrap;
        }
        wrap = new(fullPath, asset, bundle);
        _assetPath2WrapDict[fullPath] = wrap;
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
