using System.Collections.Generic;

namespace Veltra;

/// <summary>A queue with an optional lock, for use by several threads. Dequeue never blocks to wait for an item.</summary>
public sealed class QueueBlockable<T>
{
    const int FirstCapacity = 1024;

    Queue<T> _queue = [];
    bool _isLock;

    /// <summary>Starts over with an empty queue.</summary>
    public void Initialize(bool isLock)
    {
        _isLock = isLock;
        _queue = new(FirstCapacity);
    }

    public bool Enqueue(T message)
    {
        if (!_isLock) return Append(message);
        lock (_queue) return Append(message);
    }

    /// <summary>The oldest item; the default value when there is none.</summary>
    public T? Dequeue()
    {
        if (!_isLock) return Take();
        lock (_queue) return Take();
    }

    bool Append(T message)
    {
        if (_queue.Count == int.MaxValue) return false;
        _queue.Enqueue(message);
        return true;
    }

    T? Take() => _queue.TryDequeue(out var oldest) ? oldest : default;
}
