using System.Collections.Generic;
using Stage = Engine.Component.Stage;

namespace Engine;

static partial class Lifecycle
{
    /// <summary>The objects of the trees that are being destroyed; those of a nested call follow those of the outer one.</summary>
    static readonly List<SceneObject> s_doomed = [];
    static readonly List<(EngineObject Target, double Time)> s_later = [];

    public static void Destroy(EngineObject target, float seconds) => s_later.Add((target, Time.ExactNow + seconds));

    public static void DestroyNow(EngineObject target)
    {
        switch (target)
        {
            case SceneObject o: End(o); break;
            case Transform t: Log.Error($"'{t.Name}': the transform can't be destroyed without its object"); break;
            case Component c: End(c); break;
            case AssetBundle bundle: bundle.Unload(false); break;
            default:
                target.State = EngineObject.Life.Destroyed;
                target.Release();
                break;
        }
    }

    /// <summary>Also destroys what the destroy steps pass to Destroy meanwhile.</summary>
    [FramePart(Phase.Destroy)]
    static void DestroyDue()
    {
        if (s_later.Count == 0) return;
        var kept = 0;
        for (var i = 0; i < s_later.Count; i++)
        {
            var entry = s_later[i];
            if (!Time.HasCome(entry.Time)) s_later[kept++] = entry;
            else if (entry.Target) DestroyNow(entry.Target);
        }
        s_later.RemoveRange(kept, s_later.Count - kept);
    }

    static void End(Component c)
    {
        if (c.Has(Stage.Leaving)) return;
        Remove(c);
        c.Owner.ComponentList.Remove(c);
        if (c is ScriptComponent script) Steps.Leave(script);
        c.State = EngineObject.Life.Destroyed;
    }

    /// <summary>
    /// Three passes over the tree: disable steps, destroy steps, then all of it becomes null. Until a child's destroy steps
    /// begin, other steps may still take it out of the tree or destroy it by itself.
    /// </summary>
    static void End(SceneObject root)
    {
        if (root.Leaving)
        {
            // A loop that destroys children until none is left would never end if this one stayed.
            root.TransformField.Detach();
            return;
        }
        root.Leaving = true;
        SetActive(root, false);
        var first = s_doomed.Count;
        Remove(root);
        root.TransformField.Detach();
        RemoveLatecomers(first);
        for (var i = first; i < s_doomed.Count; i++) s_doomed[i].Vanish();
        s_doomed.RemoveRange(first, s_doomed.Count - first);
    }

    /// <summary>What the steps have put into the dying tree is destroyed with it, and its steps may put in more.</summary>
    static void RemoveLatecomers(int first)
    {
        int known;
        do
        {
            known = s_doomed.Count;
            for (var i = first; i < known; i++) RemoveBelow(s_doomed[i]);
        }
        while (s_doomed.Count > known);
    }

    static void Remove(SceneObject o)
    {
        o.Leaving = true;
        s_doomed.Add(o);
        var components = o.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            Remove(component);
            if (!StandsAt(components, i, component)) i = -1;
        }
        RemoveBelow(o);
    }

    static void RemoveBelow(SceneObject o)
    {
        for (var i = 0; i < o.TransformField.ChildList.Count; i++)
        {
            var child = o.TransformField.ChildList[i];
            if (child.Owner.Leaving) continue;
            Remove(child.Owner);
            if (!StandsAt(o.TransformField.ChildList, i, child)) i = -1;
        }
    }

    /// <summary>
    /// If the disable step destroys the whole object, that nested call runs the destroy step, while the object still exists.
    /// </summary>
    static void Remove(Component c)
    {
        c.Reached |= Stage.Leaving;
        Hide(c);
        if (c.Has(Stage.Removed)) return;
        c.Reached |= Stage.Removed;
        if (c.Has(Stage.Created)) Guard(c, Call.Removed);
    }
}
