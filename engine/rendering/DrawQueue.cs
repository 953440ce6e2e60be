/*
 * Sorts light keys instead of the entries themselves: each key holds the number of its entry, and
 * the indexer follows it. Callers add everything, call Sort, read by place, and Clear before the
 * next use.
 */
using System;

namespace Engine;

/// <summary>A sorted list of things to draw.</summary>
sealed class DrawQueue
{
    readonly record struct Key(ulong Group, ulong Place, int Number) : IComparable<Key>
    {
        /// <summary>
        /// Numbers are unique, so ties never remain and the order is stable although the span's
        /// sort isn't.
        /// </summary>
        public int CompareTo(Key other) =>
            Group != other.Group ? Group.CompareTo(other.Group)
            : Place != other.Place ? Place.CompareTo(other.Place)
            : Number.CompareTo(other.Number);
    }

    Key[] _keys = new Key[64];
    (object Source, int Part)[] _entries = new (object, int)[64];

    public int Count { get; private set; }

    public (object Source, int Part) this[int place] => _entries[_keys[place].Number];

    /// <summary>Lower groups come first, among equals lower places, then those that were added earlier.</summary>
    public void Add(ulong group, ulong place, object source, int part)
    {
        if (Count == _keys.Length)
        {
            Array.Resize(ref _keys, Count * 2);
            Array.Resize(ref _entries, Count * 2);
        }
        _keys[Count] = new(group, place, Count);
        _entries[Count++] = (source, part);
    }

    public void Sort() => _keys.AsSpan(0, Count).Sort();

    public void Clear()
    {
        // Drops the references, so that the queue doesn't keep drawn objects alive. Keys hold
        // none.
        Array.Clear(_entries, 0, Count);
        Count = 0;
    }
}
