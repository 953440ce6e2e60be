using System;

namespace Engine.Events;

/// <summary>An event without value.</summary>
public class WiredEvent : EventBase
{
    EventAction? _listeners;

    public void Add(EventAction listener) => _listeners += listener;

    public void Remove(EventAction listener) => _listeners = (EventAction?)Delegate.RemoveAll(_listeners, listener);

    /// <summary>Removes all that code has added; the calls of the template stay.</summary>
    public void RemoveAll() => _listeners = null;

    public void Invoke()
    {
        var listeners = _listeners;
        InvokeCalls(default(object));
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (!Reaches(listener)) continue;
            try { listener(); }
            catch (Exception e) { Listeners.Report(e, listener); }
        }
    }
}

/// <summary>An event with one value.</summary>
public class WiredEvent<T> : EventBase
{
    EventAction<T>? _listeners;

    public void Add(EventAction<T> listener) => _listeners += listener;

    public void Remove(EventAction<T> listener) => _listeners = (EventAction<T>?)Delegate.RemoveAll(_listeners, listener);

    /// <summary>Removes all that code has added; the calls of the template stay.</summary>
    public void RemoveAll() => _listeners = null;

    public void Invoke(T value)
    {
        var listeners = _listeners;
        InvokeCalls(value);
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (!Reaches(listener)) continue;
            try { listener(value); }
            catch (Exception e) { Listeners.Report(e, listener); }
        }
    }
}

/// <summary>An event with two values; wired calls can take the first.</summary>
public class WiredEvent<T1, T2> : EventBase
{
    EventAction<T1, T2>? _listeners;

    public void Add(EventAction<T1, T2> listener) => _listeners += listener;

    public void Remove(EventAction<T1, T2> listener) => _listeners = (EventAction<T1, T2>?)Delegate.RemoveAll(_listeners, listener);

    /// <summary>Removes all that code has added; the calls of the template stay.</summary>
    public void RemoveAll() => _listeners = null;

    public void Invoke(T1 first, T2 second)
    {
        var listeners = _listeners;
        InvokeCalls(first);
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (!Reaches(listener)) continue;
            try { listener(first, second); }
            catch (Exception e) { Listeners.Report(e, listener); }
        }
    }
}

/// <summary>An event with three values; wired calls can take the first.</summary>
public class WiredEvent<T1, T2, T3> : EventBase
{
    EventAction<T1, T2, T3>? _listeners;

    public void Add(EventAction<T1, T2, T3> listener) => _listeners += listener;

    public void Remove(EventAction<T1, T2, T3> listener) => _listeners = (EventAction<T1, T2, T3>?)Delegate.RemoveAll(_listeners, listener);

    /// <summary>Removes all that code has added; the calls of the template stay.</summary>
    public void RemoveAll() => _listeners = null;

    public void Invoke(T1 first, T2 second, T3 third)
    {
        var listeners = _listeners;
        InvokeCalls(first);
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (!Reaches(listener)) continue;
            try { listener(first, second, third); }
            catch (Exception e) { Listeners.Report(e, listener); }
        }
    }
}
