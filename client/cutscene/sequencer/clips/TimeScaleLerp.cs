/*
 * Gives the base class a speed eased by the clip's blend weight; the base clamps and applies it
 * while the clip is registered and the game isn't stopped, and sets the speed back at the end.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>Eases the speed of the game to another one and back.</summary>
public sealed class TimeScaleLerp : TimeScaleClip
{
    public EaseType interpolation = EaseType.QuadraticInOut;

    [Saved("blendIn")] float _blendIn = 0.8f;
    [Saved("blendOut")] float _blendOut = 0.8f;

    public override float blendIn { get => _blendIn; set => _blendIn = value; }
    public override float blendOut { get => _blendOut; set => _blendOut = value; }
    public override string info => $"Scale To {scale}";

    protected override float ScaleAt(float time) =>
        Easing.Ease(interpolation, _fPreScale, scale, GetClipWeight(time)) * _fPreScale;
}
