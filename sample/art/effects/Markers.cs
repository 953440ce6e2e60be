using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>The marks of a battle: an arrow over a head, and rings around the feet of one to four slots. Renderers give them their colour.</summary>
static class Markers
{
    const string White = "#FFFFFF";

    /// <summary>The ring's height before it is tilted, and the margin for its glow.</summary>
    const int Height = 84, Margin = 14;

    public static Picture[] All => [new("Pointer", 64, 72, 0, Pointer), Ring(1), Ring(2), Ring(3), Ring(4)];

    /// <summary>As wide as so many slots, which are 110 apart, less a gap.</summary>
    static Picture Ring(int slots)
    {
        var width = 110 * slots - 6;
        return new($"SlotRing{slots}", width + 2 * Margin, Height + 2 * Margin, 0, canvas => Ring(canvas, new(Margin, Margin, Margin + width, Margin + Height)));
    }

    static void Ring(SKCanvas canvas, SKRect place)
    {
        // The light grows towards the rim, so that the feet stay clear.
        canvas.Save();
        canvas.Translate(place.MidX, place.MidY);
        canvas.Scale(place.Width / 2, place.Height / 2);
        canvas.DrawCircle(0, 0, 1, Fill(White).Shining(0, 0, 1, (0, Color(White, 0.1f)), (0.6f, Color(White, 0.16f)), (0.97f, Color(White, 0.5f)), (1, Color(White, 0.4f))));
        canvas.Restore();
        canvas.DrawOval(place, Line(9, White, 0.55f).Soft(5));
        canvas.DrawOval(place, Line(4.5f, White));
        place.Inflate(-11, -9);
        canvas.DrawOval(place, Line(1.6f, White, 0.7f));
    }

    /// <summary>Points down, with two facets and a dark rim that every colour keeps.</summary>
    static void Pointer(SKCanvas canvas)
    {
        using var whole = Path("M32 66 L8 34 Q5 29 11 28 L20 27 L20 12 Q20 7 25 7 L39 7 Q44 7 44 12 L44 27 L53 28 Q59 29 56 34Z");
        canvas.DrawPath(whole, Line(9, "#0B1030", 0.5f).Soft(3));
        canvas.DrawPath(whole, Line(5, "#0B1030"));
        canvas.DrawPath(whole, Fill(White).Falling(8, 66, (0, Color(White)), (1, Color("#E4E4E4"))));
        canvas.Save();
        canvas.ClipPath(whole, SKClipOperation.Intersect, true);
        canvas.DrawRect(32, 0, 32, 72, Fill("#8A6A60", 0.4f));
        canvas.Restore();
    }
}
