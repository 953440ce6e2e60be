/*
 * Begin takes the start transform and target from the base class and mirrors the position and
 * rotation offsets. Each Match eases from that start to the target's present transform by the
 * clip's weight, so the result never builds on the previous update. Undo in the base class
 * restores the start.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>
/// Brings its actor to the other object and, with a blend out, back again. A further offset has its own blends.
/// The object that was found first stays the target of later plays.
/// </summary>
public sealed class MatchTransformsToTargetAndOffset : MatchClip
{
    public EaseType interpolation = EaseType.QuadraticInOut;
    public bool matchPosition = true;
    public Vector3 targetPosOffset;
    public bool matchRotation = true;
    public Vector3 targetRotationOffset;
    public bool matchScale;
    public Vector3 targetScaleOffset;
    public EaseType interpolation2 = EaseType.QuadraticInOut;
    public bool isPlusPosition;
    public Vector3 plusPosOffset;

    [Saved("blendIn")] float _blendIn = 0.8f;
    [Saved("blendOut")] float _blendOut = 0.8f;
    [Saved("blendIn2")] float _blendIn2 = 0.8f;
    [Saved("blendOut2")] float _blendOut2 = 0.8f;

    Vector3 _targetPosOffset, _targetRotationOffset, _plusPosOffset;

    public override float blendIn { get => _blendIn; set => _blendIn = value; }
    public override float blendOut { get => _blendOut; set => _blendOut = value; }
    public override float blendIn2 { get => _blendIn2; set => _blendIn2 = value; }
    public override float blendOut2 { get => _blendOut2; set => _blendOut2 = value; }
    public override bool isHaveBlend2 => true;
    public override string info => $"Match Trans+Offset\n{TargetName}";

    /// <summary>
    /// The base class calls this only while targetObject is unset, so storing the result skips the
    /// search at later plays; after a failed search it stays null and the next entry searches
    /// again.
    /// </summary>
    protected override Transform? FindTarget() => targetObject = base.FindTarget();

    protected override void Begin(Transform body)
    {
        base.Begin(body);
        _targetPosOffset = GetFlipVector(targetPosOffset);
        _targetRotationOffset = GetFlipVector(targetRotationOffset);
        _plusPosOffset = GetFlipVector(plusPosOffset);
    }

    protected override void Match(Transform body, Transform target, float time)
    {
        // A clip without length has no blends, so the actor goes fully to the target.
        var weight = length > 0 ? GetClipWeight(time) : 1;
        if (matchPosition)
        {
            var place = Easing.Ease(interpolation, lastPos, target.Position + _targetPosOffset, weight);
            // This offset has its own weight and comes on top of the eased place, so it can still
            // grow when the main match is complete. It needs matchPosition as well, and is left
            // out when the clip has no length.
            if (isPlusPosition && length > 0)
                place += Easing.Ease(interpolation2, Vector3.Zero, _plusPosOffset, GetClipWeight(time, blendIn2, blendOut2));
            body.Position = place;
        }
        if (matchRotation)
        {
            var rotation = target.Rotation * Quaternion.Euler(_targetRotationOffset);
            body.Rotation = Easing.Ease(interpolation, lastRot, rotation, weight);
        }
        // The scale offset is used unmirrored.
        if (matchScale) body.LocalScale = Easing.Ease(interpolation, lastScale, target.LocalScale + targetScaleOffset, weight);
    }
}
