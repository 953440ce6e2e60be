using System;

namespace Engine.Events;

/// <summary>
/// An event that templates fill with calls and code with listeners. The calls come first, then the listeners in the
/// order in which they were added; changes made while it is raised take effect the next time.
/// </summary>
public abstract class EventBase
{
    [Saved("calls")] internal WiredCall[] Calls = [];
}

/// <summary>The part of an event that doesn't depend on the parameters of its listeners.</summary>
public abstract class EventBase<TListener> : EventBase where TListener : Delegate
{
    TListener? _listeners;

    public void Add(TListener listener) => _listeners = (TListener?)Delegate.Combine(_listeners, listener);

    public void Remove(TListener listener) => _listeners = (TListener?)Delegate.RemoveAll(_listeners, listener);

    /// <summary>Removes all that code has added; the calls of the template stay.</summary>
    public void RemoveAll() => _listeners = null;

    /// <summary>Wired calls can take the first value. Listeners of destroyed objects are skipped.</summary>
    private protected void Raise<TFirst, TValues>(TFirst first, TValues values, Action<TListener, TValues> tell)
    {
        var listeners = _listeners;
        foreach (var call in Calls) call.Invoke(first);
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (listener.Target is EngineObject target && !target) continue;
            try { tell(listener, values); }
            catch (Exception e) { Listeners.Report(e, listener); }
        }
    }
}
