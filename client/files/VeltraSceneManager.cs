using Engine;
using Engine.Scenes;

namespace Veltra.Framework;

/// <summary>Lets scripts load the scenes that are built in or lie in a loaded bundle.</summary>
public static class VeltraSceneManager
{
    public static void LoadScene(string sceneName) => SceneManager.Load(sceneName);

    /// <summary>Null when there is no such scene.</summary>
    public static AsyncOperation? LoadSceneAsync(string sceneName) => SceneManager.LoadAsync(sceneName);

    /// <summary>The handle of the active scene.</summary>
    public static int GetActiveScene() => SceneManager.ActiveScene.Handle;
}
