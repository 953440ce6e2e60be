using System.Collections.Generic;

namespace Engine;

/// <summary>A layer of a controller as one animator plays it. A requested state begins in the next animation phase.</summary>
sealed class PlayedLayer(AnimatorLayer layer)
{
    sealed class Run(AnimatorState state, float fadeSeconds)
    {
        public readonly AnimatorState State = state;
        public Playhead Head, Fade;
        public PosedClip? Posed;

        public float Share => Fade.Time < fadeSeconds ? (float)Fade.Time / fadeSeconds : 1;
    }

    /// <summary>The current state, and over it those that are being faded in.</summary>
    readonly List<Run> _runs = [];

    (AnimatorState State, float Seconds, float Share)? _wanted;

    public float Weight { get; set; } = layer.weight;

    public LayerState Current => _runs.Count > 0 ? new(_runs[0].State, _runs[0].Head.Time) : default;

    /// <summary>
    /// Requests a fade to a state, lasting the seconds plus the share of the current state's length. False when there is no such state.
    /// </summary>
    public bool Want(string name, float seconds, float share)
    {
        if (Find(name) is not { } state) return false;
        _wanted = (state, seconds, share);
        return true;
    }

    public AnimatorState? Find(string name)
    {
        foreach (var state in layer.states)
            if (state.name == name) return state;
        return null;
    }

    public void Advance(float seconds, float speed, SceneObject listener)
    {
        if (_wanted is var (state, fade, share)) _runs.Add(new(state, fade + share * Current.Length));
        else if (_runs.Count == 0 && layer.states.Length > 0) _runs.Add(new(layer.states[0], 0));
        _wanted = null;
        var current = 0;
        for (var i = 0; i < _runs.Count; i++)
        {
            var run = _runs[i];
            run.Head.Move(seconds * speed * run.State.speed, run.State.clip, listener);
            run.Fade.Move(seconds);
            if (run.Share == 1) current = i;
        }
        _runs.RemoveRange(0, current);
    }

    public void Show(Pose pose)
    {
        var left = Weight;
        for (var i = _runs.Count - 1; i >= 0; i--)
        {
            var run = _runs[i];
            var share = i == 0 ? left : left * run.Share;
            left -= share;
            if (!run.State.clip) continue;
            run.Posed ??= pose.Find(run.State.clip);
            pose.Add(run.Posed, run.State.clip.Within(run.Head.Time, run.State.clip.Wrap), share);
        }
    }
}
