using System;
using System.Collections.Generic;
using Engine;

/// <summary>
/// Lets a panel fly in and out: plays the tweens of every <see cref="UITweenAnimation"/> on and below its object together, and those
/// that loop in between.
/// </summary>
public sealed class UITweenAnimationGroup : ScriptComponent
{
    /// <summary>Plays the in-phase whenever the panel is enabled.</summary>
    public bool isAutoPlay;

    /// <summary>Runs on real time, whatever the game's time does.</summary>
    public bool isIndependentUpdate;

    /// <summary>The longest that an in-phase may take, in seconds; then it is completed.</summary>
    [Saved] internal float ForceCloseTime = 2;

    readonly List<TweenComponent> _loopAnimation = [];

    UITweenAnimation[]? _animations;
    TweenSequence? _onceSequence;
    float _enterTime;
    Action? _onCompleted;

    float Now => isIndependentUpdate ? Time.RealNow : Time.Now;

    /// <summary>Collects the animations, once.</summary>
    public void Init() => _animations ??= Object.GetAllBelow<UITweenAnimation>(inactive: true);

    /// <summary>Plays the in-phase or the out-phase. One that still runs is stopped, and its callback isn't called.</summary>
    public void StartTween(bool inAnim, Action? onCompleted)
    {
        Log.Line($"UI animation group start tween in {Name}");
        _onCompleted = onCompleted;
        StopTween();
        StopLoopAnimations();
        _enterTime = Now;
        _onceSequence = new(Object) { RealTime = isIndependentUpdate };
        foreach (var component in TweensOf(inAnim ? UITweenAnimation.AnimationType.In : UITweenAnimation.AnimationType.Out))
            _onceSequence.Insert(0, component.Tween);
        if (inAnim) _onceSequence.Stepped += CompleteIfLate;
        _onceSequence.Completed += () => Finish(inAnim);
        _onceSequence.Rewound += TellCompleted;
        _onceSequence.Play();
    }

    /// <summary>Stops the phase where it is.</summary>
    public void StopTween()
    {
        _onceSequence?.Kill();
        _onceSequence = null;
    }

    /// <param name="onlyShown">Leaves out loops that have never played: they would keep the object's present place as their own.</param>
    internal void StartLoopAnimations(bool onlyShown = false)
    {
        StopLoopAnimations();
        foreach (var component in TweensOf(UITweenAnimation.AnimationType.Loop))
        {
            if (onlyShown && !component.HasShown) continue;
            _loopAnimation.Add(component);
            component.Play();
        }
    }

    /// <summary>Leaves every object as it was without its loop.</summary>
    internal void StopLoopAnimations()
    {
        foreach (var component in _loopAnimation)
        {
            if (!component) continue;
            if (component.From) component.Complete();
            else component.Rewind();
        }
        _loopAnimation.Clear();
    }

    protected override void EnableStep()
    {
        if (isAutoPlay) StartTween(true, null);
        else StartLoopAnimations();
    }

    protected override void DisableStep()
    {
        StopLoopAnimations();
        StopTween();
    }

    List<TweenComponent> TweensOf(UITweenAnimation.AnimationType type)
    {
        Init();
        var found = new List<TweenComponent>();
        foreach (var animation in _animations!)
            if (animation) found.AddRange(animation.GetActiveAnims(type) ?? []);
        return found;
    }

    void CompleteIfLate()
    {
        var elapsed = Now - _enterTime;
        if (elapsed <= ForceCloseTime) return;
        Log.Line($"UI animation group in {Name} force close cause since enter time {elapsed} > {ForceCloseTime}");
        _onceSequence!.Complete();
    }

    void Finish(bool inAnim)
    {
        // After an out-phase the objects needn't stand where they belong.
        StartLoopAnimations(onlyShown: !inAnim);
        TellCompleted();
    }

    void TellCompleted() => _onCompleted?.Invoke();
}
