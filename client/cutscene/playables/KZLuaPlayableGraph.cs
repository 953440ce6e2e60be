using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace KZ;

/// <summary>
/// Plays the clips of a model by name, for the scripts. The idle clip lies on input 0 of a mixer, and the requested one fades in
/// on input 1. The graph is rebuilt for each request.
/// </summary>
public sealed class KZLuaPlayableGraph
{
    const string IdleClip = KZPlayableGraphBindingComponent.IdleClip;

    /// <summary>The lowest weight at which a clip starts to fade in.</summary>
    const float FirstWeight = 0.5f;

    readonly Animator? _pAnimator;
    readonly SceneObject? _pBindGameObject;
    readonly string? _playableGrpahPath;
    readonly float _defaultCrossTime;

    KZPlayableGraphBindingComponent? _pPlayGraphComponent;
    string _lastClipName = "";
    bool _bLastPlayableLoop;
    float _fLastPlayableSpeed = 1;

    /// <summary>The animation that was requested before the binding.</summary>
    string _delayAnimName = "";

    bool _isIdle;

    /// <summary>The weight at which the fade starts, and the seconds since. Their sum is the weight now.</summary>
    float _crossTime, _crossDelta;

    public KZLuaPlayableGraph(string? path, SceneObject? bindObject, Animator? animator, float defaultCrossTime)
    {
        _playableGrpahPath = path;
        _pBindGameObject = bindObject;
        _pAnimator = animator;
        _defaultCrossTime = defaultCrossTime;
        if (animator) animator.AlwaysAnimate = true;
    }

    public PlayableGraph? PlayableGraph { get; private set; }
    public PlayableOutput? PlayableOutput { get; private set; }
    public MixerPlayable? MixerPlayable { get; private set; }

    /// <summary>Takes the clips from the object's binding component and starts to play. The animator loses its controller.</summary>
    public void BindPlayableGraph(SceneObject obj)
    {
        if (!_pAnimator)
        {
            Logger.LogErr("PlayableGraph Bind Animator is null !!! PlayableGrpah Path: " + _playableGrpahPath);
            return;
        }
        _pAnimator.Controller = null;
        obj.Add<KZLuaPlayableGraphRunner>().luaGraph = this;
        _pPlayGraphComponent = obj.Get<KZPlayableGraphBindingComponent>();
        PlayAnimation(_delayAnimName == "" ? IdleClip : _delayAnimName, 0);
    }

    public void PlayAnimation(string name) => PlayAnimation(name, 0);

    /// <param name="crossTime">0 takes the default.</param>
    public void PlayAnimation(string name, float crossTime)
    {
        if (!_pPlayGraphComponent)
        {
            _delayAnimName = name;
            return;
        }
        _isIdle = name == IdleClip;
        var clip = _pPlayGraphComponent.GetClipByName(name);
        if (clip) PlayAnimationByClip(clip, false, crossTime);
        else Logger.LogLineChannel(LoggerChannel.Battle, "KZLuaPlayableGraph.PlayAnimation  {0} _ {1} is null", ObjectName, name);
    }

    /// <summary>A looping clip that plays already isn't restarted.</summary>
    public void PlayAnimationByClip(AnimationClip? clip, bool checkIdle, float crossTime)
    {
        if (!_pPlayGraphComponent || !_pAnimator || !clip) return;
        var idle = _pPlayGraphComponent.GetClipByName(IdleClip);
        if (checkIdle) _isIdle = clip == idle;
        if (IsPlayingInLoop(clip)) return;

        DestroyPlayableGraph();
        CreatePlayableGraph(_pAnimator, idle);
        // The fresh graph plays the idle clip, so a request for that one is done.
        if (IsPlayingInLoop(clip)) return;

        SetClipCache(clip);
        _crossTime = crossTime > 0 ? crossTime : _defaultCrossTime;
        _crossDelta = 0;
        var weight = Maths.Clamp(_crossTime, FirstWeight, 1);
        MixerPlayable.SetWeight(0, 1 - weight);
        MixerPlayable.Add(PlayableGraph.AddClip(clip), weight);
    }

    /// <summary>Advances the fade. A request for the idle clip fades back to input 0.</summary>
    public void OnUpdate(float delta)
    {
        if (_crossDelta + _crossTime > 1 || MixerPlayable is not { IsValid: true, InputCount: 2 } mixer) return;
        _crossDelta += delta;
        var faded = Maths.Clamp(_crossDelta + _crossTime, FirstWeight, 1);
        var idleWeight = _isIdle ? faded : 1 - faded;
        mixer.SetWeight(0, idleWeight);
        mixer.SetWeight(1, 1 - idleWeight);
    }

    public void SetAnimSpeed(float speed)
    {
        _fLastPlayableSpeed = speed;
        if (MixerPlayable is { IsValid: true } mixer) mixer.Speed = speed;
    }

    /// <summary>Stores which clip plays. After null, the next request is played whatever clip it names.</summary>
    public void SetClipCache(AnimationClip? clip)
    {
        _lastClipName = clip ? clip.Name : "";
        _bLastPlayableLoop = clip && clip.Loops;
    }

    public void DestroyPlayableGraph()
    {
        PlayableGraph?.Destroy();
        SetClipCache(null);
    }

    public AnimationClip? GetAnimationClipByNameAndTime(string name, float time) =>
        _pPlayGraphComponent ? _pPlayGraphComponent.GetClipByNameAndTime(name, time) : null;

    public List<string>? GetAllAnimationNames() => _pPlayGraphComponent ? _pPlayGraphComponent.GetAllNameFromBindingClips() : null;

    public string? GetClipName(string name) => _pPlayGraphComponent ? _pPlayGraphComponent.GetClipName(name) : null;

    public float GetAnimationLengthByName(string name) => _pPlayGraphComponent ? _pPlayGraphComponent.GetClipLengthByName(name) : 0;

    public void AddAliasName(string name, string newName)
    {
        if (_pPlayGraphComponent) _pPlayGraphComponent.AddAliasName(name, newName);
    }

    public void RemoveAliasName(string name)
    {
        if (_pPlayGraphComponent) _pPlayGraphComponent.RemoveAliasName(name);
    }

    string ObjectName => _pBindGameObject ? _pBindGameObject.Name : "";

    bool IsPlayingInLoop(AnimationClip clip) => _lastClipName == clip.Name && _bLastPlayableLoop;

    [MemberNotNull(nameof(PlayableGraph), nameof(MixerPlayable))]
    void CreatePlayableGraph(Animator animator, AnimationClip? idle)
    {
        PlayableGraph = new PlayableGraph("Lua-Hero" + ObjectName);
        MixerPlayable = PlayableGraph.AddMixer(normalized: true);
        MixerPlayable.Add(PlayableGraph.AddClip(idle), 1);
        MixerPlayable.Speed = _fLastPlayableSpeed;
        PlayableOutput = PlayableGraph.AddOutput("Animation", animator);
        PlayableOutput.Source = MixerPlayable;
        PlayableGraph.Play();
        SetClipCache(idle);
        _crossTime = 1;
    }
}
