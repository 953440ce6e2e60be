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

    public static Picture[] All => [new("Pointer", 56, 80, 0, Pointer), Ring(1), Ring(2), Ring(3), Ring(4)];

    /// <summary>As wide as the given number of slots, which are 110 apart, less a gap.</summary>
    static Picture Ring(int slots)
    {
        var width = 110 * slots - 14;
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
        canvas.DrawOval(place, Line(12, White, 0.6f).Soft(5));
        canvas.DrawOval(place, Line(11, "#0B1030", 0.8f));
        canvas.DrawOval(place, Line(6, White));
        place.Inflate(-11, -9);
        canvas.DrawOval(place, Line(1.6f, White, 0.7f));
    }

    /// <summary>A cut stone that points down. Like the rings it keeps its shape before any background by a dark rim.</summary>
    static void Pointer(SKCanvas canvas)
    {
        using var whole = Path("M28 68L9 29L19 11H37L47 29Z");
        canvas.DrawPath(whole, Line(12, White, 0.35f).Soft(5));
        canvas.DrawPath(whole, Line(5, "#0B1030"));
        foreach (var (facet, shade) in (ReadOnlySpan<(string, string)>)
                 [("M28 68L9 29H21Z", "#F2F2F2"), ("M28 68L21 29H35Z", "#FFFFFF"), ("M28 68L35 29H47Z", "#BDB4B4"), ("M9 29L19 11L21 29Z", "#FFFFFF"), ("M19 11H37L35 29H21Z", "#E6E2E2"), ("M37 11L47 29H35Z", "#A89E9E")])
            canvas.DrawPath(Path(facet), Fill(shade));
        canvas.DrawPath(Path("M9 29H47M21 29L28 68L35 29M19 11L21 29M37 11L35 29"), Line(0.9f, White, 0.8f));
    }
}
