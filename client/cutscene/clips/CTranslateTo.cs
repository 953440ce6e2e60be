/*
 * Begin stores the start and the mirrored goal, Move blends between them by the curve, and Undo
 * returns to the start.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>Moves its actor to a place.</summary>
public sealed class CTranslateTo : CurveClip
{
    public Vector3 targetPosition;
    public MiniTransformSpace space;

    Vector3 _targetPosition, originalPos;

    public override float blendIn => length;
    public override string info => $"C-TranslateTo\n{targetPosition}";

    protected override void Begin(Transform body)
    {
        originalPos = body.Position;
        _targetPosition = GetFlipVector(targetPosition);
    }

    protected override void Move(Transform body, float time)
    {
        // Converted at each update rather than in Begin, so the goal stays right if its space
        // moves during the clip.
        var goal = TransformPoint(_targetPosition, (TransformSpace)space);
        body.Position = length > 0 ? ReelUtils.ClipPrecision(originalPos + Factor(time) * (goal - originalPos)) : goal;
    }

    protected override void Undo(Transform body) => body.Position = originalPos;
}
