namespace Engine;

/// <summary>A part of a <see cref="PlayableGraph"/>: a clip, or a mixture of others.</summary>
public abstract class Playable
{
    private protected Playhead Head;
    bool _destroyed;

    private protected Playable(PlayableGraph graph) => Graph = graph;

    public PlayableGraph Graph { get; }
    public bool IsValid => !_destroyed && Graph.IsValid;
    public bool IsPlaying { get; private set; } = true;

    /// <summary>In seconds; it keeps rising past the end of a clip. A time that is set is shown once before it advances.</summary>
    public float Time { get => (float)Head.Time; set => Head.Time = value; }

    public float Speed { get; set; } = 1;

    /// <summary>The mixer that it is connected to, or null.</summary>
    internal MixerPlayable? Mixer { get; set; }

    public void Play() => IsPlaying = true;
    public void Pause() => IsPlaying = false;

    /// <summary>Leaves the input that it is connected to empty.</summary>
    public void Destroy()
    {
        Mixer?.Disconnect(this);
        _destroyed = true;
    }

    /// <summary>Advances by some seconds. The clips' events are sent to the listener, unless that is null.</summary>
    internal void Advance(double seconds, SceneObject? listener)
    {
        if (IsPlaying) Move(seconds * Speed, listener);
    }

    private protected abstract void Move(double by, SceneObject? listener);

    internal abstract void Show(Pose pose, float weight);
}
