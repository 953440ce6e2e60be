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
    // The overhead is what a message's objects take besides its body.
    const int MaxWaitingBytes = 16 << 20, MessageOverhead = 128, MaxMillisecondsPerFrame = 50;

    protected readonly LoopByteBuffer m_recvBuffer;
    protected Session? _Session;

    readonly Lock _QueueLock = new();
    readonly Queue<(T Item, int Size)> _Queue0 = [];
    volatile int _QueueCount;
    long _waitingBytes;

    protected Receiver() => m_recvBuffer = new(GetBufferSize());

    /// <summary>Raised for each complete message. While there is no listener, messages stay queued.</summary>
    public event Action<T>? OnReceived;

    public virtual bool LimitReached => false;

    public bool HasMessages => _QueueCount > 0 && OnReceived != null;

    public bool IsFull
    {
        get { lock (_QueueLock) return _waitingBytes > MaxWaitingBytes; }
    }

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

    /// <summary>
    /// Delivers the messages that are waiting now, not those that arrive meanwhile, and stops after 50 ms. The next frame goes on.
    /// </summary>
    public virtual void Update()
    {
        int left = _QueueCount;
        if (left == 0) return;
        long began = Session.Clock.GetTimestamp();
        while (left-- > 0 && OnReceived is { } listeners && _Dequeue(out var item))
        {
            listeners(item);
            if (Session.Clock.GetElapsedTime(began).TotalMilliseconds >= MaxMillisecondsPerFrame) return;
        }
    }

    public void DropMessages()
    {
        lock (_QueueLock)
        {
            _Queue0.Clear();
            _QueueCount = 0;
            _waitingBytes = 0;
        }
    }

    /// <param name="bodySize">In bytes; counts towards <see cref="IsFull"/>.</param>
    protected void Enqueue(T item, int bodySize)
    {
        lock (_QueueLock)
        {
            _Queue0.Enqueue((item, bodySize + MessageOverhead));
            _QueueCount = _Queue0.Count;
            _waitingBytes += bodySize + MessageOverhead;
        }
    }

    bool _Dequeue([MaybeNullWhen(false)] out T item)
    {
        lock (_QueueLock)
        {
            bool any = _Queue0.TryDequeue(out var first);
            _QueueCount = _Queue0.Count;
            _waitingBytes -= first.Size;
            item = first.Item;
            return any;
        }
    }
}
