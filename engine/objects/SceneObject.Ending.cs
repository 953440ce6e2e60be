using Engine.Scenes;

namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>Destroys an object with all below it, a component or an asset at the end of this frame, or some game time later.</summary>
    public static void Destroy(EngineObject? target, float seconds = 0)
    {
        MainThread.Require();
        if (target) Lifecycle.Destroy(target, seconds);
    }

    /// <summary>Destroys inside this call; a child has left its parent when it returns.</summary>
    public static void DestroyNow(EngineObject? target)
    {
        MainThread.Require();
        if (target) Lifecycle.DestroyNow(target);
    }

    /// <summary>
    /// Takes a root object out of its scene, so that it outlives scene changes. Too late for one that is being destroyed.
    /// </summary>
    public static void KeepAcrossScenes(EngineObject target)
    {
        MainThread.Require();
        var o = target as SceneObject ?? (target as Component)?.Object;
        if (!o || o.Leaving) return;
        if (o.TransformField.ParentField is not null || o.SceneField is null)
            Log.Warning($"{o.Path} can't be kept across scenes: it is no root object of a scene");
        else SceneManager.Move(o, SceneManager.Kept);
    }
}
