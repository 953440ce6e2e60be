using Engine;

namespace Reel.ActionClips;

/// <summary>Turns its actor to Euler angles, each the direct way: from 350 to 10 degrees it turns back by 340.</summary>
public sealed class CRotateTo : CurveClip
{
    public Vector3 targetRotation;

    Vector3 _targetRotation, originalRot;

    public override float blendIn => length;
    public override string info => $"C-Rotate To\n{targetRotation}";

    protected override void Begin(Transform body)
    {
        originalRot = body.EulerAngles;
        _targetRotation = GetFlipVector(targetRotation);
    }

    protected override void Move(Transform body, float time) => body.EulerAngles = length > 0
        ? ReelUtils.ClipPrecision(originalRot + Factor(time) * (_targetRotation - originalRot))
        : _targetRotation;

    protected override void Undo(Transform body) => body.EulerAngles = originalRot;
}
