using System.Collections.Generic;
using System.Linq;
using Engine;

/// <summary>
/// How its object appears, disappears and moves in between. A <see cref="UITweenAnimationGroup"/> above it plays all of these together.
/// </summary>
public sealed class UITweenAnimation : ScriptComponent
{
    public enum AnimationType { In, Out, Loop }

    public bool HaveInAnim, HaveOutAnim, HaveLoopAnim;
    public UITweenAnimationTemplate? InAnim, OutAnim, LoopAnim;

    bool _isInit;

    /// <summary>Makes the tweens, once.</summary>
    public void Init()
    {
        if (_isInit) return;
        _isInit = true;
        AddTweenAnimationByType(AnimationType.In);
        AddTweenAnimationByType(AnimationType.Out);
        AddTweenAnimationByType(AnimationType.Loop);
    }

    /// <summary>The tweens of a phase; null when it has none or the object is switched off.</summary>
    public List<TweenComponent>? GetActiveAnims(AnimationType type)
    {
        Init();
        if (!Object.Active || GetTemplate(type) is not { } template) return null;
        TweenComponent?[] tweens = [template.moveTween, template.rotateTween, template.scaleTween, template.fadeTween];
        return [.. tweens.OfType<TweenComponent>().Where(tween => tween)];
    }

    /// <summary>Null for a phase that isn't used.</summary>
    public UITweenAnimationTemplate? GetTemplate(AnimationType type) => type switch
    {
        AnimationType.In when HaveInAnim => InAnim,
        AnimationType.Out when HaveOutAnim => OutAnim,
        AnimationType.Loop when HaveLoopAnim => LoopAnim,
        _ => null,
    };

    public void AddTweenAnimationByType(AnimationType type) => GetTemplate(type)?.AddTweenAnimation(Object, type == AnimationType.Loop);

    protected override void CreateStep() => Init();
}
