using System;

namespace Engine;

/// <summary>
/// Something that runs on an object for a time. Its time passes only while the object is active, and it ends silently with it.
/// In the frame of its start it only shows its beginning; time counts from the next one.
/// </summary>
public abstract class Tween
{
    double _time;
    int _startFrame;
    bool _ended;

    /// <summary>Whether it is in the list of running tweens, which drops a stopped one at the end of its next walk.</summary>
    internal bool Listed;

    private protected Tween(SceneObject o) => Object = o;

    public SceneObject Object { get; private protected set; }

    /// <summary>False once it is killed: nothing starts it again.</summary>
    public bool IsAlive { get; private set; } = true;

    public bool IsPlaying { get; private set; }

    /// <summary>Raised in each frame in which it runs, in the last one before <see cref="Completed"/>.</summary>
    public event Action? Stepped;

    /// <summary>Raised when the end is shown.</summary>
    public event Action? Completed;

    public event Action? Rewound;

    internal virtual float Delay => 0;

    /// <summary>Without the delay; may be infinite.</summary>
    internal abstract double Length { get; }

    private protected virtual bool OnRealTime => false;

    /// <summary>True when it has nothing to show; it may then end in the frame of its start.</summary>
    private protected virtual bool IsEmpty => false;

    bool AtEnd => _time >= Delay + Length - Time.Rounding && (Time.Frame > _startFrame || IsEmpty);

    /// <summary>Goes on from where it stands, from the start if it has ended.</summary>
    public void Play()
    {
        if (!IsAlive || IsPlaying) return;
        if (_ended) ToStart();
        IsPlaying = true;
        _startFrame = Time.Frame;
        Tweens.Join(this);
    }

    /// <summary>Plays from the start, with the delay.</summary>
    public void Restart()
    {
        if (!IsAlive) return;
        Stop();
        Play();
    }

    /// <summary>Goes back to the start and stays there; the next play waits for the delay again.</summary>
    public void Rewind()
    {
        if (!IsAlive) return;
        Stop();
        Listeners.Tell(Rewound, Object);
    }

    /// <summary>Shows the end now, inside this call.</summary>
    public void Complete()
    {
        if (!IsAlive || _ended || !Object) return;
        _time = Delay + Length;
        TryShow(Length, true);
        End();
    }

    /// <summary>Stops it for good where it stands. No event is raised.</summary>
    public void Kill() => IsAlive = IsPlaying = false;

    internal void Step()
    {
        if (!Object) Kill();
        if (!IsPlaying || !Object.ActiveInScene) return;
        if (Time.Frame > _startFrame) _time += OnRealTime ? Time.RealDelta : Time.Delta;
        MoveTo(_time);
    }

    /// <summary>Shows the state at a time since the start, delay included, and ends when that is the end.</summary>
    internal void MoveTo(double time)
    {
        _time = time;
        if (_ended || !IsAlive || !Object || time < Delay) return;
        TryShow(Math.Min(time - Delay, Length), AtEnd);
        Listeners.Tell(Stepped, Object);
        // The listeners may have completed, restarted or killed it.
        if (!_ended && IsAlive && Object && AtEnd) End();
    }

    /// <summary>Stops at the start and shows it, if it was ever shown.</summary>
    internal void Stop()
    {
        IsPlaying = false;
        _startFrame = Time.Frame;
        ToStart();
    }

    /// <summary>Shows the state at a time between 0 and the length. One without length shows its start there until it ends.</summary>
    private protected abstract void Show(double time, bool end);

    private protected abstract void ShowStart();

    /// <summary>Resets a finished tween. Only for pooled ones, to which no caller has a reference.</summary>
    private protected void Reuse(SceneObject o, Action? completed)
    {
        Object = o;
        IsAlive = true;
        IsPlaying = _ended = false;
        _time = 0;
        Completed = completed;
    }

    void ToStart()
    {
        _time = 0;
        _ended = false;
        if (Object) ShowStart();
    }

    void End()
    {
        IsPlaying = false;
        _ended = true;
        Listeners.Tell(Completed, Object);
    }

    void TryShow(double time, bool end)
    {
        try { Show(time, end); }
        catch (Exception e) { Log.Exception(e, Object.Path); }
    }
}
