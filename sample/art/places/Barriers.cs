/*
 * Paints the pictures of a harbour boom and of a shrine's bars and gate, each listed in All with
 * its size and drawing function. They share one slanted ground line: Rear gives its far end for a
 * picture's height, and At walks from there to the near end. Heights are subtracted from points on
 * that line, so whatever is drawn between its ends keeps the slant of the road. Parts are painted
 * from back to front, because later ones cover earlier ones.
 */
using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>
/// What stands across a road. It is seen from the side, so its rear end lies up and to the right of the front one, as the joints of the
/// paving do.
/// </summary>
static class Barriers
{
    /// <summary>
    /// The near end of the ground line lies Depth lower and Lean further left than the rear end.
    /// </summary>
    const float Depth = 84, Lean = 46;

    /// <summary>
    /// The two gate pictures have the same size and both take their feet from Rear(400), so they
    /// fit together when laid on the same spot. Changing the height of one alone would pull the
    /// lintel off the rear pillar.
    /// </summary>
    public static readonly Picture[] All =
    [
        new("HarbourBoom", 110, 220, 0, DrawBoom),
        new("HarbourBollard", 60, 120, 0, canvas => Bollard(canvas, new(30, 110))),
        new("ShrineBars", 110, 310, 0, DrawBars),
        new("ShrineGateRear", 140, 400, 0, canvas => Pillar(canvas, Rear(400))),
        new("ShrineGateFront", 140, 400, 0, DrawFront),
    ];

    /// <summary>The foot of the rear end, in a picture of that height.</summary>
    static SKPoint Rear(float height) => new(85, height - 16 - Depth);

    /// <summary>
    /// Share runs from 0 at the rear to 1 at the front. In a picture 220 high the rear is (85, 120)
    /// and the front (39, 204), which leaves 16 below the front foot.
    /// </summary>
    static SKPoint At(SKPoint rear, float share) => new(rear.X - Lean * share, rear.Y + Depth * share);

    /// <summary>A striped pole and two ropes, which hang between two bollards.</summary>
    static void DrawBoom(SKCanvas canvas)
    {
        var rear = Rear(220);
        foreach (var height in (ReadOnlySpan<float>)[24, 46])
        {
            SKPoint from = At(rear, 0), to = At(rear, 1);
            // A quadratic curve passes halfway between its chord and its control point, so the 12
            // added here makes the rope sag by 6 in the middle.
            canvas.DrawPath(Path($"M{from.X} {from.Y - height}Q{(from.X + to.X) / 2} {(from.Y + to.Y) / 2 - height + 12} {to.X} {to.Y - height}"), Line(3, "#2A1F3C"));
            canvas.DrawPath(Path($"M{from.X} {from.Y - height - 1}Q{(from.X + to.X) / 2} {(from.Y + to.Y) / 2 - height + 11} {to.X} {to.Y - height - 1}"), Line(1, "#B88C78", 0.8f));
        }
        const int stripes = 8;
        for (var i = 0; i < stripes; i++)
        {
            // Each stripe begins where the last one ended, 5.75 further left and 10.5 lower.
            SKPoint from = At(rear, (float)i / stripes), to = At(rear, (i + 1f) / stripes);
            var stripe = new SKPaint { IsAntialias = true, Color = Color(i % 2 == 0 ? "#C8503C" : "#F0DCC0"), Style = SKPaintStyle.Stroke, StrokeWidth = 13, StrokeCap = SKStrokeCap.Butt };
            // The extra 0.6 lets neighbouring stripes overlap slightly; with butt caps a thin gap
            // could show at the joints otherwise.
            canvas.DrawLine(from.X, from.Y - 72, to.X, to.Y - 72 + 0.6f, stripe);
        }
        // Moved 4 left and 4 up, the light lies about 5.4 from the pole's centre line, just inside
        // its half width of 6.5.
        canvas.DrawLine(At(rear, 0).X - 4, At(rear, 0).Y - 76, At(rear, 1).X - 4, At(rear, 1).Y - 76, Line(1.4f, "#FFE4C0", 0.5f));
    }

    /// <summary>
    /// The foot is the middle of the base. The cap reaches from 89 to 99 above it and so hides the
    /// top of the shaft, which ends at 92.
    /// </summary>
    static void Bollard(SKCanvas canvas, SKPoint foot)
    {
        canvas.DrawOval(foot.X, foot.Y, 17, 5, Fill("#120D28", 0.55f).Soft(2.5f));
        canvas.DrawPath(Path($"M{foot.X - 9} {foot.Y}L{foot.X - 8} {foot.Y - 92}H{foot.X + 8}L{foot.X + 9} {foot.Y}Q{foot.X} {foot.Y + 5} {foot.X - 9} {foot.Y}Z"),
            new SKPaint { IsAntialias = true }.Falling(foot.Y - 92, foot.Y, (0, Color("#6E4C62")), (1, Color("#3A2848"))));
        canvas.DrawRoundRect(Round(foot.X - 12, foot.Y - 99, 24, 10, 4), Fill("#8A6276"));
        canvas.DrawLine(foot.X - 9, foot.Y - 97, foot.X + 9, foot.Y - 97, Line(1.2f, "#F0B8A0", 0.6f));
        canvas.DrawLine(foot.X - 6, foot.Y - 86, foot.X - 7, foot.Y - 6, Line(1.4f, "#E0948A", 0.45f));
    }

