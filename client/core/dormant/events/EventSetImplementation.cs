using System.Collections.Generic;

namespace Veltra.Framework.Events;

/// <summary>
/// Lists of listeners, one for each key. A listener is known by its object: to remove it, hand over the very delegate that was added.
/// For one thread.
/// </summary>
/// <typeparam name="TExtra">A value that is added with a listener and handed to it at each call.</typeparam>
public abstract class EventSetImplementation<TEventKey, TDelegate, TRaiseData, TExtra> where TEventKey : notnull where TDelegate : class
{
    readonly Dictionary<TEventKey, List<VariableBundle<TDelegate, TExtra>>> _DictionaryListBundle = [];

    protected void Add(in TEventKey evtKey, TDelegate dele) => Add(evtKey, dele, default!);

    /// <summary>One that is added twice is called twice.</summary>
    protected void Add(in TEventKey evtKey, TDelegate dele, in TExtra extra)
    {
        if (!_DictionaryListBundle.TryGetValue(evtKey, out var listeners)) _DictionaryListBundle.Add(evtKey, listeners = []);
        listeners.Add(new(dele, extra));
    }

    /// <summary>Removes the first registration of a listener; false when there is none.</summary>
    protected bool Remove(in TEventKey evtKey, TDelegate dele)
    {
        if (!_DictionaryListBundle.TryGetValue(evtKey, out var listeners)) return false;
        var index = listeners.FindIndex(listener => ReferenceEquals(listener.Variable1, dele));
        if (index < 0) return false;
        listeners.RemoveAt(index);
        return true;
    }

    protected void Raise(in TEventKey evtKey) => Raise(evtKey, default!);

    /// <summary>
    /// Calls the listeners in the order in which they were added, also those that are added meanwhile. After a listener that removes
    /// itself, the next one is skipped this time. An exception ends the pass and reaches the caller.
    /// </summary>
    protected void Raise(in TEventKey evtKey, in TRaiseData raiseData)
    {
        if (!_DictionaryListBundle.TryGetValue(evtKey, out var listeners)) return;
        for (var i = 0; i < listeners.Count; i++)
        {
            var listener = listeners[i];
            OnRaise(evtKey, listener.Variable1, raiseData, listener.Variable2);
        }
    }

    /// <summary>Calls one listener.</summary>
    protected abstract void OnRaise(in TEventKey evtKey, TDelegate dele, in TRaiseData raiseData, in TExtra extra);
}
