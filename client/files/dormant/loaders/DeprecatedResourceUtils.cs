using System;
using System.Collections;
using Engine;
using Engine.Scenes;

namespace Veltra.Framework;

/// <summary>
/// Lets scripts load through the <see cref="AssetManager"/>. Without a manager only <see cref="LoadLevel"/> works: the others throw.
/// </summary>
public sealed class DeprecatedResourceUtils
{
    static DeprecatedResourceUtils? _instance;

    /// <summary>The bundle of the current scene; null when it has none.</summary>
    static string? _currSceneAssetBundlePath;

    static DeprecatedResourceUtils() => Game.Ended += static () =>
    {
        _instance = null;
        _currSceneAssetBundlePath = null;
    };

    DeprecatedResourceUtils() { }

    public static DeprecatedResourceUtils Instance => _instance ??= new();

    static AssetManager Manager => AssetManager.Required;
    static AssetBundleLoader Loader => AssetBundleLoader.Instance;

    /// <summary>A copy of a template, which keeps the template loaded. Null when there is none.</summary>
    public static SceneObject? CreatePrefab(string? path)
    {
        if (string.IsNullOrEmpty(path)) throw new VeltraException("CreatePrefab Path is null or empty");
        return Copy(Manager.LoadAsset(path, typeof(EngineObject)));
    }

    /// <summary>The callback gets the copy and the path.</summary>
    public static void CreatePrefabAsync(string path, Action<SceneObject?, string>? callback) =>
        Manager.LoadAssetAsync(path, typeof(EngineObject), (asset, _) => callback?.Invoke(Copy(asset), path));

    // Of two forms that fit, scripts get the first: nil in the second place means a missing object, not a missing type.

    /// <summary>Loads nothing.</summary>
    public static EngineObject? LoadAsset(string path, SceneObject? refGo) => null;

    /// <summary>Loads nothing.</summary>
    public static EngineObject? LoadAsset(string path, Type type, SceneObject? refGo) => null;

    public static EngineObject? LoadAsset(string path) => LoadAsset(path, typeof(EngineObject));

    /// <summary>Counts the caller as a user of the asset until <see cref="AssetManager.ReleaseAsset"/>.</summary>
    public static EngineObject? LoadAsset(string path, Type type)
    {
        var asset = Manager.LoadAsset(path, type);
        AssetManager.RetainAsset(asset);
        return asset;
    }

    public static void LoadAssetAsync(string path, SceneObject? refGo, Action<EngineObject?, string>? callback) =>
        LoadAssetAsync(path, typeof(EngineObject), refGo, callback);

    /// <summary>The object keeps the asset loaded. If it is destroyed meanwhile, the callback isn't called.</summary>
    public static void LoadAssetAsync(string path, Type type, SceneObject? refGo, Action<EngineObject?, string>? callback)
    {
        if (!refGo)
        {
            Log.Error("refGo is null");
            callback?.Invoke(null, path);
            return;
        }
        Manager.LoadAssetAsync(path, type, (asset, _) =>
        {
            if (!refGo) return;
            Manager.ReferenceAssetWithGo(refGo, asset);
            callback?.Invoke(asset, path);
        });
    }

    public static void LoadAssetAsync(string path, Action<EngineObject?, string>? callback) =>
        LoadAssetAsync(path, typeof(EngineObject), callback);

    public static void LoadAssetAsync(string path, Type type, Action<EngineObject?, string>? callback) =>
        Manager.LoadAssetAsync(path, type, (asset, _) =>
        {
            AssetManager.RetainAsset(asset);
            callback?.Invoke(asset, path);
        });

    /// <summary>Loads the scene that the last part of the path names, and its bundle where the asset map lists one.</summary>
    public static void LoadLevel(string? path)
    {
        if (path == null) return;
        if (!Loader.TryGetAssetBundlePath(path, out string abPath, out _))
        {
            SceneManager.Load(SceneName(path));
            KeepSceneBundle(null);
        }
        else if (Loader.LoadAssetBundle(abPath) != null)
        {
            KeepSceneBundle(abPath);
            SceneManager.Load(SceneName(path));
        }
    }

    public static void LoadLevelAsync(string? path) => Manager.Run(_LoadLevelAsync(path));

    /// <summary>Like the overload that also passes the path, but the copy doesn't keep the template loaded.</summary>
    internal static void CreatePrefabAsync(string path, Action<SceneObject?>? callback) =>
        Manager.LoadAssetAsync(path, typeof(EngineObject), (asset, _) =>
            callback?.Invoke(asset is SceneObject template && template ? SceneObject.Copy(template) : null));

    internal static void LoadAssetAsync(string path, SceneObject? refGo, Action<EngineObject?>? callback) =>
        LoadAssetAsync(path, typeof(EngineObject), refGo, callback);

    /// <summary>Loads nothing: the callback gets null.</summary>
    internal static void LoadAssetAsync(string path, Type type, SceneObject? refGo, Action<EngineObject?>? callback)
    {
        if (!refGo) Log.Error("refGo is null");
        else _ = Manager;
        callback?.Invoke(null);
    }

    /// <summary>A routine that loads by a request. The callback gets the copy, or null when there is no such template.</summary>
    internal static IEnumerator _CreatePrefabAsync(string path, Action<SceneObject?>? callback)
    {
        var request = new LoadRequest();
        request.AddTask(path, path);
        yield return Manager.LoadRequestAsync(request);
        callback?.Invoke(Copy(request.GetLoadedResByTag(path)));
    }

    internal static void _LoadRequestCallBack(LoadRequest request) => Copy(request.GetMainAsset());

    static IEnumerator _LoadLevelAsync(string? path)
    {
        if (path == null) yield break;
        if (Loader.TryGetAssetBundlePath(path, out string abPath, out _))
        {
            yield return Loader.LoadAssetBundleAsync(abPath, null);
            if (!Loader.IsLoadedAssetBundle(abPath)) yield break;
            KeepSceneBundle(abPath);
            yield return SceneManager.LoadAsync(SceneName(path));
            yield break;
        }
        var loading = SceneManager.LoadAsync(SceneName(path));
        yield return loading;
        if (loading != null) KeepSceneBundle(null);
        else Log.Warning($"Load Scene Fail:{path}");
    }

    /// <summary>The old scene's bundle is freed first, since it may be the same.</summary>
    static void KeepSceneBundle(string? abPath)
    {
        Loader.AutoUnloadAssetBundle(_currSceneAssetBundlePath);
        Loader.DontUnLoadAssetBundle(abPath);
        _currSceneAssetBundlePath = abPath;
    }

    /// <summary>The last part of the path, with its slash. The engine ignores that.</summary>
    static string SceneName(string path)
    {
        path = path.Replace('\\', '/');
        return path[Math.Max(path.LastIndexOf('/'), 0)..];
    }

    static SceneObject? Copy(EngineObject? asset)
    {
        if (asset is not SceneObject template || !template) return null;
        var copy = SceneObject.Copy(template);
        Manager.ReferenceAssetWithGo(copy, template);
        return copy;
    }
}
