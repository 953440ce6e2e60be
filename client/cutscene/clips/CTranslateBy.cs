/*
 * Begin stores the local position and the whole way, and each Move sets start plus the curve's
 * share, so the result depends on the time alone.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>Moves its actor along its parent's axes.</summary>
public sealed class CTranslateBy : CurveClip
{
    public Vector3 translation = new(0, 0, 2);
    public bool perSecond;

    Vector3 originalPos, target;

    public override float blendIn => length;
    public override string info => $"C-Translate{(perSecond ? " Per Second" : "")} By\n{translation}";

    protected override void Begin(Transform body)
    {
        originalPos = body.LocalPosition;
        // Per second, 2 along z in a clip of 3 seconds makes 6.
        target = GetFlipVector(translation) * (perSecond ? length : 1);
    }

    protected override void Move(Transform body, float time) =>
        body.LocalPosition = ReelUtils.ClipPrecision(originalPos + Factor(time) * target);

    protected override void Undo(Transform body) => body.LocalPosition = originalPos;
}
