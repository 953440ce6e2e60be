namespace Engine;

/// <summary>A playing position. After the time is set, the first move leaves it as it is, so that this time is shown once.</summary>
struct Playhead
{
    double _time;
    bool _moves;

    public double Time
    {
        readonly get => _time;
        set
        {
            _time = value;
            _moves = false;
        }
    }

    /// <summary>
    /// Advances the time and, given a clip and a listener, queues the clip's events on the way. With a null <paramref name="wrap"/> the
    /// clip's own mode applies.
    /// </summary>
    public void Move(double by, AnimationClip? clip = null, SceneObject? listener = null, WrapMode? wrap = null)
    {
        if (!_moves)
        {
            _moves = true;
            if (clip && listener) clip.TellStart(_time, wrap ?? clip.Wrap, listener);
            return;
        }
        var from = _time;
        _time += by;
        if (clip && listener) clip.Tell(from, _time, wrap ?? clip.Wrap, listener);
    }
}
