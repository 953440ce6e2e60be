using System;
using Engine;
using KZ;

namespace Reel.ActionClips;

/// <summary>Zooms a camera: eases the size of an orthographic one, else its field of view.</summary>
public abstract class LensClip() : TimedClip(1)
{
    const float Smallest = 0.1f;

    /// <summary>The size or field of view at the end. A tablet's is larger, so that it shows the characters at the sides too.</summary>
    public float fovSize = 4.2f;

    public Curve? curve = ClipCurves.Constant;

    /// <summary><see cref="fovSize"/> for this screen.</summary>
    float _fovSize;

    public override float blendIn => length;
    public override string info => $"C-FovOrSize{fovSize}";

    protected float orignalFovSize { get; set; }

    protected override void OnEnter() => _fovSize = KZScreenAdapter.isPad ? fovSize / KZScreenAdapter.GetRealScreenAspectScale() : fovSize;

    protected override void OnInterrupt() => OnReverse();

    protected float SizeAt(float time) =>
        Math.Max(Smallest, Maths.LerpUnclamped(orignalFovSize, _fovSize, curve.FactorAt(time, length)));

    /// <summary>The size at the end. A clip that ends without having been entered hasn't adapted it to the screen.</summary>
    protected float SizeAtEnd => Math.Max(Smallest, _isEnterActionClip ? _fovSize : fovSize);
}
