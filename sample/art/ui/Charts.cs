/*
 * Paints one picture of a lake seen from above, from the ground up: sheet, trees, water, depth
 * lines, waves, islands, shore line and compass, then two frames. Later layers hide parts of
 * earlier ones, so the order of the calls is part of the result. The shore and the depth lines
 * come from the same formula in Outline, with other sizes and shifts. Scattered things use random
 * numbers with fixed seeds, which keeps the chart the same from one drawing to the next.
 */
using System;
using System.Linq;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>A night chart of the lake, on which the nodes of a chapter are shown.</summary>
static class Charts
{
    /// <summary>
    /// These are floats because they enter the curve formulas; the middle is 352, 286.
    /// </summary>
    const float Width = 704, Height = 572, MiddleX = Width / 2, MiddleY = Height / 2;

    public static readonly Picture Shore = new("ShoreChart", (int)Width, (int)Height, 0, Draw);

    static void Draw(SKCanvas canvas)
    {
        var sheet = Round(0, 0, Width, Height, 18);
        canvas.DrawRoundRect(sheet, new SKPaint { IsAntialias = true }.Falling(0, Height, (0, Color("#2E2A5E")), (1, Color("#1C2150"))));
        canvas.Inside(sheet, () =>
        {
            // Trees are strewn over the whole sheet, and the opaque water painted next hides those
            // that fall into the lake.
            DrawLand(canvas);
            using var lake = Outline(1, 0);
            // A wide, blurred line makes a shimmer around the shore. The water covers its inner
            // half, so it only shows on land.
            canvas.DrawPath(lake, Line(16, "#8C9BE8", 0.1f).Soft(5));
            canvas.DrawPath(lake, new SKPaint { IsAntialias = true }.Shining(MiddleX, MiddleY * 0.9f, Width * 0.55f, (0, Color("#232C6C")), (0.6f, Color("#171D4C")), (1, Color("#10143A"))));
            DrawDepths(canvas);
            DrawWaves(canvas);
            DrawIsland(canvas, 262, 168, 30);
            DrawIsland(canvas, 474, 396, 22);
            // The crisp shore line comes after water and waves, which would otherwise cover its
            // inner half.
            canvas.DrawPath(lake, Line(2, "#A9B8F5", 0.65f));
            DrawRose(canvas, Width - 74, 76);
        });
        // Inset by 1 with a width of 2, the line ends exactly at the edge of the sheet; its radius
        // is 1 smaller than the sheet's for the same reason.
        canvas.DrawRoundRect(Round(1, 1, Width - 2, Height - 2, 17), Line(2, Night, 0.8f));
        canvas.DrawRoundRect(Round(7, 7, Width - 14, Height - 14, 12), Line(1, Glow, 0.28f));
    }

    /// <summary>The shore, or a line inside the lake.</summary>
    /// <param name="size">1 for the shore.</param>
    /// <param name="turn">Shifts the bays, so that the depths don't repeat the shore.</param>
    static SKPath Outline(float size, float turn)
    {
        // One point every 2 degrees, joined by straight lines that are short enough to look like a
        // curve.
        var points = Enumerable.Range(0, 180).Select(i =>
        {
            float angle = i * MathF.Tau / 180;
            // The factors 3, 7 and 13 must be whole numbers, or the curve would not meet itself
            // after a full turn. Together the waves change the radius by at most 0.075 either way.
            float bays = 1 + 0.035f * MathF.Sin(3 * angle + 0.6f + turn) + 0.028f * MathF.Sin(7 * angle + 2.1f + turn) + 0.012f * MathF.Sin(13 * angle + turn);
            // Nearly as square as the sheet, which leaves room for the nodes.
            float square = 1 / MathF.Pow(MathF.Pow(MathF.Abs(MathF.Cos(angle)), 4) + MathF.Pow(MathF.Abs(MathF.Sin(angle)), 4), 0.25f);
            // On the axes the squaring factor is 1; at 45 degrees it is about 1.19, which pushes
            // the corners out from 0.71 to 0.84 of the half width. The farthest point is 352 +
            // 302.7 * 1.075, about 677, still inside the 704 of the sheet.
            float x = MiddleX + Width * 0.43f * size * bays * square * MathF.Cos(angle);
            float y = MiddleY + Height * 0.41f * size * bays * square * MathF.Sin(angle);
            // Path data needs a point as decimal sign, whatever the culture of the machine.
            return FormattableString.Invariant($"{x} {y}");
        });
        return Path("M" + string.Join(" L", points) + "Z");
    }

