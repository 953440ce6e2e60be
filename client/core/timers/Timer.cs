using KZ;

namespace Veltra;

/// <summary>One of the <see cref="Timers"/>. It does nothing until it is started.</summary>
public sealed class Timer
{
    const double Never = float.MaxValue;

    readonly Timers.Callback? m_funcCallback;
    readonly Timers.CallbackWithTime? m_funcCallbackWithTime;
    double m_time = Never;
    float m_TriggleTime;
    bool m_loop, m_releaseWhenStop;

    internal Timer(Timers.Callback? cb, bool loop, Timers.CallbackWithTime? cbt, bool releaseAfterStop) =>
        (m_funcCallback, m_loop, m_funcCallbackWithTime, m_releaseWhenStop) = (cb, loop, cbt, releaseAfterStop);

    public void Start(float triggleTime) => (m_TriggleTime, m_time) = (triggleTime, WallClock.Seconds + triggleTime);

    /// <summary>Started again, it neither loops nor releases itself.</summary>
    public void Stop() => (m_time, m_loop, m_releaseWhenStop) = (Never, false, false);

    /// <summary>Whether it is to be removed.</summary>
    public bool Update()
    {
        var now = WallClock.Seconds;
        if (now < m_time)
        {
            m_funcCallbackWithTime?.Invoke((float)(now - m_time));
            return false;
        }
        m_time = m_loop ? now + m_TriggleTime : Never;
        if (m_funcCallback is null) return false;
        m_funcCallback();
        return m_releaseWhenStop;
    }
}
