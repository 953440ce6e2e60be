using System.Collections.Concurrent;

namespace Veltra;

/// <summary>Messages from any thread on their way to the <see cref="AsyncManager"/>.</summary>
public sealed class SystemMessageQueue : Singleton<SystemMessageQueue>
{
    readonly ConcurrentQueue<IInternalMessage> _messageQueue = [];

    public void Offer(IInternalMessage message) => _messageQueue.Enqueue(message);

    /// <summary>Takes the oldest message out; none when there is none.</summary>
    public IInternalMessage? Poll() => _messageQueue.TryDequeue(out var oldest) ? oldest : null;

    public int GetCount() => _messageQueue.Count;
}
