/*
 * Begin stores the scale and the whole increase, from which each Move computes the result afresh,
 * so repeated updates don't accumulate.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>Adds to its actor's scale.</summary>
public sealed class CScaleBy : CurveClip
{
    public Vector3 scale = Vector3.One;
    public bool perSecond;

    Vector3 originalScale, target;

    public override float blendIn => length;
    public override string info => $"C-Scale{(perSecond ? " Per Second" : "")} By\n{scale}";

    protected override void Begin(Transform body)
    {
        originalScale = body.LocalScale;
        // Per second, 1 in a clip of 3 seconds adds 3, and a clip without length adds nothing.
        target = scale * (perSecond ? length : 1);
    }

    protected override void Move(Transform body, float time) =>
        body.LocalScale = ReelUtils.ClipPrecision(originalScale + Factor(time) * target);

    protected override void Undo(Transform body) => body.LocalScale = originalScale;
}
