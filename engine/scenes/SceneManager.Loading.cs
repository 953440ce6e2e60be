using System;
using System.Collections.Generic;

namespace Engine.Scenes;

public static partial class SceneManager
{
    static readonly List<SceneLoad> s_waiting = [];
    static bool s_entering;

    /// <summary>Raised when a scene is loaded: its creation and enable steps have run, its start steps haven't.</summary>
    public static event Action<Scene, SceneMode>? SceneLoaded;

    /// <summary>False while objects or scenes are half created or half destroyed, and once the game has quit.</summary>
    internal static bool CanEnter => !s_entering && !Lifecycle.IsBusy && !Application.HasQuit;

    /// <summary>
    /// Loads a scene at the start of the next frame. Its name is its path or the last parts of it, with or without extension.
    /// </summary>
    public static void Load(string name, SceneMode mode = SceneMode.Single) => Ask(name, mode, true);

    /// <summary>Reads the scene on other threads, and opens it at the start of a later frame. Null for an unknown name.</summary>
    public static AsyncOperation? LoadAsync(string name, SceneMode mode = SceneMode.Single) => Ask(name, mode, false);

    /// <summary>Like <see cref="Load"/>, but throws for an unknown name: without its first scene a run would stay empty.</summary>
    internal static void LoadFirst(string name) =>
        s_waiting.Add(StartLoad(name, SceneMode.Single, true) ?? throw new PackageException(UnknownScene(name)));

    static SceneLoad? Ask(string name, SceneMode mode, bool urgent)
    {
        var load = StartLoad(name, mode, urgent);
        if (load is null) Log.Error(UnknownScene(name));
        else s_waiting.Add(load);
        return load;
    }

    static string UnknownScene(string name) => $"Scene {name} is in no loaded bundle";

    static SceneLoad? StartLoad(string name, SceneMode mode, bool urgent)
    {
        var wanted = name.Replace('\\', '/').TrimStart('/');
        foreach (var bundle in AssetBundle.Loaded)
        {
            foreach (var entry in bundle.File.Scenes)
            {
                if (AssetPath.EndsWith(entry.Path, wanted, StringComparison.Ordinal)) return new(bundle, entry, mode, urgent);
            }
        }
        return null;
    }

    /// <summary>Opens the waiting scenes in the order of the requests: one that is still being read holds up those after it.</summary>
    [FramePart(Phase.Scenes)]
    static void EnterWaiting()
    {
        if (s_waiting.Count == 0) return;
        var urgent = s_waiting.FindLastIndex(static load => load.IsUrgent && load.Began < Time.Frame);
        for (var i = 0; i < s_waiting.Count && s_waiting[i].Began < Time.Frame; i++)
        {
            if (i > urgent && !Application.IsRepeatable && !s_waiting[i].IsRead) break;
            s_waiting[i].Complete();
        }
        s_waiting.RemoveAll(static load => load.IsDone);
    }

    /// <summary>A damaged scene changes nothing. Otherwise the old objects are destroyed before the first new one is created.</summary>
    internal static void Enter(SceneLoad load)
    {
        s_entering = true;
        try
        {
            if (load.Read() is { } content) Enter(load, content);
        }
        finally { s_entering = false; }
    }

    static void Enter(SceneLoad load, SceneContent content)
    {
        var scene = new Scene(load.Path);
        if (load.Mode == SceneMode.Single)
        {
            DestroyContent([.. s_loaded]);
            s_loaded.Clear();
            ActiveScene = scene;
            Time.SceneLoaded();
            RenderSettings.Reset();
        }
        s_loaded.Add(scene);
        foreach (var settings in content.Settings) Guard(settings.GetType().Name, () => settings.Apply(scene));
        content.Enter(scene);
        Guard(nameof(Warming), () => Warming.Prepare(scene, load.Assets));
        foreach (var listener in Delegate.EnumerateInvocationList(SceneLoaded))
            Guard(nameof(SceneLoaded), () => listener(scene, load.Mode));
    }

    static void Guard(string what, Action call)
    {
        try { call(); }
        catch (Exception e) { Log.Exception(e, what); }
    }
}
