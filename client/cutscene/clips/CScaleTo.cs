/*
 * Begin stores the present scale and the goal, Move blends between them by the curve, and Undo
 * puts the stored scale back.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>Brings its actor to a scale.</summary>
public sealed class CScaleTo : CurveClip
{
    public Vector3 targetScale;

    Vector3 _targetScale, originalScale;

    public override float blendIn => length;
    public override string info => $"C-Scale To\n{targetScale}";

    protected override void Begin(Transform body)
    {
        originalScale = body.LocalScale;
        _targetScale = GetFlipVector(targetScale);
    }

    /// <summary>
    /// Without length the goal is set at once; otherwise 1 to 3 at factor 0.5 gives 2.
    /// </summary>
    protected override void Move(Transform body, float time) => body.LocalScale = length > 0
        ? ReelUtils.ClipPrecision(originalScale + Factor(time) * (_targetScale - originalScale))
        : _targetScale;

    protected override void Undo(Transform body) => body.LocalScale = originalScale;
}
