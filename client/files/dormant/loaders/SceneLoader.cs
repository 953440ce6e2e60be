using System.Collections;
using Engine;
using Engine.Scenes;

namespace Veltra.Framework;

/// <summary>Loads scenes, together with the bundle that the asset map lists for them.</summary>
public sealed class SceneLoader : SingletonComponent<SceneLoader>
{
    AsyncOperation? _loadOperation;

    static SceneLoader() => Game.Ended += static () => CurrSceneBundle = null;

    /// <summary>The bundle of the last scene that came from one. It stays loaded until the next scene is loaded.</summary>
    public static string? CurrSceneBundle { get; private set; }

    static AssetBundleLoader Loader => AssetBundleLoader.Instance;

    public void StartLoadSceneAsync(string? path) => Run(LoadSceneAsync(path));

    /// <summary>A routine that ends with the load.</summary>
    public IEnumerator LoadSceneAsync(string? path)
    {
        if (string.IsNullOrEmpty(path)) yield return null;
        if (path == null) yield break;
        string sceneName = path[(path.Replace('\\', '/').LastIndexOf('/') + 1)..];
        Loader.AutoUnloadAssetBundle(CurrSceneBundle);
        bool hasBundle = Loader.TryGetAssetBundlePath(path, out string abPath, out _);
        if (hasBundle)
        {
            yield return Loader.LoadAssetBundleAsync(abPath, null);
            if (!Loader.IsLoadedAssetBundle(abPath)) yield break;
            CurrSceneBundle = abPath;
            Loader.DontUnLoadAssetBundle(abPath);
        }
        _loadOperation = SceneManager.LoadAsync(sceneName);
        yield return _loadOperation;
        if (_loadOperation == null && !hasBundle) Log.Error($"Load Scene Fail:{path}");
    }

    public override void Init() { }

    public override void Final() { }
}
