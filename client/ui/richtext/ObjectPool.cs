using System;
using System.Collections.Generic;

namespace EmojiUI;

/// <summary>Hands out the object that was returned last, and makes one when none is free.</summary>
sealed class ObjectPool<T>(Action<T>? onGet, Action<T>? onRelease) where T : class, new()
{
    readonly Stack<T> _free = [];

    /// <summary>How many it has made.</summary>
    public int countAll { get; private set; }

    public int countInactive => _free.Count;
    public int countActive => countAll - countInactive;

    public T Get()
    {
        if (!_free.TryPop(out var element))
        {
            element = new();
            countAll++;
        }
        onGet?.Invoke(element);
        return element;
    }

    /// <summary>An object that is in the pool already isn't kept a second time: two users would share it.</summary>
    public void Release(T element)
    {
        foreach (var free in _free)
        {
            if (!ReferenceEquals(free, element)) continue;
            KZ.Logger.LogErr("Internal error. Trying to destroy object that is already released to pool.");
            return;
        }
        onRelease?.Invoke(element);
        _free.Push(element);
    }
}
