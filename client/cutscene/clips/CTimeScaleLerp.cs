using Engine;

namespace Reel.ActionClips;

/// <summary>Multiplies the speed of the game by a curve.</summary>
public sealed class CTimeScaleLerp : TimeScaleClip
{
    public Curve? curve = ClipCurves.Constant;

    public override string info => $"C-TMScale To {scale}";

    protected override float ScaleAt(float time) => curve.FactorAt(time, length) * scale * _fPreScale;

    protected override void OnReverseEnter() => OnEnter();
}
