namespace Engine;

/// <summary>A clip as a <see cref="ClipPlayer"/> plays it.</summary>
public sealed class ClipState : TrackedReference
{
    readonly string? _name;
    Playhead _head;

    /// <summary>True when the clip has played to its end and its time hasn't been set since.</summary>
    bool _ranOut;

    WrapMode? _wrap;
    PosedClip? _posed;

    internal ClipState(AnimationClip clip, string? name)
    {
        Clip = clip;
        _name = name;
    }

    public string Name => _name ?? Clip.LastName;
    public AnimationClip Clip { get; }
    public bool IsPlaying { get; private set; }
    public override bool IsValid => Clip != null;

    /// <summary>Below 0 it plays backwards.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>In seconds. Playing starts here.</summary>
    public float Time
    {
        get => (float)_head.Time;
        set
        {
            _head.Time = value;
            _ranOut = false;
        }
    }

    /// <summary>1 at the end of the clip.</summary>
    public float NormalizedTime { get => Clip.ShareOf(_head.Time); set => Time = value * Length; }

    public float Length => Clip.Length;

    /// <summary>How it goes on after its end. Until it is set, the clip's own mode.</summary>
    public WrapMode Wrap { get => _wrap ?? Clip.Wrap; set => _wrap = value; }

    internal void Start()
    {
        if (IsPlaying) return;
        IsPlaying = true;
        Time = !_ranOut ? Time : Speed < 0 ? Length : 0;
    }

    internal void Stop()
    {
        IsPlaying = false;
        Time = 0;
    }

    /// <summary>Advances the time and adds the clip to the pose, also in the frame in which it ends.</summary>
    internal void Play(float seconds, Pose pose, SceneObject listener)
    {
        if (!Clip)
        {
            IsPlaying = false;
            return;
        }
        _head.Move(seconds * Speed, Clip, listener, Wrap);
        if (Wrap == WrapMode.Hold && (Speed > 0 && _head.Time >= Length || Speed < 0 && _head.Time <= 0))
        {
            Time = Speed > 0 ? Length : 0;
            IsPlaying = false;
            _ranOut = true;
        }
        _posed ??= pose.Find(Clip);
        pose.Add(_posed, Clip.Within(_head.Time, Wrap), 1);
    }
}
