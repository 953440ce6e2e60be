namespace Engine;

/// <summary>Where something that plays has got to. A time that was just set is shown as it is; from then on it moves.</summary>
struct Playhead
{
    double _time;
    bool _moves;

    public double Time
    {
        readonly get => _time;
        set => (_time, _moves) = (value, false);
    }

    /// <summary>Moves on, and tells the listener, if there is one, what happens in the clip on the way.</summary>
    public void Move(double by, AnimationClip? clip = null, WrapMode wrap = WrapMode.Hold, SceneObject? listener = null)
    {
        if (!_moves)
        {
            _moves = true;
            if (listener) clip!.TellStart(_time, wrap, listener);
            return;
        }
        var from = _time;
        _time += by;
        if (listener) clip!.Tell(from, _time, wrap, listener);
    }
}
