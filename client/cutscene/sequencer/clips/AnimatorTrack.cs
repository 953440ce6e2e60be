using System.Collections.Generic;
using Engine;

namespace Reel.ActionClips;

/// <summary>
/// Plays the animation clips of its <see cref="PlayAnimatorClip"/>s on the actor's animator, mixed by their weights. The rest up to
/// a weight of 1 is the base clip or, without one, the figure's own animation.
/// </summary>
public sealed class AnimatorTrack : CutsceneTrack
{
    public AnimationClip? baseAnimationClip;
    public float basePlaybackSpeed = 1;

    /// <summary>Whether clips may turn the actor.</summary>
    public bool useRootMotion;

    /// <summary>The mixer's input of each clip. Input 0 is the base clip's.</summary>
    readonly Dictionary<PlayAnimatorClip, int> ports = [];

    readonly HashSet<PlayAnimatorClip> activeClips = [];

    MixerPlayable? _mixer;

    /// <summary>A clip that is over and still shows its last pose, until another one begins.</summary>
    PlayAnimatorClip? _held;

    /// <summary>
    /// The animator's <see cref="Animator.StartCount"/> when the held pose began. Once it has changed, the actor plays something else, and the
    /// pose ends. Null when the pose stays all the same.
    /// </summary>
    int? _heldSince;

    /// <summary>The animator of the actor or of the model below it.</summary>
    public Animator? animator { get; private set; }

    /// <summary>Begins to show a clip with its present weight.</summary>
    internal void Enable(PlayAnimatorClip clip)
    {
        if (Mixer is not { } mixer) return;
        if (_held) Disable(_held);
        activeClips.Add(clip);
        var port = ports[clip];
        if (mixer.GetInput(port) is not ClipPlayable playable || playable.Clip != clip.animationClip) Connect(mixer, port, clip.animationClip);
        Weigh(mixer, port, clip.GetClipWeight());
    }

    internal void Disable(PlayAnimatorClip clip)
    {
        if (_held == clip) _held = null;
        if (!activeClips.Remove(clip) || Mixer is not { } mixer) return;
        var port = ports[clip];
        mixer.SetWeight(port, 0);
        if (clip.IsMultipleClip) mixer.SetWeight(port + 1, 0);
        mixer.SetWeight(0, activeClips.Count == 0 ? 1 : 0);
    }

    /// <summary>Ends a clip, but keeps its last pose when no other clip shows.</summary>
    /// <param name="untilActorMoves">Whether the pose ends as soon as the actor is given another animation to play.</param>
    internal void Hold(PlayAnimatorClip clip, bool untilActorMoves = false)
    {
        // A clip without an animation has never begun to show, and the pose before it stays.
        if (!activeClips.Contains(clip)) return;
        if (activeClips.Count > 1)
        {
            Disable(clip);
            return;
        }
        _held = clip;
        _heldSince = untilActorMoves && animator ? animator.StartCount : null;
    }

    /// <summary>Sets the time and the weight of a clip's animation in the mixer.</summary>
    internal void Show(PlayAnimatorClip clip, float clipTime, float weight)
    {
        if (Mixer is not { } mixer || !activeClips.Contains(clip)) return;
        var port = ports[clip];
        if (clip.isAnimationClipDirty)
        {
            // The new animation takes the second input. For one update both show.
            clip.usingIndex = port + 1;
            clip.waitWeightTickCount = 1;
            Connect(mixer, clip.usingIndex, clip.animationClip);
            mixer.SetWeight(port, 0.5f);
            mixer.SetWeight(clip.usingIndex, 0.5f);
        }
        var input = clip.usingIndex > 0 ? clip.usingIndex : port;
        if (clip.waitWeightTickCount-- < 1)
        {
            if (input != port) mixer.SetWeight(port, 0);
            Weigh(mixer, input, weight);
        }
        mixer.GetInput(input)!.Time = clipTime;
    }

    // The graph exists only while the track plays, so that ended cutscenes cost their actors nothing.
    protected override void OnEnter() => CreateGraph();
    protected override void OnReverseEnter() => CreateGraph();
    protected override void OnExit() => DestroyGraph();
    protected override void OnReverse() => DestroyGraph();
    protected override void DestroyStep() => DestroyGraph();

    /// <summary>
    /// Keeps the pose for one more frame, because a play that begins in this frame only poses the figure from the frame's end on. The graph
    /// shows no longer than that, since nothing evaluates it any more.
    /// </summary>
    protected override void OnInterrupt()
    {
        if (Mixer is { } mixer) mixer.Graph.Evaluate();
    }

    protected override void OnUpdate(float time, float previousTime)
    {
        if (Mixer is not { } mixer) return;
        if (_held && _heldSince is { } count && animator && animator.StartCount != count) Disable(_held);
        if (mixer.GetInput(0) is { } playable) playable.Time = basePlaybackSpeed * time;
        mixer.Graph.Evaluate();
    }

    /// <summary>Null without an animator, or when it has been destroyed.</summary>
    MixerPlayable? Mixer => _mixer is { IsValid: true } ? _mixer : null;

    void CreateGraph()
    {
        DestroyGraph();
        animator = actor ? actor.GetBelow<Animator>() : null;
        if (!animator) return;

        var inputs = 1;
        foreach (var clip in clips)
        {
            if (clip is not PlayAnimatorClip played) continue;
            ports.Add(played, inputs);
            inputs += played.IsMultipleClip ? 2 : 1;
        }
        var graph = new PlayableGraph(name, byHand: true);
        // Normalised, because weights add up to more than 1 when clips overlap without blends.
        _mixer = graph.AddMixer(inputs, normalized: true);
        _mixer.SetWeight(0, 1);
        graph.AddOutput("Animation", animator).Source = _mixer;
        if (baseAnimationClip) Connect(_mixer, 0, baseAnimationClip);
    }

    void DestroyGraph()
    {
        _mixer?.Graph.Destroy();
        _mixer = null;
        ports.Clear();
        activeClips.Clear();
        _held = null;
    }

    /// <summary>The clip's time is set at each update, so it doesn't advance by itself.</summary>
    static void Connect(MixerPlayable mixer, int input, AnimationClip? clip)
    {
        mixer.GetInput(input)?.Destroy();
        var playable = mixer.Graph.AddClip(clip);
        playable.Pause();
        mixer.Connect(input, playable);
    }

    void Weigh(MixerPlayable mixer, int input, float weight)
    {
        mixer.SetWeight(input, weight);
        mixer.SetWeight(0, activeClips.Count == 2 ? 0 : 1 - weight);
    }
}
