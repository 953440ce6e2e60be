using Engine;

namespace Reel.ActionClips;

/// <summary>Moves its actor around a point, which may move itself.</summary>
public sealed class CRotateAround : CurveClip
{
    public Vector3 rotation = new(0, 360, 0);
    public bool perSecond;

    /// <summary>Whether the actor looks at the point.</summary>
    public bool lookTarget;

    public PositionParameter targetPosition;

    Vector3 _rotation, originalPos, targetOriginalPos;
    Quaternion originalRot;

    public override float blendIn => length;

    public override string info =>
        $"C-Rotate {rotation}{(perSecond ? " Per Second" : "")} Around\n{(targetPosition.useAnimation ? "" : targetPosition)}";

    /// <summary>The point, for curves that move it.</summary>
    [Animated]
    public Vector3 targetPositionVector { get => targetPosition.value; set => targetPosition.value = value; }

    /// <summary>The point in its own space, mirrored unless it follows an object.</summary>
    public Vector3 targetPositionValue => targetPosition.transform ? targetPosition.value : GetFlipVector(targetPosition.value);

    protected override void OnAfterValidate() => SetParameterEnabled(nameof(targetPositionVector), targetPosition.useAnimation);

    protected override void Begin(Transform body)
    {
        originalPos = body.Position;
        originalRot = body.Rotation;
        targetOriginalPos = Pivot;
        _rotation = GetFlipVector(rotation) * (perSecond ? length : 1);
    }

    protected override void Move(Transform body, float time)
    {
        var pivot = Pivot;
        // The position at the start is added to the angles, so the same angles lead elsewhere from another place.
        var turn = Quaternion.Euler(Factor(time) * (originalPos + _rotation));
        body.Position = ReelUtils.ClipPrecision(turn * (originalPos - targetOriginalPos) + pivot);
        if (lookTarget) body.Rotation = Quaternion.LookRotation(pivot - body.Position);
    }

    protected override void Undo(Transform body)
    {
        body.Position = originalPos;
        body.Rotation = originalRot;
    }

    Vector3 Pivot => TransformPoint(targetPositionValue, targetPosition.space);
}
