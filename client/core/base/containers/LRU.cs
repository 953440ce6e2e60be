using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Linq;

namespace Veltra.Framework;

/// <summary>
/// A cache that evicts the least recently used entries. <see cref="onRemoveEntry"/> can refuse an eviction, so the cache may exceed its
/// capacity.
/// </summary>
public sealed class LRU<TKey, TValue> where TKey : notnull
{
    const int Attempts = 2;

    /// <summary>Returns whether the entry may be evicted.</summary>
    public delegate bool OnRemoveEntry(TKey key, TValue value);

    /// <summary>Called before each eviction. If it throws it is retried once; a second exception is treated as a refusal.</summary>
    public OnRemoveEntry? onRemoveEntry;

    readonly int capacity;
    readonly Dictionary<TKey, LinkedListNode<(TKey Key, TValue Value)>> entries = [];
    readonly LinkedList<(TKey Key, TValue Value)> newestFirst = [];

    public LRU(int capacity)
    {
        if (capacity <= 0) throw new ArgumentOutOfRangeException(nameof(capacity), "Capacity should be greater than zero");
        this.capacity = capacity;
    }

    public void Set(TKey key, TValue value)
    {
        if (TryGetValue(key, out _)) entries[key].Value = (key, value);
        else entries[key] = newestFirst.AddFirst((key, value));
        ClearOverflow(capacity);
    }

    /// <summary>Marks the entry as used, which <see cref="ContainsKey"/> doesn't.</summary>
    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        value = default;
        if (!entries.TryGetValue(key, out var node)) return false;
        newestFirst.Remove(node);
        newestFirst.AddFirst(node);
        value = node.Value.Value;
        return true;
    }

    public bool ContainsKey(TKey key) => entries.ContainsKey(key);

    public List<TValue> GetValues() => [.. entries.Values.Select(static node => node.Value.Value)];

    public bool Remove(TKey key)
    {
        if (!entries.Remove(key, out var node)) return false;
        newestFirst.Remove(node);
        return true;
    }

    public void Clear()
    {
        entries.Clear();
        newestFirst.Clear();
    }

    /// <summary>
    /// Evicts entries, oldest first, until only <paramref name="reserve"/> are left. A callback that removes its entry itself ends the
    /// pass.
    /// </summary>
    public void ClearOverflow(int reserve)
    {
        var excess = entries.Count - reserve;
        for (var candidate = newestFirst.Last; excess > 0 && candidate is not null;)
        {
            var goes = MayGo(candidate.Value.Key, candidate.Value.Value);
            var next = candidate.Previous;
            if (goes) excess--;
            if (goes && candidate.List is not null) Remove(candidate.Value.Key);
            candidate = next;
        }
    }

    bool MayGo(TKey key, TValue value)
    {
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            try { return onRemoveEntry?.Invoke(key, value) ?? true; }
            catch (Exception e) { Develop.LogException(e); }
        }
        return false;
    }
}
