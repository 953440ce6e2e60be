using System;
using System.Collections.Generic;
using Stage = Engine.Component.Stage;

namespace Engine;

/// <summary>
/// Creates, enables, disables and destroys components. Any step may change the tree, so a walk starts a list again when
/// its place in it has shifted, and each transition checks that it is still due.
/// </summary>
static partial class Lifecycle
{
    enum Call { Created, On, Off, Hidden, Removed }

    /// <summary>Objects that were moved or switched during the walks under way, which may therefore miss them.</summary>
    static readonly List<SceneObject> s_revisit = [];
    static int s_walks, s_calls;

    /// <summary>True inside a creation, enable, disable or destroy step, where a tree may be half switched or half destroyed.</summary>
    public static bool IsBusy => s_walks > 0 || s_calls > 0;

    /// <summary>Activates or deactivates an object and its tree: parents first, each component wholly before the next.</summary>
    public static void SetActive(SceneObject root, bool active)
    {
        MarkActive(root, active);
        Walk([root]);
    }

    /// <summary>Activates several trees; all of them are active before the first step runs.</summary>
    public static void Activate(ReadOnlySpan<SceneObject> roots)
    {
        foreach (var root in roots)
            if (root.ActiveField) MarkActive(root, true);
        Walk(roots);
    }

    /// <summary>Call it when an object has changed its place or its switch but not its activity: steps may still be due on it.</summary>
    public static void Revisit(SceneObject o)
    {
        if (s_walks > 0) s_revisit.Add(o);
    }

    public static void Joined(Component component)
    {
        if (component.Owner.ActiveInSceneField) SwitchOn(component);
    }

    public static void SwitchChanged(Component component)
    {
        if (!component.Switched) SwitchOff(component);
        else if (component.Has(Stage.Created) && component.Owner.ActiveInSceneField) SwitchOn(component);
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

    /// <summary>Objects that the steps move are visited at the end, so that no step is interrupted by those of its neighbours.</summary>
    static void Walk(ReadOnlySpan<SceneObject> roots)
    {
        var first = s_revisit.Count;
        s_walks++;
        try
        {
            foreach (var root in roots) SwitchBelow(root, root.ActiveInSceneField);
            for (var i = first; i < s_revisit.Count; i++) SwitchBelow(s_revisit[i], s_revisit[i].ActiveInSceneField);
        }
        finally
        {
            s_walks--;
            s_revisit.RemoveRange(first, s_revisit.Count - first);
        }
    }

    /// <summary>Stops where a step has switched the object the other way: that call has made its own walk.</summary>
    static void SwitchBelow(SceneObject o, bool on)
    {
        var components = o.ComponentList;
        for (var i = 0; i < components.Count && o.ActiveInSceneField == on; i++)
        {
            var component = components[i];
            if (on) SwitchOn(component);
            else Hide(component);
            if (!StandsAt(components, i, component)) i = -1;
        }
        // The list is fetched each time, because a step may replace the transform by a RectTransform.
        for (var i = 0; i < o.TransformField.ChildList.Count && o.ActiveInSceneField == on; i++)
        {
            var child = o.TransformField.ChildList[i];
            if (child.Owner.ActiveInSceneField == on) SwitchBelow(child.Owner, on);
            if (!StandsAt(o.TransformField.ChildList, i, child)) i = -1;
        }
    }

    static bool StandsAt<T>(List<T> list, int index, T item) where T : class => index < list.Count && ReferenceEquals(list[index], item);

    static void SwitchOn(Component c)
    {
        if (c.Has(Stage.Leaving | Stage.Creating)) return;
        if (!c.Has(Stage.Created))
        {
            c.Reached |= Stage.Created | Stage.Creating;
            Guard(c, Call.Created);
            c.Reached &= ~Stage.Creating;
        }
        if (c.Has(Stage.On | Stage.Leaving) || !c.Switched || !c.Owner.ActiveInSceneField || c.State != EngineObject.Life.Alive) return;
        c.Reached |= Stage.On;
        Guard(c, Call.On);
    }

    static void SwitchOff(Component c)
    {
        if (!c.IsOn) return;
        c.Reached &= ~Stage.On;
        Guard(c, Call.Off);
    }

    /// <summary>Disables a component and stops its routines, except new ones: the disable step may activate the object again.</summary>
    static void Hide(Component c)
    {
        var lastRoutine = Routines.LastNumber;
        SwitchOff(c);
        if (c is ScriptComponent script) Routines.StopAll(script, upTo: lastRoutine);
        else if (c.Has(Stage.Created) && !c.Has(Stage.Removed)) Guard(c, Call.Hidden);
    }

    static void Guard(Component c, Call call)
    {
        s_calls++;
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
        s_calls--;
    }
}
