using System;
using System.Collections.Generic;

namespace Engine.Pointers;

public static partial class EventSystem
{
    /// <summary>A stack of the receivers of the events being sent, the innermost event last: a handler may send events itself.</summary>
    static readonly List<Component> s_told = [];

    /// <summary>Calls every enabled component of an object that handles this kind of event. False when there is none.</summary>
    public static bool Send(SceneObject? target, TriggerKind kind, PointerData data)
    {
        if (!target) return false;
        var first = s_told.Count;
        var outerKind = data.Kind;
        foreach (var component in target.ComponentList)
            if (Handles(component, kind)) s_told.Add(component);
        var end = s_told.Count;
        data.Kind = kind;
        data.Used = false;
        for (var i = first; i < end; i++)
        {
            // An earlier handler may have disabled this one.
            if (!s_told[i].IsOn) continue;
            try { Tell(s_told[i], kind, data); }
            catch (Exception e) { Log.Exception(e, s_told[i].Describe()); }
        }
        data.Kind = outerKind;
        s_told.RemoveRange(first, end - first);
        return end > first;
    }

    /// <summary>Sends a custom event: calls <paramref name="call"/> for each enabled component that is a T.</summary>
    public static bool Send<T>(SceneObject? target, Action<T> call) where T : class
    {
        if (!target) return false;
        var found = false;
        foreach (var component in target.GetAll<T>())
        {
            if (component is not Component { IsOn: true } receiver) continue;
            found = true;
            try { call(component); }
            catch (Exception e) { Log.Exception(e, receiver.Describe()); }
        }
        return found;
    }

    /// <summary>The nearest object that handles one of these events, from the given one upwards.</summary>
    public static SceneObject? FindHandler(SceneObject? from, params ReadOnlySpan<TriggerKind> kinds)
    {
        if (!from) return null;
        for (var t = from.TransformField; t; t = t.ParentField)
            foreach (var component in t.Owner.ComponentList)
                foreach (var kind in kinds)
                    if (Handles(component, kind)) return t.Owner;
        return null;
    }

    static bool Handles(Component component, TriggerKind kind) =>
        component.IsOn && (component is EventTrigger trigger ? trigger.Handles(kind) : EventKind.Of(kind).IsHandledBy(component));

    static void Tell(Component component, TriggerKind kind, PointerData data)
    {
        if (component is EventTrigger trigger) trigger.Raise(kind, data);
        else EventKind.Of(kind).Tell(component, data);
    }
}
