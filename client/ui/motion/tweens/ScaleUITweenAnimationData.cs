/*
 * Puts its single factor into the tween's Number, not its Vector, after the base method has set
 * timing, easing and direction.
 */
using Engine;

/// <summary>Scales the object on all axes alike.</summary>
public sealed class ScaleUITweenAnimationData : UITweenAnimationData
{
    public float Scale;
    public bool IsRelative;

    public override TweenComponent CreateTweenAnimation(SceneObject target)
    {
        var tween = base.CreateTweenAnimation(target);
        tween.Kind = TweenKind.Scale;
        tween.Number = Scale;
        tween.Relative = IsRelative;
        return tween;
    }
}
