using Engine;

namespace Reel.ActionClips;

/// <summary>Turns its actor as the other object is turned.</summary>
public sealed class CMatchRotateToTarget : CurveMatchClip
{
    /// <summary>Only stored.</summary>
    public MatchAxisEnum matchAxis;

    /// <summary>Euler angles, never mirrored.</summary>
    public Vector3 rotationOffset;

    public override string info => $"C-Match Axis\n{TargetName}";

    protected override void Match(Transform body, Transform target, float time) =>
        body.Rotation = Quaternion.LerpUnclamped(lastRot, target.Rotation * Quaternion.Euler(rotationOffset), Factor(time));

    protected override void Undo(Transform body) => body.Rotation = lastRot;
}
