using System;

namespace Engine;

/// <summary>Tells all who have hung themselves into an event of the engine. A fault stops only the one who has it.</summary>
static class Listeners
{
    /// <summary>A fault is reported with the owner of the event, if there is one, else with the listener.</summary>
    public static void Tell(Action? all, EngineObject? owner = null)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(all))
        {
            try { listener(); }
            catch (Exception e) { Report(e, listener, owner); }
        }
    }

    public static void Tell<T>(Action<T>? all, T value)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(all))
        {
            try { listener(value); }
            catch (Exception e) { Report(e, listener); }
        }
    }

    public static void Report(Exception e, Delegate listener, EngineObject? owner = null) =>
        Log.Exception(e, (ReferenceEquals(owner, null) ? listener.Target : owner) is EngineObject target
            ? Message.Describe(target)
            : $"listener {listener.Method.DeclaringType?.Name}.{listener.Method.Name}");
}
