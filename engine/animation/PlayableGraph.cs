using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Clips and mixers that code puts together and shows on animators, on top of their controllers. Once played, a graph runs in
/// game time. One that is driven manually shows only in the frames in which it is evaluated.
/// </summary>
public sealed class PlayableGraph
{
    readonly List<PlayableOutput> _outputs = [];

    public PlayableGraph(string name, bool byHand = false)
    {
        Name = name;
        ByHand = byHand;
        Animations.Add(this);
    }

    public string Name { get; }
    public bool ByHand { get; }

    /// <summary>
    /// True until it is destroyed, which also happens in the first animation phase after its last animator's destruction.
    /// </summary>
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

    /// <summary>Advances by some seconds and applies the pose at once. The next animation phase keeps it.</summary>
    public void Evaluate(float seconds = 0)
    {
        if (!IsValid) return;
        // A playhead that is new or was just set ignores its first move, so that move is made here.
        Advance(0);
        Advance(seconds);
        foreach (var output in _outputs) output.MarkEvaluated();
        // Loops by index: setting a member can run any code, which may add an output.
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
