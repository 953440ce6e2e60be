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

    internal Timer(Timers.Callback? cb, bool loop, Timers.CallbackWithTime? cbt, bool releaseAfterStop)
    {
        m_funcCallback = cb;
        m_loop = loop;
        m_funcCallbackWithTime = cbt;
        m_releaseWhenStop = releaseAfterStop;
    }

    public void Start(float triggleTime)
    {
        m_TriggleTime = triggleTime;
        m_time = WallClock.Seconds + triggleTime;
    }

    /// <summary>When it is started again after this, it neither loops nor releases itself.</summary>
    public void Stop()
    {
        m_time = Never;
        m_loop = false;
        m_releaseWhenStop = false;
    }

    /// <summary>Runs the callbacks; returns whether the timer is to be removed.</summary>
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
