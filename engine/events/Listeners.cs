using System;

namespace Engine;

/// <summary>Calls the listeners of an event of the engine. An exception is logged and doesn't keep the others from being called.</summary>
static class Listeners
{
    /// <summary>An exception is logged under the owner of the event, if there is one, else under the listener.</summary>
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

    public static void Report(Exception e, Delegate listener, EngineObject? owner = null)
    {
        var source = ReferenceEquals(owner, null) ? listener.Target : owner;
        if (source is EngineObject target) Log.Exception(e, Message.Describe(target));
        else Log.Exception(e, $"listener {listener.Method.DeclaringType?.Name}.{listener.Method.Name}");
    }
}
