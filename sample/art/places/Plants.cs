/*
 * Draws reeds, bare trees and firs as flat shapes that rise from a given foot towards smaller y.
 * The caller's Random shapes every plant, so equal seeds and measures give equal plants. An empty
 * light or snow leaves the highlights out, and drawing them takes no random values, so a plant
 * keeps its form with or without them. Marsh relies on this to match reeds to their reflection.
 */
using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>What grows around the lake.</summary>
static class Plants
{
    /// <summary>Blades from one foot, some with a cattail.</summary>
    public static void Reeds(SKCanvas canvas, Random chance, float x, float foot, float height, int count, string ink, string light = "")
    {
        for (var i = 0; i < count; i++)
        {
            // Blades start up to 0.32 of the height to either side of x and reach 45 to 100% of
            // it.
            float from = x + chance.Between(-0.32f, 0.32f) * height, length = height * chance.Between(0.45f, 1), width = 0.8f + height * 0.011f;
            var lean = length * chance.Between(-0.24f, 0.3f);
            float top = foot - length, bend = top + length * 0.35f;
            canvas.DrawPath(Path($"M{from - width} {foot + 2}Q{from - width * 0.6f} {bend} {from + lean} {top}Q{from + width * 0.9f} {bend} {from + width} {foot + 2}Z"), Fill(ink));
            if (light != "" && i % 3 == 0) canvas.DrawPath(Path($"M{from - width} {foot}Q{from - width * 0.6f} {bend} {from + lean} {top}"), Line(0.6f, light, 0.45f));
            // Every sixth blade carries a cattail, so 16 blades have 3. It is a thick line just
            // below the tip that follows the lean.
            if (i % 6 == 0) canvas.DrawLine(from + lean * 0.9f, top + length * 0.05f, from + lean * 0.68f, top + length * 0.17f, Line(2 + height * 0.02f, ink));
        }
    }

    /// <summary>A bare tree whose branches reach to one side.</summary>
    public static void BareTree(SKCanvas canvas, Random chance, float x, float y, float length, float direction, float width, string ink, string light = "")
    {
        // The lean is an angle in radians from upright. At 0.25, a length of 128 ends 32 to the
        // right and 124 up.
        float lean = direction + chance.Between(-0.2f, 0.2f), toX = x + MathF.Sin(lean) * length, toY = y - MathF.Cos(lean) * length;
        float midX = (x + toX) / 2 + chance.Between(-0.14f, 0.14f) * length, midY = (y + toY) / 2;
        var end = width * 0.62f;
        canvas.DrawPath(Path($"M{x - width / 2} {y}Q{midX - width * 0.4f} {midY} {toX - end / 2} {toY}H{toX + end / 2}Q{midX + width * 0.4f} {midY} {x + width / 2} {y}Z"), Fill(ink));
        canvas.DrawCircle(toX, toY, end / 2, Fill(ink));
        if (light != "" && width > 5) canvas.DrawPath(Path($"M{x - width / 2} {y}Q{midX - width * 0.4f} {midY} {toX - end / 2} {toY}"), Line(0.8f, light, 0.5f));
        // This ends the recursion. Branches keep at most 62% of the width, and their lower limit
        // of 1.3 must stay below 1.5, or the twigs would branch forever.
        if (width < 1.5f) return;
        var count = width > 8 ? 3 : 2;
        // Branches fan out around this limb's own lean, at -1, 0 and 1 for three or -0.5 and 0.5
        // for two, each times a random spread.
        for (var i = 0; i < count; i++)
            BareTree(canvas, chance, toX, toY, length * chance.Between(0.58f, 0.82f), lean + (i - (count - 1) / 2f) * chance.Between(0.6f, 1.05f), MathF.Max(end * chance.Between(0.75f, 1), 1.3f), ink, light);
    }

    /// <summary>Tiers of needles, with snow on them if it has a colour.</summary>
    public static void Fir(SKCanvas canvas, Random chance, float x, float foot, float height, string ink, string snow = "")
    {
        const int tiers = 7;
        canvas.DrawLine(x, foot, x, foot - height * 0.3f, Line(height * 0.035f, ink));
        // Tiers go from the bottom up, so each covers the top of the one below. The last one's tip
        // slightly passes the height: a fir of 50 reaches 51.3.
        for (var tier = 0; tier < tiers; tier++)
        {
            float share = tier / (float)tiers, low = foot - height * (0.1f + 0.8f * share), half = height * (0.25f - 0.215f * share) * chance.Between(0.88f, 1.1f), top = low - height * 0.24f;
            var line = $"M{x} {top}";
            // Twigs hang at the lower edge, so that it is uneven.
            line += $"Q{x + half * 0.35f} {low - height * 0.07f} {x + half} {low}";
            // Ten twigs run from the right end to the left, each a notch and then a tip. The last
            // tip lands at x - half, where the closing curve begins.
            for (var i = 5; i > -5; i--) line += $"L{x + half * (i - 0.5f) / 5} {low - height * 0.028f}L{x + half * (i - 1) / 5} {low + height * chance.Between(-0.004f, 0.018f)}";
            line += $"Q{x - half * 0.35f} {low - height * 0.07f} {x} {top}Z";
            canvas.DrawPath(Path(line), Fill(ink));
            if (snow == "") continue;
            canvas.DrawPath(Path($"M{x} {top + height * 0.02f}Q{x + half * 0.3f} {low - height * 0.075f} {x + half * 0.93f} {low - height * 0.005f}Q{x + half * 0.45f} {low - height * 0.035f} {x + half * 0.2f} {low - height * 0.045f}Q{x} {low - height * 0.02f} {x - half * 0.24f} {low - height * 0.05f}Q{x - half * 0.5f} {low - height * 0.03f} {x - half * 0.93f} {low - height * 0.005f}Q{x - half * 0.3f} {low - height * 0.075f} {x} {top + height * 0.02f}Z"), Fill(snow, 0.9f));
        }
    }
}
