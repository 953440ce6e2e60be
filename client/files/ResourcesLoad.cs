using System;
using System.Collections.Generic;
using System.IO;
using Engine;
using Engine.Scenes;

namespace KZ;

/// <summary>
/// The entry point through which code and scripts load assets, scenes and whole bundles. Each load of an asset takes a reference on it,
/// which <see cref="UnuseAsset"/> releases.
/// </summary>
public static partial class ResourcesLoad
{
    public const string SCENE_AB_NAME = "bundle_defined_scene";

    static State s_state = new();

    static ResourcesLoad() => Game.Ended += static () => s_state = new();

    /// <summary>Reference counts by path, kept by the scripts. The developer panel prints them.</summary>
    public static Dictionary<string, int> countRef { get => s_state.Counts; set => s_state.Counts = value; }

    public static string? sLastAsyncPath { get => s_state.LastAsyncPath; set => s_state.LastAsyncPath = value; }
    public static string? sLastSyncObjectPath { get => s_state.LastSyncPath; set => s_state.LastSyncPath = value; }

    /// <summary>The script callbacks that load and release large pictures for the screens.</summary>
    public static Func<string, Type, EngineObject?>? luaLoadResourceFunc { get => s_state.ScriptLoad; set => s_state.ScriptLoad = value; }
    public static Action<string>? luaUnloadResourceFunc { get => s_state.ScriptUnload; set => s_state.ScriptUnload = value; }

    static KZAssetManager Assets => KZAssetManager.getInstance;
    static KZAssetBundleManager Bundles => KZAssetBundleManager.getInstance;

    /// <summary>Returns null, without logging, for the tables' placeholders for no path: empty, "0" or "0.0".</summary>
    public static EngineObject? LoadObject(string? path) => LoadObject(path, TypeBySuffix(path));

    public static EngineObject? LoadObject(string? path, Type type) => SDHelper.GetSDIsZeroString(path) ? null : Load(path, type);

    public static EngineObject? LoadObject(string? path, string? defaultPath, Type type)
    {
        var asset = LoadObject(path, type);
        return asset ? asset : LoadObject(defaultPath, type);
    }

    /// <summary>A copy of the template. Its pictures stay loaded until the reference on the path is released.</summary>
    public static SceneObject? LoadInstantiate(string? path) => CopyOf(Load(path, TypeBySuffix(path)) as SceneObject, path);

    public static EngineObject? LoadObjectInstantiate(string? path) => CopyOf(Load(path, TypeBySuffix(path)), path);

    /// <summary>The callback runs synchronously when the asset is cached, and never for a path that isn't in the asset map.</summary>
    public static void AsyncLoad(string? path, Type type, Action<EngineObject?, object?>? callback, object? parameter)
    {
        sLastAsyncPath = path;
        Assets.GetAssetAsync(_TrimPathExt(path), type, (asset, given) =>
        {
            if (asset == null) Logger.LogErr($"{path} is null");
            callback?.Invoke(asset, given);
        }, parameter);
    }

    /// <summary>The callback gets a copy of the template. It doesn't run when the template can't be loaded.</summary>
    public static void AsyncLoadInstantiate(string? path, Type type, Action<EngineObject?, object?>? callback, object? parameter)
    {
        if (string.IsNullOrEmpty(path)) return;
        AsyncLoad(path, type, (asset, given) =>
        {
            if (asset is SceneObject template && template) callback?.Invoke(SceneObject.Copy(template), given);
        }, parameter);
    }

    public static bool UnuseAsset(string? path) => Assets.UnuseAsset(_TrimPathExt(path));

    public static void UnloadUnusedAssets(Action? callback = null) => Assets.UnloadUnusedAssets(callback);

    public static void PrintAssets() => Assets.Print();

    /// <summary>Loads a bundle and all its assets. Release it with <see cref="UnuseAssetBundle"/>.</summary>
    public static AssetBundle? LoadAssetAllObject(string abName)
    {
        var bundle = Bundles.GetAssetBundle(abName);
        if (bundle != null) bundle.LoadAllAssets();
        return bundle;
    }

    public static void UnuseAssetBundle(AssetBundle? bundle) => Bundles.UnuseAssetBundle(bundle, true);

    /// <summary>Unloads every asset and bundle, whatever its reference count.</summary>
    public static void ClearAssetBundleRef() => Assets.Clear();

    /// <summary>False when there is no such scene.</summary>
    public static bool LoadScene(string? sceneName)
    {
        if (FindScene(sceneName) is not { } path) return false;
        SceneManager.Load(path);
        return true;
    }

    /// <summary>Null when there is no such scene.</summary>
    public static AsyncOperation? LoadSceneAsync(string? sceneName) =>
        FindScene(sceneName) is { } path ? SceneManager.LoadAsync(path) : null;

    /// <summary>Loads an asset that is built into the program, not one from a bundle. It takes no reference.</summary>
    public static EngineObject? LoadObjectResourceOnly(string path, Type type) => Resources.Load(ThinPath(path), type);

    public static void SetLuaLoadResourceFunc(Func<string, Type, EngineObject?>? func) => luaLoadResourceFunc = func;

    public static void SetLuaUnloadResourceFunc(Action<string>? func) => luaUnloadResourceFunc = func;

    static EngineObject? Load(string? path, Type type)
    {
        sLastSyncObjectPath = path;
        return Assets.GetAsset(path ?? "", _TrimPathExt, type);
    }

    static T? CopyOf<T>(T? asset, string? path) where T : EngineObject
    {
        if (asset != null) return SceneObject.Copy(asset);
        Logger.LogErr($"asset from path {path} is null");
        return null;
    }

    /// <summary>
    /// The path of the scene with exactly that name, else the first path that contains the name. The reference on the scene bundle is
    /// never released.
    /// </summary>
    static string? FindScene(string? sceneName)
    {
        var bundle = Bundles.GetAssetBundle(SCENE_AB_NAME);
        var paths = bundle != null && !string.IsNullOrEmpty(sceneName) ? bundle.ScenePaths : [];
        var found = Array.Find(paths, path => Path.GetFileNameWithoutExtension(path) == sceneName || Path.GetFileName(path) == sceneName)
            ?? Array.Find(paths, path => path.Contains(sceneName!, StringComparison.Ordinal));
        if (found is null) Logger.LogErr($"Scene {sceneName} is not in {SCENE_AB_NAME}");
        return found;
    }

    sealed class State
    {
        public Dictionary<string, int> Counts = [];
        public string? LastAsyncPath = "", LastSyncPath = "";
        public Func<string, Type, EngineObject?>? ScriptLoad;
        public Action<string>? ScriptUnload;
    }
}
