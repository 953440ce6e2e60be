/*
 * Begin stores the local angles and the whole turn, and each Move sets start plus the curve's
 * share of it, so updates don't add up.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>Turns its actor by Euler angles.</summary>
public sealed class CRotateBy : CurveClip
{
    public Vector3 rotation = new(0, 90, 0);
    public bool perSecond;

    Vector3 originalRot, target;

    public override float blendIn => length;
    public override string info => $"C-Rotate{(perSecond ? " Per Second" : "")} By\n{rotation}";

    protected override void Begin(Transform body)
    {
        originalRot = body.LocalEulerAngles;
        // Per second, 90 degrees in a clip of 2 seconds make 180.
        target = GetFlipVector(rotation) * (perSecond ? length : 1);
    }

    protected override void Move(Transform body, float time) => body.LocalEulerAngles = originalRot + Factor(time) * target;

    protected override void Undo(Transform body) => body.LocalEulerAngles = originalRot;
}
