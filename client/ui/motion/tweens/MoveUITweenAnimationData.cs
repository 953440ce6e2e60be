using Engine;

/// <summary>Moves the object to an anchored position.</summary>
public sealed class MoveUITweenAnimationData : UITweenAnimationData
{
    public Vector3 Position;

    /// <summary>The position is relative to the object's own one.</summary>
    public bool IsRelative;

    public override TweenComponent CreateTweenAnimation(SceneObject target)
    {
        var tween = base.CreateTweenAnimation(target);
        if (target.Transform is RectTransform) tween.Kind = TweenKind.Move;
        tween.Vector = Position;
        tween.Relative = IsRelative;
        return tween;
    }
}
