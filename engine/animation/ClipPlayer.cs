using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Plays clips by name on its object and those below it. A clip that has ended leaves everything as it was at its end.
/// Switching the object off stops them.
/// </summary>
public sealed class ClipPlayer : Behaviour, IAnimated
{
    [Saved("clips")] AnimationClip?[] _clips = [];

    List<ClipState>? _states;
    Pose? _pose;

    /// <summary>What is played when no name is given.</summary>
    [Saved("clip")] public AnimationClip? Clip { get; set; }

    /// <summary>Whether <see cref="Clip"/> is played as soon as the object is active.</summary>
    [Saved("playAutomatically")] public bool PlayAutomatically { get; set; } = true;

    /// <summary>In the order in which the clips were written or added.</summary>
    public IReadOnlyList<ClipState> States => List;

    /// <summary>Null when there is no clip of that name.</summary>
    public ClipState? this[string name]
    {
        get
        {
            foreach (var state in List)
                if (state.Name == name) return state;
            return null;
        }
    }

    public bool IsPlaying
    {
        get
        {
            foreach (var state in List)
                if (state.IsPlaying) return true;
            return false;
        }
    }

    /// <summary>Adds a clip under a name, replacing any other clip of that name.</summary>
    public ClipState Add(AnimationClip clip, string name)
    {
        var place = List.FindIndex(s => s.Name == name);
        if (place >= 0 && ReferenceEquals(List[place].Clip, clip)) return List[place];
        var state = new ClipState(clip, name);
        if (place < 0) List.Add(state);
        else List[place] = state;
        return state;
    }

    /// <summary>Plays <see cref="Clip"/>. False when there is none.</summary>
    public bool Play() => Clip && Play(List.Find(s => ReferenceEquals(s.Clip, Clip)) ?? Add(Clip, Clip.Name), PlayMode.StopOthers);

    /// <summary>
    /// Starts a clip at its current time, or from its beginning if it has run out. Returns false and changes nothing when there is no
    /// clip of that name.
    /// </summary>
    public bool Play(string name, PlayMode mode = PlayMode.StopOthers)
    {
        if (this[name] is { } state) return Play(state, mode);
        Log.Warning($"{Describe()}: there is no clip '{name}'");
        return false;
    }

    /// <summary>Stops all clips and takes them back to their beginning. What they have moved stays as it is.</summary>
    public void Stop()
    {
        foreach (var state in List) state.Stop();
    }

    /// <summary>Takes all clips back to their beginning. Those that play go on from there.</summary>
    public void Rewind()
    {
        foreach (var state in List) state.Time = 0;
    }

    void IAnimated.Animate(float seconds)
    {
        if (!IsPlaying) return;
        _pose ??= new(this);
        for (var i = List.Count - 1; i >= 0; i--)
        {
            if (!List[i].IsPlaying) continue;
            _pose.NextLayer();
            List[i].Play(seconds, _pose, Owner);
        }
        _pose.Apply(restore: false);
    }

    internal override void OnSwitchedOn()
    {
        Animations.Add(this);
        if (PlayAutomatically && !IsPlaying) Play();
    }

    internal override void OnSwitchedOff() => Animations.Remove(this);
    internal override void OnHidden() => Stop();

    List<ClipState> List
    {
        get
        {
            if (_states is not null) return _states;
            _states = [];
            foreach (var clip in _clips)
                if (!ReferenceEquals(clip, null)) _states.Add(new(clip, null));
            if (Clip && !Array.Exists(_clips, c => ReferenceEquals(c, Clip))) _states.Add(new(Clip, null));
            return _states;
        }
    }

    bool Play(ClipState state, PlayMode mode)
    {
        foreach (var other in List)
            if (mode == PlayMode.StopOthers && other != state) other.Stop();
        state.Start();
        return true;
    }
}
