using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Threading;
using Assets.Veltra.Framework.Network;
using Veltra.Framework.Buffer;

namespace Veltra.Framework.Network;

/// <summary>Takes in bytes on the socket's thread and hands finished messages to listeners on the main thread.</summary>
public abstract class Receiver<T> : IOInterface, IStateful
{
    protected readonly LoopByteBuffer m_recvBuffer;
    protected Session? _Session;

    readonly Lock _QueueLock = new();
    readonly Queue<T> _Queue0 = [];
    volatile int _QueueCount;

    protected Receiver() => m_recvBuffer = new(GetBufferSize());

    /// <summary>Raised for each complete message. While there is no listener, messages stay queued.</summary>
    public event Action<T>? OnReceived;

    public virtual bool LimitReached => false;

    protected abstract void Serialize();

    protected abstract void DeSerialize();

    public abstract int GetBufferSize();

    public virtual void Init(Session session)
    {
        _Session = session;
        m_recvBuffer.Reset();
    }

    public virtual bool ReceiveBytes(byte[] bytes, int count)
    {
        m_recvBuffer.WriteBytes(bytes, count);
        DeSerialize();
        return true;
    }

    public virtual void Update()
    {
        while (_QueueCount > 0 && OnReceived is { } listeners && _Dequeue(out var item)) listeners(item);
    }

    public void DropMessages()
    {
        lock (_QueueLock)
        {
            _Queue0.Clear();
            _QueueCount = 0;
        }
    }

    protected void Enqueue(T item)
    {
        lock (_QueueLock)
        {
            _Queue0.Enqueue(item);
            _QueueCount = _Queue0.Count;
        }
    }

    bool _Dequeue([MaybeNullWhen(false)] out T item)
    {
        lock (_QueueLock)
        {
            bool any = _Queue0.TryDequeue(out item);
            _QueueCount = _Queue0.Count;
            return any;
        }
    }
}
