using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The active and enabled renderers of all scenes.</summary>
static class Scenery
{
    /// <summary>In no order.</summary>
    public static readonly List<Renderer> Renderers = [];

    public static void Add(Renderer renderer)
    {
        renderer.Number = Renderers.Count;
        Renderers.Add(renderer);
    }

    /// <summary>Moves the last renderer into the gap, so that removal takes constant time.</summary>
    public static void Remove(Renderer renderer)
    {
        var last = Renderers[^1];
        last.Number = renderer.Number;
        Renderers[last.Number] = last;
        Renderers.RemoveAt(Renderers.Count - 1);
        renderer.Number = -1;
    }

    /// <summary>The axis-aligned box around a transformed box.</summary>
    public static Bounds Transform(in Bounds box, in Matrix4x4 m)
    {
        var e = box.extents;
        return new()
        {
            center = m.MultiplyPoint3x4(box.center),
            extents = new(
                MathF.Abs(m.m00) * e.x + MathF.Abs(m.m01) * e.y + MathF.Abs(m.m02) * e.z,
                MathF.Abs(m.m10) * e.x + MathF.Abs(m.m11) * e.y + MathF.Abs(m.m12) * e.z,
                MathF.Abs(m.m20) * e.x + MathF.Abs(m.m21) * e.y + MathF.Abs(m.m22) * e.z),
        };
    }
}
