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

    /// <summary>Moves on, and tells the listener what happens in the clip on the way, if there are both. The clip goes on after its end as it says itself, if nothing else is wanted.</summary>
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
