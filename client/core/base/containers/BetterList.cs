using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>A growing array with a public buffer. It never shrinks by itself, and ignores indexes outside its items.</summary>
public sealed class BetterList<T>
{
    const int LeastCapacity = 32;

    /// <summary>Returns more than 0 when the left item sorts after the right one.</summary>
    public delegate int CompareFunc(T left, T right);

    /// <summary>Null until the first item is added. Beyond <see cref="size"/> it may still hold cleared items.</summary>
    public T[]? buffer;

    public int size;

    /// <summary>Bounded by the capacity, not by <see cref="size"/>.</summary>
    public T this[int i]
    {
        get => Slots[i];
        set => Slots[i] = value;
    }

    T[] Slots => buffer ?? [];

    public void Add(T item)
    {
        if (size == Slots.Length) Array.Resize(ref buffer, Math.Max(2 * size, LeastCapacity));
        Slots[size++] = item;
    }

    /// <summary>With an index outside the items, the item is appended.</summary>
    public void Insert(int index, T item)
    {
        Add(item);
        if (!Holds(index)) return;
        Array.Copy(Slots, index, Slots, index + 1, size - 1 - index);
        Slots[index] = item;
    }

    public void RemoveAt(int index)
    {
        if (!Holds(index)) return;
        Array.Copy(Slots, index + 1, Slots, index, --size - index);
        Slots[size] = default!;
    }

    public bool Remove(T item)
    {
        var index = IndexOf(item);
        RemoveAt(index);
        return index >= 0;
    }

    /// <summary>Takes the last item out; the default value when there is none.</summary>
    public T? Pop()
    {
        if (size == 0) return default;
        var last = Slots[size - 1];
        RemoveAt(size - 1);
        return last;
    }

    public bool Contains(T item) => IndexOf(item) >= 0;

    public int IndexOf(T item) => Array.IndexOf(Slots, item, 0, size);

    public void Clear() => size = 0;

    public void Release()
    {
        buffer = null;
        size = 0;
    }

    /// <summary>Trims the buffer to size and returns it, not a copy; null for an empty list.</summary>
    public T[]? ToArray()
    {
        if (size == 0) buffer = null;
        else Array.Resize(ref buffer, size);
        return buffer;
    }

    /// <summary>A stable insertion sort, meant for short lists.</summary>
    public void Sort(CompareFunc compare)
    {
        var items = Slots;
        for (var next = 1; next < size; next++)
            for (var i = next; i > 0 && compare(items[i - 1], items[i]) > 0; i--)
                (items[i - 1], items[i]) = (items[i], items[i - 1]);
    }

    /// <summary>Also visits items that are added during the enumeration.</summary>
    public IEnumerator<T> GetEnumerator()
    {
        for (var i = 0; i < size; i++) yield return Slots[i];
    }

    bool Holds(int index) => index >= 0 && index < size;
}
