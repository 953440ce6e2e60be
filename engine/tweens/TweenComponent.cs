using Engine.Events;

namespace Engine;

/// <summary>
/// A tween that a template describes. It works whether the component is enabled or not; the fields are read when the tween
/// is made, which is when it is first needed, and as it runs.
/// </summary>
public sealed class TweenComponent : Behaviour
{
    /// <summary>The object to animate; null for its own.</summary>
    [Saved("target")] public SceneObject? Target;

    /// <summary>The component to animate; null for the target's transform or, for a fade, its group or picture.</summary>
    [Saved("part")] public Component? Part;

    [Saved("id")] public string Id = "";
    [Saved("kind")] public TweenKind Kind;

    /// <summary>Where a move or rotation ends, in degrees for the latter.</summary>
    [Saved("vector")] public Vector3 Vector;

    /// <summary>Where a fade ends or, for all three axes, a change of scale.</summary>
    [Saved("number")] public float Number;

    [Saved("rotationMode")] public RotationMode RotationMode;
    [Saved("duration")] public float Duration = 0.5f;
    [Saved("delay")] public float Delay;
    [Saved("ease")] public Ease Ease;

    /// <summary>Runs from the given value to the current one.</summary>
    [Saved("from")] public bool From;

    /// <summary>The given value is added to the current one.</summary>
    [Saved("relative")] public bool Relative;

    /// <summary>-1 repeats for ever, each time from the start.</summary>
    [Saved("loops")] public int Loops;

    [Saved("realTime")] public bool RealTime;

    /// <summary>Starts by itself when it is first switched on.</summary>
    [Saved("autoPlay")] public bool AutoPlay;

    /// <summary>Forgets its tween at the end: the next play starts from the values found then.</summary>
    [Saved("autoKill")] public bool AutoKill;

    [Saved("onEnd")] public WiredEvent OnEnd = new();

    Tween? _tween;
    bool _played;

    /// <summary>Made on first use. One that runs from a value shows it at once.</summary>
    public Tween Tween
    {
        get
        {
            if (_tween is { IsAlive: true }) return _tween;
            _tween = new ComponentTween(this, Animated);
            _tween.Completed += Finish;
            return _tween;
        }
    }

    /// <summary>Whether its tween has shown something, by which its start and end values were fixed.</summary>
    public bool HasShown => _tween is ComponentTween { IsAlive: true, IsFixed: true };

    internal SceneObject Animated => ReferenceEquals(Target, null) ? Object : Target;

    [Message] public void Play() => Tween.Play();
    [Message] public void Restart() => Tween.Restart();
    [Message] public void Rewind() => _tween?.Rewind();
    [Message] public void Complete() => _tween?.Complete();
    [Message] public void Kill() => _tween?.Kill();

    internal override void OnCreated() => Tweens.Join(this);

    internal override void OnSwitchedOn()
    {
        if (!AutoPlay || _played) return;
        _played = true;
        Play();
    }

    internal override void OnRemoved()
    {
        Kill();
        Tweens.Leave(this);
    }

    void Finish()
    {
        if (AutoKill) Kill();
        OnEnd.Invoke();
    }
}
