namespace Engine;

/// <summary>A clip as a <see cref="ClipPlayer"/> plays it.</summary>
public sealed class ClipState : TrackedReference
{
    readonly string? _name;
    Playhead _head;

    /// <summary>It ran out, and nobody has set its time since.</summary>
    bool _ranOut;

    WrapMode? _wrap;
    PosedClip? _posed;

    internal ClipState(AnimationClip clip, string? name) => (Clip, _name) = (clip, name);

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
        set => (_head.Time, _ranOut) = (value, false);
    }

    /// <summary>1 at the end of the clip.</summary>
    public float NormalizedTime { get => Clip.ShareOf(_head.Time); set => Time = value * Length; }

    public float Length => Clip.Length;

    /// <summary>How it goes on after its end; as the clip says, until it is set.</summary>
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

    /// <summary>Moves on and shows where it stands, the end included.</summary>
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
            (IsPlaying, _ranOut) = (false, true);
        }
        _posed ??= pose.Find(Clip);
        pose.Add(_posed, Clip.Within(_head.Time, Wrap), 1);
    }
}
