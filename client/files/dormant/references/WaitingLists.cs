using System;
using System.Collections.Generic;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>Callers that wait for a load, by what is being loaded, so that each thing is loaded only once at a time.</summary>
sealed class WaitingLists<T> where T : EngineObject
{
    readonly Dictionary<string, List<(Action<T?, object?>? Callback, object? Param)>> _lists = [];

    /// <summary>Returns whether the caller is the first and has to start the load.</summary>
    public bool Add(string key, Action<T?, object?>? callback, object? param)
    {
        bool isFirst = !_lists.TryGetValue(key, out var list);
        if (isFirst) _lists[key] = list = [];
        list!.Add((callback, param));
        return isFirst;
    }

    public int Count(string key) => _lists.TryGetValue(key, out var list) ? list.Count : 0;

    public void Drop(string key) => _lists.Remove(key);

    /// <summary>Ends the load and calls all waiting callbacks. An exception of one is logged, and the others are still called.</summary>
    public void Answer(string key, T? loaded, bool lastFirst = false)
    {
        if (!_lists.Remove(key, out var list)) return;
        if (lastFirst) list.Reverse();
        foreach (var (callback, param) in list)
        {
            try { callback?.Invoke(loaded, param); }
            catch (Exception e) { Log.Exception(e, key); }
        }
    }
}
