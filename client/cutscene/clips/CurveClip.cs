using Engine;

namespace Reel.ActionClips;

/// <summary>A clip that moves its actor along a curve.</summary>
public abstract class CurveClip(float seconds = 1) : MovingClip(seconds)
{
    /// <summary>How much of the change has been made, over the clip's time from 0 to 1. Without a curve, all of it.</summary>
    public Curve? curve = ClipCurves.Constant;

    protected virtual float Factor(float time) => curve.FactorAt(time, length);
}
