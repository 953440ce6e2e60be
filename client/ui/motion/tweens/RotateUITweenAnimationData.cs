/*
 * Takes the disabled tween with its timing from the base method, then makes it a rotation by
 * setting the angles, the mode and whether they are relative.
 */
using Engine;

/// <summary>Turns the object.</summary>
public sealed class RotateUITweenAnimationData : UITweenAnimationData
{
    /// <summary>In degrees.</summary>
    public Vector3 Rotation;

    public RotationMode RotationMode;
    public bool IsRelative;

    public override TweenComponent CreateTweenAnimation(SceneObject target)
    {
        var tween = base.CreateTweenAnimation(target);
        tween.Kind = TweenKind.Rotate;
        tween.Vector = Rotation;
        tween.RotationMode = RotationMode;
        tween.Relative = IsRelative;
        return tween;
    }
}
