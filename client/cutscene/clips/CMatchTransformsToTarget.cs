/*
 * Begin stores the start through the base class and mirrors two offsets; each Match then blends
 * from that start to the target's present transform, so a moving target is followed.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>Brings its actor to the other object's place, rotation and scale.</summary>
public sealed class CMatchTransformsToTarget : CurveMatchClip
{
    public bool matchPosition = true;
    public Vector3 positionOffset;
    public bool matchRotation = true;
    public Vector3 rotationOffset;
    public bool matchScale;
    /// <summary>
    /// Added as it stands, while the other two offsets go through GetFlipVector.
    /// </summary>
    public Vector3 scaleOffset;

    Vector3 _positionOffset, _rotationOffset;

    public override string info => $"C-Match Transforms\n{TargetName}";

    protected override void Begin(Transform body)
    {
        base.Begin(body);
        _positionOffset = GetFlipVector(positionOffset);
        _rotationOffset = GetFlipVector(rotationOffset);
    }

    protected override void Match(Transform body, Transform target, float time)
    {
        var factor = Factor(time);
        // Unclamped, so a curve value of 1.2 carries the actor 20% past the goal.
        if (matchPosition) body.Position = Vector3.LerpUnclamped(lastPos, target.Position + _positionOffset, factor);
        if (matchRotation)
            body.Rotation = Quaternion.LerpUnclamped(lastRot, target.Rotation * Quaternion.Euler(_rotationOffset), factor);
        if (matchScale) body.LocalScale = Vector3.LerpUnclamped(lastScale, target.LocalScale + scaleOffset, factor);
    }
}
