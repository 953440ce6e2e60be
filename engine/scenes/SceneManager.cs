using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine.Scenes;

/// <summary>The loaded scenes and how others take their place.</summary>
public static partial class SceneManager
{
    static readonly List<Scene> s_loaded = [];

    /// <summary>Where new objects go.</summary>
    public static Scene ActiveScene { get; private set; } = null!;

    /// <summary>Holds what outlives scene changes.</summary>
    internal static Scene Kept { get; private set; } = null!;

    static SceneManager() => Reset();

    internal static IEnumerable<SceneObject> AllRoots()
    {
        foreach (var scene in s_loaded.ToArray())
            foreach (var root in scene.RootObjects)
                yield return root;
        foreach (var root in Kept.RootObjects) yield return root;
    }

    internal static void Move(SceneObject root, Scene scene)
    {
        root.SceneField!.RootList.Remove(root);
        scene.RootList.Add(root);
        root.ParentChanged(scene);
    }

    internal static void DestroyAll() => DestroyContent([.. s_loaded, Kept]);

    internal static void Reset()
    {
        s_loaded.Clear();
        s_waiting.Clear();
        SceneLoaded = null;
        Kept = new Scene("Kept");
        ActiveScene = new Scene("Empty");
        s_loaded.Add(ActiveScene);
    }

    static void DestroyContent(Scene[] scenes)
    {
        Empty(scenes);
        foreach (var scene in scenes) scene.IsLoaded = false;
        // Nothing becomes active in an unloaded scene, so this also ends an object that always creates its successor.
        Empty(scenes);
    }

    /// <summary>Also destroys what the destroy steps create, for some rounds.</summary>
    static void Empty(Scene[] scenes)
    {
        for (var round = 0; round < 10 && Array.Exists(scenes, static scene => scene.RootList.Count > 0); round++) DestroyRoots(scenes);
    }

    /// <summary>Skips what a step has moved to another scene before its turn; an object with a new parent is destroyed with that.</summary>
    static void DestroyRoots(Scene[] scenes)
    {
        foreach (var root in scenes.SelectMany(static scene => scene.RootObjects).ToArray())
            if (!root.TransformField.ParentField && scenes.Contains(root.SceneField)) SceneObject.DestroyNow(root);
    }
}
