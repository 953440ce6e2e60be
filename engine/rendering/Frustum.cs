/*
 * Tests boxes against six planes taken from a view-projection's rows. A box is rejected only if it
 * lies wholly behind one plane, so one near a corner may pass while outside.
 */
using System;

namespace Engine;

/// <summary>The part of the scene that a projection shows.</summary>
readonly struct Frustum
{
    readonly Vector4 _left, _right, _bottom, _top, _near, _far;

    public Frustum(in Matrix4x4 m)
    {
        // A point is inside when -w <= x <= w, so w + x and w - x are the left and right planes.
        var x = new Vector4(m.m00, m.m01, m.m02, m.m03);
        var y = new Vector4(m.m10, m.m11, m.m12, m.m13);
        var z = new Vector4(m.m20, m.m21, m.m22, m.m23);
        var w = new Vector4(m.m30, m.m31, m.m32, m.m33);
        (_left, _right) = (w + x, w - x);
        (_bottom, _top) = (w + y, w - y);
        (_near, _far) = (w + z, w - z);
    }

    /// <summary>False for a box with NaN in it.</summary>
    public bool Touches(in Bounds box) =>
        Reaches(_left, box) && Reaches(_right, box) && Reaches(_bottom, box) && Reaches(_top, box)
        && Reaches(_near, box) && Reaches(_far, box);

    static bool Reaches(in Vector4 plane, in Bounds box)
    {
        // Adds the box's reach towards the plane's inner side: for plane (1, 0, 0, 1), centre x -3
        // and extent 2 give 0, which still touches.
        Vector3 c = box.center, e = box.extents;
        return plane.x * c.x + plane.y * c.y + plane.z * c.z + plane.w
            + MathF.Abs(plane.x) * e.x + MathF.Abs(plane.y) * e.y + MathF.Abs(plane.z) * e.z >= 0;
    }
}
