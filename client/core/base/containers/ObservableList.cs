/*
 * Wraps a plain list and raises events after a change has been made, so handlers already see the
 * new contents. Add goes through Insert, and both ways of removing an item end in Removed, so the
 * specific event comes before onChanged. Clear raises onCleared once, without onRemoved for the
 * items. Handlers run inside the changing call: if one throws, the caller gets the exception and
 * the change stays.
 */
using System;
using System.Collections;
using System.Collections.Generic;

namespace Veltra.Collections;

/// <summary>A list that raises events for its changes, and none for a call that changes nothing.</summary>
public sealed class ObservableList<T> : IObservableList<T>
{
    readonly List<T> _list = [];

    public event Action? onChanged, onCleared;
    public event Action<T>? onAdded, onRemoved;
    public event Action<int, T>? onReplaced;

    event Action<T, T>? IObservableCollection<T>.onReplaced
    {
        add => throw new NotImplementedException("A list tells of replacements by position");
        remove => throw new NotImplementedException("A list tells of replacements by position");
    }

    public int Count => _list.Count;
    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => _list[index];
        set
        {
            var old = _list[index];
            _list[index] = value;
            // The new value is stored even when it equals the old one; only the events are left
            // out. Replacing 5 with 5 is silent, 5 with 6 raises both.
            if (EqualityComparer<T>.Default.Equals(old, value)) return;
            onReplaced?.Invoke(index, value);
            onChanged?.Invoke();
        }
    }

    public void Add(T item) => Insert(Count, item);

    public void Insert(int index, T item)
    {
        _list.Insert(index, item);
        onAdded?.Invoke(item);
        onChanged?.Invoke();
    }

    public bool Remove(T item)
    {
        if (!_list.Remove(item)) return false;
        // Handlers get the caller's item, which may be another instance that equals the stored
        // one.
        Removed(item);
        return true;
    }

    /// <summary>A position behind the last item is ignored.</summary>
    public void RemoveAt(int index)
    {
        // With 3 items, index 3 is ignored, but -1 passes this test and the list's indexer throws.
        if (index >= Count) return;
        var item = _list[index];
        _list.RemoveAt(index);
        Removed(item);
    }

    public void Clear()
    {
        if (Count == 0) return;
        _list.Clear();
        onCleared?.Invoke();
        onChanged?.Invoke();
    }

    public bool Contains(T item) => _list.Contains(item);
    public int IndexOf(T item) => _list.IndexOf(item);
    public void CopyTo(T[] array, int arrayIndex) => _list.CopyTo(array, arrayIndex);
    public IEnumerator<T> GetEnumerator() => _list.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void Removed(T item)
    {
        onRemoved?.Invoke(item);
        onChanged?.Invoke();
    }
}
