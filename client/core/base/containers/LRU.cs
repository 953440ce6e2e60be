using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Linq;

namespace Veltra.Framework;

/// <summary>A cache that lets go of what was used longest ago, unless its holder objects: then it may stay above its capacity.</summary>
public sealed class LRU<TKey, TValue> where TKey : notnull
{
    const int Attempts = 2;

    /// <summary>Whether the entry may go.</summary>
    public delegate bool OnRemoveEntry(TKey key, TValue value);

    /// <summary>Asked before each eviction. Throwing twice for one entry counts as a refusal.</summary>
    public OnRemoveEntry? onRemoveEntry;

    readonly int capacity;
    readonly Dictionary<TKey, LinkedListNode<(TKey Key, TValue Value)>> entries = [];
    readonly LinkedList<(TKey Key, TValue Value)> newestFirst = [];

    public LRU(int capacity) =>
        this.capacity = capacity > 0 ? capacity : throw new ArgumentOutOfRangeException(nameof(capacity), "Capacity should be greater than zero");

    public void Set(TKey key, TValue value)
    {
        if (TryGetValue(key, out _)) entries[key].Value = (key, value);
        else entries[key] = newestFirst.AddFirst((key, value));
        ClearOverflow(capacity);
    }

    /// <summary>Counts as a use, which <see cref="ContainsKey"/> doesn't.</summary>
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

    /// <summary>Offers entries for eviction, oldest first, until only that many are left. A callback that removes the entry itself ends the walk.</summary>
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
