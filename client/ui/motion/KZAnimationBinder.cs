using System;
using Engine;

namespace KZ;

/// <summary>Plays a clip, forwards or backwards, on the first active player, and calls back when it is almost over.</summary>
public sealed class KZAnimationBinder : ScriptComponent
{
    /// <summary>The share of the clip after which the callback runs.</summary>
    const float Mark = 0.9f;

    public ClipPlayer?[]? animations;

    Action? _finishCallback;
    ClipPlayer? _animation;
    ClipState? _animationState;
    bool _reverse;

    public ClipPlayer? GetActivedAnimation()
    {
        foreach (var animation in animations ?? [])
            if (animation && animation.Object.Active && animation.Enabled) return animation;
        return null;
    }

    /// <summary>
    /// Does nothing while an earlier callback is still pending. The callback runs inside the call when there is no such clip, and early
    /// when the clip is stopped or hidden.
    /// </summary>
    public void PlayActivedAnimation(string clipName, Action? finishCallback, bool reverse)
    {
        if (_finishCallback is not null) return;
        _finishCallback = finishCallback;
        _reverse = reverse;
        _animation = GetActivedAnimation();
        _animationState = _animation ? _animation[clipName] : null;
        if (!_animation || _animationState is null)
        {
            HandleFinish();
            return;
        }
        _animationState.NormalizedTime = reverse ? 1 : 0;
        _animationState.Speed = reverse ? -1 : 1;
        _animation.Play(clipName);
    }

    /// <summary>Runs the callback that is still pending.</summary>
    internal void HandleFinish()
    {
        var callback = _finishCallback;
        _finishCallback = null;
        callback?.Invoke();
    }

    protected override void FrameStep()
    {
        if (_finishCallback is not null && HasFinished()) HandleFinish();
    }

    bool HasFinished()
    {
        if (!_animation || !_animation.ActiveAndEnabled || !_animationState!.IsPlaying) return true;
        return _reverse ? _animationState.NormalizedTime <= 1 - Mark : _animationState.NormalizedTime >= Mark;
    }
}
