using System.Collections.Generic;

namespace EmojiUI;

/// <summary>Lends out queues, as <see cref="ListPool{T}"/> does lists. Not used.</summary>
static class QueuePool<T>
{
    [KZ.Lasting("Holds only empty queues")]
    static readonly ObjectPool<Queue<T>> s_queues = new(null, static queue => queue.Clear());

    public static Queue<T> Get() => s_queues.Get();

    public static void Release(Queue<T> queue) => s_queues.Release(queue);
}