    /// <summary>A lattice of old iron, with snow on its crossbars.</summary>
    static void DrawBars(SKCanvas canvas)
    {
        const int bars = 6;
        const float top = 205;
        var rear = Rear(310);
        // Counting up to and including bars gives seven uprights, one at each end of the line.
        // They run from the rear to the front, so a nearer one covers the one behind.
        for (var i = 0; i <= bars; i++)
        {
            var foot = At(rear, (float)i / bars);
            canvas.DrawLine(foot.X, foot.Y - top, foot.X, foot.Y - 2, Line(4.4f, "#1C2448"));
            canvas.DrawLine(foot.X - 1.1f, foot.Y - top, foot.X - 1.1f, foot.Y - 2, Line(1.1f, "#A8BCE8", 0.75f));
            canvas.DrawPath(Path($"M{foot.X - 3.4f} {foot.Y - 5}L{foot.X} {foot.Y + 4}L{foot.X + 3.4f} {foot.Y - 5}Z"), Fill("#1C2448"));
        }
        // The crossbars come after the uprights in order to lie over them. The highest is at 200,
        // so the uprights stand out 5 above its centre.
        foreach (var height in (ReadOnlySpan<float>)[30, 88, 146, 200])
        {
            SKPoint from = At(rear, 0), to = At(rear, 1);
            canvas.DrawLine(from.X, from.Y - height, to.X, to.Y - height, Line(6, "#26305A"));
            canvas.DrawLine(from.X - 1, from.Y - height - 2.6f, to.X - 1, to.Y - height - 2.6f, Line(2.2f, "#E4ECFC", 0.85f));
        }
    }

    static void DrawFront(SKCanvas canvas)
    {
        SKPoint rear = Rear(400), front = At(rear, 1);
        Pillar(canvas, front);
        // The lintel lies on both pillars.
        const float height = 232, thick = 30;
        // The lintel starts 232 above the feet while a pillar is 236 high, so it covers the
        // pillars' upper ends and leaves no gap. This side face must come before the front face,
        // which overlaps its near edge by 2.
        using var side = Path($"M{front.X - 17} {front.Y - height}L{rear.X - 15} {rear.Y - height}V{rear.Y - height - thick}L{front.X - 17} {front.Y - height - thick}Z");
        canvas.DrawPath(side, Fill("#4E5F92"));
        using var face = Path($"M{front.X - 19} {front.Y - height}H{front.X + 19}V{front.Y - height - thick}H{front.X - 19}Z");
        canvas.DrawPath(face, new SKPaint { IsAntialias = true }.Falling(front.Y - height - thick, front.Y - height, (0, Color("#7C90C0")), (1, Color("#4A5A8C"))));
        using var cap = Path($"M{front.X - 23} {front.Y - height - thick + 2}L{rear.X - 20} {rear.Y - height - thick + 2}Q{rear.X} {rear.Y - height - thick - 14} {rear.X + 22} {rear.Y - height - thick + 1}L{front.X + 23} {front.Y - height - thick + 2}Q{front.X} {front.Y - height - thick + 8} {front.X - 23} {front.Y - height - thick + 2}Z");
        canvas.DrawPath(cap, new SKPaint { IsAntialias = true }.Falling(rear.Y - height - thick - 10, front.Y - height - thick + 6, (0, Color("#F2F8FF")), (0.6f, Color("#D4E0F6")), (1, Color("#A8BCE0"))));
    }

    static void Pillar(SKCanvas canvas, SKPoint foot)
    {
        const float height = 236;
        canvas.DrawOval(foot.X, foot.Y + 1, 26, 6, Fill("#0E1230", 0.55f).Soft(3));
        canvas.DrawRect(foot.X - 13, foot.Y - height, 26, height, new SKPaint().Falling(foot.Y - height, foot.Y, (0, Color("#7488B8")), (0.7f, Color("#52649A")), (1, Color("#3A4A7C"))));
        canvas.DrawRect(foot.X - 13, foot.Y - height, 5, height, Fill("#B4C6EC", 0.5f));
        canvas.DrawRect(foot.X + 7, foot.Y - height, 6, height, Fill("#1C2650", 0.4f));
        // Joints fall at 46, 92, 138, 184 and 230 above the foot.
        for (var joint = 46; joint < height; joint += 46) canvas.DrawLine(foot.X - 13, foot.Y - joint, foot.X + 13, foot.Y - joint, Line(1.4f, "#26305C", 0.8f));
        canvas.DrawRoundRect(Round(foot.X - 18, foot.Y - 15, 36, 17, 3), Fill("#5E70A6"));
        // T mirrors the previous control point, (-8, -21) about (0, -17), to (8, -13), so the snow
        // heaps up on the left and dips on the right.
        canvas.DrawPath(Path($"M{foot.X - 19} {foot.Y - 14}Q{foot.X - 8} {foot.Y - 21} {foot.X} {foot.Y - 17}T{foot.X + 19} {foot.Y - 14}Z"), Fill("#E4ECFC"));
    }
}
