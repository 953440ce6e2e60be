using System.Collections.Generic;

namespace Veltra;

/// <summary>The framework's timers, in real time. They are updated once a frame while an <see cref="AppRoot"/> exists.</summary>
public sealed class Timers : Singleton<Timers>
{
    public delegate void Callback();

    /// <summary>Called in each pass before the timer is due, with the seconds that are left as a negative number.</summary>
    public delegate void CallbackWithTime(float time);

    readonly LinkedList<Timer> m_Timers = [];

    // The next node of the running pass; a field, so that a callback can remove any timer.
    LinkedListNode<Timer>? _next;

    /// <param name="releaseAfterStop">Removes the timer when it has fired for the first time, even one that loops.</param>
    public Timer Create(Callback? cb, bool loop = false, CallbackWithTime? cbt = null, bool releaseAfterStop = false) =>
        m_Timers.AddLast(new Timer(cb, loop, cbt, releaseAfterStop)).Value;

    public void Destory(Timer timer)
    {
        if (_next?.Value == timer) _next = _next.Next;
        m_Timers.Remove(timer);
    }

    public void Update()
    {
        for (var node = m_Timers.First; node is not null; node = _next)
        {
            _next = node.Next;
            if (node.Value.Update()) Destory(node.Value);
        }
    }
}
