using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Brings objects and their components to life and ends them. Every call out may change the tree: walks therefore look
/// again at what stands where they were, and each single transition happens only if it is still due.
/// </summary>
static class Lifecycle
{
    static readonly List<SceneObject> s_doomed = [];
    static readonly List<(EngineObject Target, double Time)> s_later = [];

    /// <summary>Switches on whatever is due on an object and below it, parents first, each component wholly before the next.</summary>
    public static void Activate(SceneObject root)
    {
        MarkActive(root, true);
        SwitchBelow(root, true);
    }

    public static void Activate(IReadOnlyList<SceneObject> roots)
    {
        foreach (var root in roots)
            if (root.ActiveField) MarkActive(root, true);
        foreach (var root in roots)
            if (root.ActiveInSceneField) SwitchBelow(root, true);
    }

    public static void Deactivate(SceneObject root)
    {
        MarkActive(root, false);
        SwitchBelow(root, false);
    }

    public static void Joined(Component component)
    {
        if (component.Owner.ActiveInSceneField) SwitchOn(component);
    }

    public static void SwitchChanged(Component component)
    {
        if (component.Owner is not { ActiveInSceneField: true } || (component.Reached & Component.Stage.Created) == 0) return;
        if (component.Switched) SwitchOn(component);
        else SwitchOff(component);
    }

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

    /// <summary>Also does what is asked for while it runs.</summary>
    [FramePart(Phase.Destroy)]
    static void DestroyDue()
    {
        if (s_later.Count == 0) return;
        var kept = 0;
        for (var i = 0; i < s_later.Count; i++)
        {
            var entry = s_later[i];
            if (Time.HasCome(entry.Time))
            {
                if (entry.Target) DestroyNow(entry.Target);
            }
            else s_later[kept++] = entry;
        }
        s_later.RemoveRange(kept, s_later.Count - kept);
    }

    public static void Reset()
    {
        s_later.Clear();
        s_doomed.Clear();
        NameIndex.Reset();
    }

    static void MarkActive(SceneObject o, bool active)
    {
        o.ActiveInSceneField = active;
        foreach (var child in o.TransformField.ChildList)
            if (child.Owner is { ActiveField: true, Leaving: false }) MarkActive(child.Owner, active);
    }

    /// <summary>Ends where the object or one below it turns out to have been switched the other way meanwhile.</summary>
    static void SwitchBelow(SceneObject o, bool on)
    {
        var components = o.ComponentList;
        for (var i = 0; i < components.Count && o.ActiveInSceneField == on; i++)
        {
            var component = components[i];
            if (on) SwitchOn(component);
            else Hide(component);
            if (i >= components.Count || !ReferenceEquals(components[i], component)) i = -1;
        }
        var children = o.TransformField.ChildList;
        for (var i = 0; i < children.Count && o.ActiveInSceneField == on; i++)
        {
            var child = children[i];
            if (child.Owner.ActiveInSceneField == on) SwitchBelow(child.Owner, on);
            if (i >= children.Count || !ReferenceEquals(children[i], child)) i = -1;
        }
    }

    static void SwitchOn(Component c)
    {
        if ((c.Reached & (Component.Stage.Leaving | Component.Stage.Creating)) != 0) return;
        if ((c.Reached & Component.Stage.Created) == 0)
        {
            c.Reached |= Component.Stage.Created | Component.Stage.Creating;
            Guard(c, Call.Created);
            c.Reached &= ~Component.Stage.Creating;
        }
        if (c.IsOn || !c.Switched || !c.Owner.ActiveInSceneField || c.State != EngineObject.Life.Alive || (c.Reached & Component.Stage.Leaving) != 0) return;
        c.Reached |= Component.Stage.On;
        Guard(c, Call.On);
    }

    static void SwitchOff(Component c)
    {
        if (!c.IsOn) return;
        c.Reached &= ~Component.Stage.On;
        Guard(c, Call.Off);
    }

    static void Hide(Component c)
    {
        SwitchOff(c);
        if ((c.Reached & Component.Stage.Created) != 0) Guard(c, Call.Hidden);
    }

    static void End(Component c)
    {
        if ((c.Reached & Component.Stage.Leaving) != 0) return;
        c.Reached |= Component.Stage.Leaving;
        Hide(c);
        if ((c.Reached & Component.Stage.Created) != 0) Guard(c, Call.Removed);
        c.Owner.ComponentList.Remove(c);
        if (c is ScriptComponent script) Steps.Leave(script);
        c.State = EngineObject.Life.Destroyed;
    }

    /// <summary>
    /// Switches the whole tree off, then removes the whole tree, then all of it is none. Until the turn of a child comes, the
    /// steps of others may still take it out of the tree or destroy it by itself.
    /// </summary>
    static void End(SceneObject root)
    {
        if (root.Leaving)
        {
            // Whoever destroys children until none is left must see this one go.
            root.TransformField.Detach();
            return;
        }
        root.Leaving = true;
        Deactivate(root);
        var first = s_doomed.Count;
        Remove(root);
        // What the steps have put into the tree meanwhile goes with it.
        for (var i = first; i < s_doomed.Count; i++) RemoveBelow(s_doomed[i]);
        root.TransformField.Detach();
        for (var i = first; i < s_doomed.Count; i++) s_doomed[i].Vanish();
        s_doomed.RemoveRange(first, s_doomed.Count - first);
    }

    static void Remove(SceneObject o)
    {
        o.Leaving = true;
        s_doomed.Add(o);
        var components = o.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if ((component.Reached & (Component.Stage.Created | Component.Stage.Leaving)) != Component.Stage.Created) continue;
            component.Reached |= Component.Stage.Leaving;
            Guard(component, Call.Removed);
            if (i >= components.Count || !ReferenceEquals(components[i], component)) i = -1;
        }
        RemoveBelow(o);
    }

    static void RemoveBelow(SceneObject o)
    {
        var children = o.TransformField.ChildList;
        for (var i = 0; i < children.Count; i++)
        {
            var child = children[i];
            if (child.Owner.Leaving) continue;
            Remove(child.Owner);
            if (i >= children.Count || !ReferenceEquals(children[i], child)) i = -1;
        }
    }

    enum Call { Created, On, Off, Hidden, Removed }

    static void Guard(Component c, Call call)
    {
        try
        {
            switch (call)
            {
                case Call.Created: c.OnCreated(); break;
                case Call.On: c.OnSwitchedOn(); break;
                case Call.Off: c.OnSwitchedOff(); break;
                case Call.Hidden: c.OnHidden(); break;
                case Call.Removed: c.OnRemoved(); break;
            }
        }
        catch (Exception e) { Log.Exception(e, c.Describe()); }
    }
}
