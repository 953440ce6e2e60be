/*
 * Plays a named animation by putting a new mixer into a playable graph that is built once.
 * PlayAnimation adds the first clip; FrameStep then asks the binding component which clip is due
 * at the elapsed time, appends it when it differs from the last one, and shifts the weights
 * towards it. The binding component and the animator are looked up in CreateStep, so a request
 * before that is only logged.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>Plays a clip or a chain of clips on the model below its object. Each clip of a chain is a further input of one mixer.</summary>
public sealed class KZSimpleChainPlayer : ScriptComponent
{
    /// <summary>
    /// Serves as a start weight and thereby as a time: the earlier clips begin at 0.2 and lose 1 a
    /// second, so the new clip enters at 0.8 and the fade lasts 0.2 seconds.
    /// </summary>
    public const float CROSS_DURATION = 0.2f;

    /// <summary>The seconds since the chain started.</summary>
    [NotSaved] public float duration;

    /// <summary>The weight that is left to the earlier clips of the chain; it falls by 1 a second.</summary>
    [NotSaved] public float crossDelta;

    KZPlayableGraphBindingComponent? _playableBinding;
    Animator? _pAnimator;
    PlayableOutput? _pPlayGraphAnimationOutput;
    MixerPlayable? _pMixerHandle;
    AnimationClip? _lastClip;
    string _currentAnimName = "";
    float _fLastPlayableSpeed = 1;

    public void PlayAnimation(string name)
    {
        var clip = _playableBinding ? _playableBinding.GetClipByNameAndTime(name, 0) : null;
        if (!clip || !_pAnimator)
        {
            Logger.LogLineChannel(LoggerChannel.Battle, "KZSimpleChainPlayer.PlayAnimation  {0} _ {1} is null", Name, name);
            return;
        }
        var output = _pPlayGraphAnimationOutput ??= CreateGraph(_pAnimator, name);
        // The inputs of the previous request go with its mixer, so a new request starts at full
        // weight, without a fade.
        _pMixerHandle?.Destroy();
        _pMixerHandle = output.Graph.AddMixer(normalized: true);
        _pMixerHandle.Speed = _fLastPlayableSpeed;
        output.Source = _pMixerHandle;
        output.Graph.Play();

        _currentAnimName = name;
        duration = 0;
        Append(_pMixerHandle, clip, 0);
    }

    public void SetAnimSpeed(float speed)
    {
        _fLastPlayableSpeed = speed;
        if (_pMixerHandle is { IsValid: true } mixer) mixer.Speed = speed;
    }

    public List<string>? GetAllAnimationNames() => _playableBinding ? _playableBinding.GetAllNameFromBindingClips() : null;

    protected override void CreateStep()
    {
        _playableBinding = GetBelow<KZPlayableGraphBindingComponent>();
        _pAnimator = GetBelow<Animator>();
        if (_pAnimator) _pAnimator.AlwaysAnimate = true;
    }

    protected override void FrameStep()
    {
        if (_pMixerHandle is not { IsValid: true } mixer) return;
        AdvanceChain(mixer);
        duration += Time.Delta;
        crossDelta = Math.Max(crossDelta - Time.Delta, 0);
        SetWeights(mixer);
    }

    protected override void DestroyStep() => _pPlayGraphAnimationOutput?.Graph.Destroy();

    PlayableOutput CreateGraph(Animator animator, string firstName)
    {
        animator.Controller = null;
        return new PlayableGraph(Name + "_" + firstName).AddOutput("Animation", animator);
    }

    void AdvanceChain(MixerPlayable mixer)
    {
        // A looping clip holds the chain where it is.
        if (!_playableBinding || (_lastClip && _lastClip.Loops)) return;
        // Past the end of the chain this gives null, and the last clip stays on the mixer.
        var clip = _playableBinding.GetClipByNameAndTime(_currentAnimName, duration);
        if (clip && clip != _lastClip) Append(mixer, clip, CROSS_DURATION);
    }

    void Append(MixerPlayable mixer, AnimationClip clip, float earlierWeight)
    {
        mixer.Add(mixer.Graph.AddClip(clip));
        _lastClip = clip;
        crossDelta = earlierWeight;
        SetWeights(mixer);
    }

    /// <summary>
    /// Each earlier input gets the whole of crossDelta. At 0.15 with two earlier clips the weights
    /// are 0.15, 0.15 and 0.85; they add up to 1.15, which the normalized mixer evens out.
    /// </summary>
    void SetWeights(MixerPlayable mixer)
    {
        var newest = mixer.InputCount - 1;
        for (var i = 0; i < newest; i++) mixer.SetWeight(i, crossDelta);
        mixer.SetWeight(newest, 1 - crossDelta);
    }
}
