using System;

namespace Engine.UI;

public abstract partial class Graphic
{
    /// <summary>Whether its picture covers a point of its own space. Only there does a mask show what is below it.</summary>
    internal bool Draws(Vector2 point)
    {
        var vertices = MeshVertices;
        var indices = MeshIndices;
        for (var i = 0; i < indices.Length; i += 3)
        {
            ref readonly var a = ref vertices[indices[i]];
            ref readonly var b = ref vertices[indices[i + 1]];
            ref readonly var c = ref vertices[indices[i + 2]];
            Vector2 toB = b.Position - a.Position, toC = c.Position - a.Position, toPoint = point - (Vector2)a.Position;
            var area = Cross(toB, toC);
            var (shareB, shareC) = (Cross(toPoint, toC) / area, Cross(toB, toPoint) / area);
            // Negated, so that the NaN of a triangle without area fails too.
            if (!(shareB >= 0 && shareC >= 0 && shareB + shareC <= 1)) continue;
            if (a.Color.a > 0 && IsOpaque(a.UV + (b.UV - a.UV) * shareB + (c.UV - a.UV) * shareC)) return true;
        }
        return false;

        static float Cross(Vector2 a, Vector2 b) => a.x * b.y - a.y * b.x;
    }

    /// <summary>A texture whose pixels can't be read, such as a camera's target, is treated as opaque.</summary>
    bool IsOpaque(Vector2 coordinates) =>
        MainTexture is not Texture2D texture || !texture
        || texture.GetPixel(Pixel(coordinates.x, texture.Width), Pixel(coordinates.y, texture.Height)).a > 0;

    static int Pixel(float share, int count) => Math.Clamp((int)(share * count), 0, count - 1);
}
