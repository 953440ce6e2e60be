/*
 * Rests the float, zero and rectangle tests on one engine comparison, so they share its tolerance.
 */
using Engine;

namespace Veltra.Framework;

/// <summary>Comparisons of floats that tolerate rounding errors.</summary>
public static class MathUtil
{
    public static bool FloatEqual(float f0, float f1) => Maths.Approximately(f0, f1);

    public static bool IsZero(float f0) => FloatEqual(f0, 0);

    /// <summary>
    /// Compares edges, so rectangles of equal size at different positions differ.
    /// </summary>
    public static bool RectEqual(Rect r0, Rect r1) =>
        FloatEqual(r0.XMin, r1.XMin) && FloatEqual(r0.YMin, r1.YMin) && FloatEqual(r0.XMax, r1.XMax) && FloatEqual(r0.YMax, r1.YMax);
}
