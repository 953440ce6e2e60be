using Engine;

namespace Reel.ActionClips;

/// <summary>Curves over a clip's time, which counts from 0 to 1 whatever its length.</summary>
static class ClipCurves
{
    /// <summary>What a clip has until it is given a curve: the whole change at once.</summary>
    public static Curve Constant => Curve.Linear(0, 1, 1, 1);

    extension(Curve? curve)
    {
        /// <summary>The curve's value at a time of the clip; 1 without a curve. A clip without length is at its end.</summary>
        public float FactorAt(float time, float length) => curve?.Evaluate(length > 0 ? time / length : 1) ?? 1;
    }
}
