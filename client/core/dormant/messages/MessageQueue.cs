namespace Veltra.Framework;

/// <summary>Messages between any threads, in their order.</summary>
public sealed class MessageQueue : Singleton<MessageQueue>
{
    readonly QueueBlockable<IMessage> _queue = new();

    MessageQueue() => _queue.Initialize(isLock: true);

    public void Enqueue(IMessage msg) => _queue.Enqueue(msg);

    /// <summary>The oldest message; null at once when there is none.</summary>
    public IMessage? Dequeue() => _queue.Dequeue();
}