    static void DrawDepths(SKCanvas canvas)
    {
        // Size, shift and opacity of the lines from the shore inwards: the smaller the ring, the
        // more its bays are shifted and the fainter it is.
        foreach (var (size, turn, opacity) in (ReadOnlySpan<(float, float, float)>)[(0.95f, 0, 0.3f), (0.87f, 0.2f, 0.2f), (0.74f, 0.5f, 0.15f), (0.56f, 0.9f, 0.12f)])
        {
            using var line = Outline(size, turn);
            canvas.DrawPath(line, Line(1.2f, "#8C9BE8", opacity));
        }
    }

    /// <summary>Hills above, firs at the sides.</summary>
    static void DrawLand(SKCanvas canvas)
    {
        // The fixed seed repeats the same trees. One more call to the generator inside the loop
        // would move all the trees after it.
        var random = new Random(7);
        for (var i = 0; i < 260; i++)
        {
            float x = random.NextSingle() * Width, y = random.NextSingle() * Height, size = 5 + random.NextSingle() * 5;
            using var tree = y < Height * 0.2f
                ? Path(FormattableString.Invariant($"M{x - size * 1.6f} {y + size} L{x} {y - size} L{x + size * 1.6f} {y + size}"))
                : Path(FormattableString.Invariant($"M{x - size * 0.5f} {y + size} L{x} {y - size} L{x + size * 0.5f} {y + size} Z"));
            // The wide shapes in the upper fifth are left open at the foot, the narrow ones below
            // are closed.
            canvas.DrawPath(tree, Line(1.3f, "#8C9BE8", 0.32f));
        }
    }

    static void DrawWaves(SKCanvas canvas)
    {
        var random = new Random(3);
        for (var i = 0; i < 46; i++)
        {
            // The ranges keep the waves off the rim of the sheet: x runs from about 84 to 620, y
            // from about 74 to 498.
            float x = Width * (0.12f + 0.76f * random.NextSingle()), y = Height * (0.13f + 0.74f * random.NextSingle());
            using var wave = Path(FormattableString.Invariant($"M{x - 9} {y} q4.5 -5 9 0 q4.5 5 9 0"));
            canvas.DrawPath(wave, Line(1.2f, "#A9B8F5", 0.2f));
        }
    }

    static void DrawIsland(SKCanvas canvas, float x, float y, float size)
    {
        // Two curves run from the left tip over the top to the right and back underneath, all in
        // shares of the size, so that an island of any size keeps its form.
        using var shore = Path(FormattableString.Invariant($"M{x - size} {y} C{x - size} {y - size * 0.8f} {x + size * 0.3f} {y - size * 0.9f} {x + size} {y - size * 0.2f} C{x + size * 1.3f} {y + size * 0.5f} {x - size * 0.6f} {y + size * 0.9f} {x - size} {y}Z"));
        canvas.DrawPath(shore, Fill("#2E2F66"));
        canvas.DrawPath(shore, Line(7, "#8C9BE8", 0.12f));
        canvas.DrawPath(shore, Line(1.5f, "#A9B8F5", 0.5f));
    }

    /// <summary>A compass.</summary>
    static void DrawRose(SKCanvas canvas, float x, float y)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.DrawCircle(0, 0, 44, Fill(Night, 0.6f).Soft(6));
        canvas.DrawCircle(0, 0, 30, Line(1.2f, Glow, 0.6f));
        canvas.DrawCircle(0, 0, 26, Line(0.8f, Glow, 0.35f));
        for (var i = 0; i < 8; i++)
        {
            // Even steps are the main directions and odd ones the shorter diagonals. The first,
            // which points up before any turn, is the longest with 42.
            float length = i % 2 == 1 ? 20 : i == 0 ? 42 : 34, breadth = i % 2 == 1 ? 4 : 6;
            // Each point is split along its middle into a light left half and a dark right half,
            // which makes it look folded.
            using var light = Path(FormattableString.Invariant($"M0 0 L{-breadth} {-breadth} L0 {-length}Z"));
            using var dark = Path(FormattableString.Invariant($"M0 0 L{breadth} {-breadth} L0 {-length}Z"));
            canvas.DrawPath(light, Fill(Glow, 0.9f));
            canvas.DrawPath(dark, Fill(Ember, 0.9f));
            // The turns add up, so the same upright shape serves for all eight directions.
            canvas.RotateDegrees(45);
        }
        canvas.Restore();
    }
}
