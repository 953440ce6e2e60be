using Engine;
using static KZ.KZPlayableGraphBindingComponent;

namespace KZ;

/// <summary>
/// The playable graph through which a character or a child animates its model: a mixer with the idle clip on one input and
/// the clip that was last asked for on the other.
/// </summary>
sealed class CharacterGraph(Animator animator, KZPlayableGraphBindingComponent? clips)
{
    const int IdleInput = 0, ClipInput = 1;

    AnimatorController? _removedController;
    PlayableGraph? _graph;
    MixerPlayable? _mixer;
    float _lastDuration;
    bool _lastLoops;

    /// <summary>The animation that was last asked for; null before the first.</summary>
    public string? LastName { get; set; }

    public bool IsValid => _graph is { IsValid: true };

    /// <summary>Replaces the graph by one that idles, at time 0 and speed 1. The animator loses its controller.</summary>
    public void Build()
    {
        Destroy();
        if (!animator) return;
        if (animator.Controller) _removedController = animator.Controller;
        animator.Controller = null;

        _graph = new PlayableGraph(animator.Name);
        _mixer = _graph.AddMixer(inputs: 2, normalized: true);
        _mixer.Connect(IdleInput, _graph.AddClip(FindClip(IdleClip)));
        _mixer.SetWeight(IdleInput, 1);
        _graph.AddOutput("Animation", animator).Source = _mixer;
        _graph.Play();
    }

    public void Destroy() => _graph?.Destroy();

    /// <summary>Hands the animator back to the controller that it had.</summary>
    public void Release()
    {
        Destroy();
        if (animator && _removedController) animator.Controller = _removedController;
    }

    /// <summary>Shows the clip from its start. An unknown one is logged; the model idles and the clip is treated as finished.</summary>
    public void Play(string anim)
    {
        LastName = anim;
        if (_mixer is not { IsValid: true } mixer) return;
        bool idles = anim == IdleClip || !Connect(mixer, anim);
        mixer.SetWeight(IdleInput, idles ? 1 : 0);
        mixer.SetWeight(ClipInput, idles ? 0 : 1);
    }

    public void SetSpeed(float speed) => _mixer?.Speed = speed;

    /// <summary>Uses the mixer's time, which only <see cref="Build"/> restarts.</summary>
    public bool IsFinished(string anim) => anim != LastName || !IsValid || (!_lastLoops && _mixer!.Time >= _lastDuration);

    public AnimationClip? FindClip(string name) => clips ? clips.GetClipByName(name) : null;

    public static void LogMissingClip(string name) => Logger.LogErrChannel(LoggerChannel.Battle, "{0} is null", name);

    /// <summary>Copies a binding template below the parent; null, and logged, when there is no such template.</summary>
    public static KZPlayableGraphBindingComponent? LoadClips(string? path, Transform parent)
    {
        var binding = ResourcesLoad.LoadInstantiate(path);
        if (!binding) return null;
        binding.Transform.Parent = parent;
        return binding.Get<KZPlayableGraphBindingComponent>();
    }

    bool Connect(MixerPlayable mixer, string anim)
    {
        mixer.GetInput(ClipInput)?.Destroy();
        var clip = FindClip(anim);
        _lastDuration = clip ? clip.Length : 0;
        _lastLoops = clip && clip.Loops;
        if (clip) mixer.Connect(ClipInput, mixer.Graph.AddClip(clip));
        else LogMissingClip(anim);
        return clip;
    }
}
