using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Clips and mixtures of them, put together by code and shown on animators, where they cover what lies beneath. It runs in
/// game time once it is played; one that is driven by hand shows only while it is evaluated again and again.
/// </summary>
public sealed class PlayableGraph
{
    readonly List<PlayableOutput> _outputs = [];

    public PlayableGraph(string name, bool byHand = false)
    {
        (Name, ByHand) = (name, byHand);
        Animations.Add(this);
    }

    public string Name { get; }
    public bool ByHand { get; }

    /// <summary>True until it is destroyed, or until the first animation phase after its last animator was.</summary>
    public bool IsValid { get; private set; } = true;

    public bool IsPlaying { get; private set; }

    /// <summary>Whether it has outputs and all their animators are destroyed.</summary>
    internal bool HasLostItsAnimators => _outputs.Count > 0 && !_outputs.Exists(static output => output.Animator);

    public void Play() => IsPlaying = IsValid;
    public void Stop() => IsPlaying = false;

    /// <summary>Ends all its parts as well. The animators keep their last pose until something else moves them.</summary>
    public void Destroy()
    {
        if (!IsValid) return;
        IsValid = IsPlaying = false;
        foreach (var output in _outputs) output.Animator.Outputs.Remove(output);
        Animations.Remove(this);
    }

    public ClipPlayable AddClip(AnimationClip? clip) => new(Living, clip);
    public MixerPlayable AddMixer(int inputs = 0, bool normalized = false) => new(Living, inputs, normalized);

    public PlayableOutput AddOutput(string name, Animator animator)
    {
        var output = new PlayableOutput(Living, name, animator);
        _outputs.Add(output);
        animator.Outputs.Add(output);
        return output;
    }

    /// <summary>Moves on by some seconds and shows the pose at once. The next animation phase keeps it.</summary>
    public void Evaluate(float seconds = 0)
    {
        if (!IsValid) return;
        // What was just made or set to a time would otherwise stay there.
        Advance(0);
        Advance(seconds);
        foreach (var output in _outputs) output.MarkEvaluated();
        // Setting a member can call anything, also what adds an output here.
        for (var i = 0; i < _outputs.Count; i++)
            if (_outputs[i].Animator) _outputs[i].Animator.Show();
        Animations.SendEvents();
    }

    internal void Advance(double seconds)
    {
        foreach (var output in _outputs)
            if (output.Source is { IsValid: true } source) source.Advance(seconds, output.Animator ? output.Animator.Object : null);
    }

    PlayableGraph Living => IsValid ? this : throw new InvalidOperationException($"{Name} has been destroyed but is still being used");
}
