using System;
using System.Collections.Generic;
using Engine;
using Engine.Rendering;
using Engine.UI;

namespace KZ;

/// <summary>
/// Finds where the characters of a label are, as its generator has laid them out last. Boxes are in the label's units, with its pivot
/// at 0, 0. A character is known by its index in the text that was laid out, tags included.
/// </summary>
static class LabelBoxes
{
    /// <summary>
    /// The box of a letter's picture, or the room that a quad tag leaves. Null for what isn't seen: spaces, other tags, what is cut off.
    /// </summary>
    public static Rect? BoxOf(this Label label, int character)
    {
        // The last quad stands for the end of the text.
        if (character < 0 || character >= label.Generator.Characters.Length - 1) return null;
        var box = PixelsOf(label.Generator.Vertices, character);
        return box.width > 0 ? ToUnits(box, label.PixelsPerUnit) : null;
    }

    /// <summary>Adds a box for each line on which characters of the span are seen.</summary>
    public static void AddLineBoxes(this Label label, int first, int length, List<Rect> boxes)
    {
        var vertices = label.Generator.Vertices;
        var lines = label.Generator.Lines;
        var end = Math.Min(first + length, label.Generator.Characters.Length - 1);
        var scale = label.PixelsPerUnit;
        for (var line = 0; line < lines.Length && first < end; line++)
        {
            var lineEnd = line + 1 < lines.Length ? Math.Min(lines[line + 1].First, end) : end;
            var seen = default(Rect);
            for (; first < lineEnd; first++)
            {
                var box = PixelsOf(vertices, first);
                if (box.width > 0) seen = seen.width > 0 ? Union(seen, box) : box;
            }
            if (seen.width > 0) boxes.Add(ToUnits(seen, scale));
        }
    }

    static Rect PixelsOf(ReadOnlySpan<UIVertex> vertices, int character)
    {
        var upperLeft = vertices[character * 4].Position;
        var lowerRight = vertices[character * 4 + 2].Position;
        return Rect.MinMax(upperLeft.x, lowerRight.y, lowerRight.x, upperLeft.y);
    }

    static Rect ToUnits(Rect pixels, float scale) => new(pixels.Position / scale, pixels.Size / scale);

    static Rect Union(Rect a, Rect b) =>
        Rect.MinMax(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y), MathF.Max(a.XMax, b.XMax), MathF.Max(a.YMax, b.YMax));
}
