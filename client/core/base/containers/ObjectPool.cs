using System;
using System.Collections.Generic;

namespace Veltra.Core;

/// <summary>Keeps released objects for reuse. It never creates one.</summary>
public sealed class ObjectPool<T>(Action<T>? actionOnGet, Action<T>? actionOnRelease)
{
    readonly Queue<T> m_AvailableObjects = [];

    /// <summary>Maintained by the code that creates the objects.</summary>
    public int CountAll { get; set; }

    public int CountInActive => m_AvailableObjects.Count;
    public int CountActive => CountAll - CountInActive;

    /// <summary>Takes out the one that was released first; the default value when none is free.</summary>
    public T? Get()
    {
        if (m_AvailableObjects.TryDequeue(out var free)) actionOnGet?.Invoke(free);
        return free;
    }

    public void Release(T element)
    {
        actionOnRelease?.Invoke(element);
        m_AvailableObjects.Enqueue(element);
    }
}
