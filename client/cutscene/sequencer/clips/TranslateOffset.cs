/*
 * Begin fixes the start and the target, Move places the actor between them by the clip's blend
 * weight, and Undo returns it to the start.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>Moves its actor by an offset and, with a blend out, back again.</summary>
public sealed class TranslateOffset() : MovingClip(1)
{
    public Vector3 offsetPosition;
    public EaseType interpolation = EaseType.QuadraticInOut;

    [Saved("blendIn")] float _blendIn = 0.8f;
    [Saved("blendOut")] float _blendOut = 0.8f;

    Vector3 originalPos, calcTargetPos;

    public override float blendIn { get => _blendIn; set => _blendIn = value; }
    public override float blendOut { get => _blendOut; set => _blendOut = value; }
    public override string info => $"Translate Offset\n{offsetPosition}";

    protected override void Begin(Transform body)
    {
        originalPos = body.Position;
        calcTargetPos = originalPos + GetFlipVector(offsetPosition);
    }

    /// <summary>
    /// Sets the position outright, so movement by other code since Begin is overwritten; between x
    /// 2 and x 6, an eased half gives x 4.
    /// </summary>
    protected override void Move(Transform body, float time) =>
        body.Position = Easing.Ease(interpolation, originalPos, calcTargetPos, GetClipWeight(time));

    protected override void Undo(Transform body) => body.Position = originalPos;
}
