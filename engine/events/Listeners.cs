using System;

namespace Engine;

/// <summary>Tells all who have hung themselves into an event of the engine. A fault stops only the one who has it.</summary>
static class Listeners
{
    public static void Tell(Action? all)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(all))
        {
            try { listener(); }
            catch (Exception e) { Report(e, listener); }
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

    public static void Report(Exception e, Delegate listener) =>
        Log.Exception(e, listener.Target is EngineObject target ? Message.Describe(target) : $"listener {listener.Method.DeclaringType?.Name}.{listener.Method.Name}");
}
