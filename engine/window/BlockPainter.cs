using System;
using System.Collections.Generic;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Paints the blocks by clearing their rectangles, the farthest first. Of two equally far ones the later shown lies on top.</summary>
static class BlockPainter
{
    public static readonly List<Block> Blocks = [];

    [FramePart(Phase.Cameras)]
    static void Paint()
    {
        if (!Device.IsOpen) return;
        Sort();
        foreach (var block in Blocks) Paint(Device.GL, block);
    }

    static void Paint(GL gl, Block block)
    {
        ref readonly var m = ref block.Transform.ToWorld;
        var (left, right) = Edges(m.m03, block.Size.x * new Vector3(m.m00, m.m10, m.m20).Length, Screen.Width);
        var (bottom, top) = Edges(m.m13, block.Size.y * new Vector3(m.m01, m.m11, m.m21).Length, Screen.Height);
        // Drivers may take a clear through an empty rectangle for one of everything.
        if (left == right || bottom == top) return;
        gl.Scissor(left, bottom, (uint)(right - left), (uint)(top - bottom));
        gl.ClearColor(block.Color.r, block.Color.g, block.Color.b, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    static (int From, int To) Edges(float middle, float size, int screen)
    {
        return (Pixel(middle - MathF.Abs(size) / 2), Pixel(middle + MathF.Abs(size) / 2));

        int Pixel(float place) => (int)Math.Clamp(MathF.Floor(place + screen / 2f + 0.5f), 0, screen);
    }

    /// <summary>Keeps the order of equals, which the list's own sorting doesn't. From frame to frame little changes places.</summary>
    static void Sort()
    {
        for (var i = 1; i < Blocks.Count; i++)
            for (var k = i; k > 0 && Blocks[k].Transform.Position.z > Blocks[k - 1].Transform.Position.z; k--)
                (Blocks[k], Blocks[k - 1]) = (Blocks[k - 1], Blocks[k]);
    }
}
