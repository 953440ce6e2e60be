using System.Collections.Concurrent;

namespace Veltra;

/// <summary>Messages from any thread on their way to the <see cref="AsyncManager"/>.</summary>
public sealed class SystemMessageQueue : Singleton<SystemMessageQueue>
{
    readonly ConcurrentQueue<IInternalMessage> _messageQueue = [];

    public void Offer(IInternalMessage message) => _messageQueue.Enqueue(message);

    /// <summary>Removes and returns the oldest message; null when the queue is empty.</summary>
    public IInternalMessage? Poll() => _messageQueue.TryDequeue(out var oldest) ? oldest : null;

    public int GetCount() => _messageQueue.Count;
}
