using System;

namespace Engine.Events;

/// <summary>
/// An event that templates fill with calls and code with listeners. The calls come first, then the listeners in the
/// order in which they were added; what changes while it is raised counts from the next time.
/// </summary>
public abstract class EventBase
{
    [Saved("calls")] internal WiredCall[] Calls = [];

    private protected void InvokeCalls<T>(T value)
    {
        foreach (var call in Calls) call.Invoke(value);
    }

    /// <summary>Listeners of destroyed objects are passed over.</summary>
    private protected static bool Reaches(Delegate listener) => listener.Target is not EngineObject target || target;
}
