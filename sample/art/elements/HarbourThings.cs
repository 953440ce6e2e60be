/*
 * Paints what stands on the quay. Each entry of All ties a name and a size to a drawing method and
 * runs it through Standing, which moves the origin to the foot of the thing: x then runs both ways
 * from the middle, and y is negative above the ground. The methods paint from back to front,
 * because later shapes cover earlier ones. Boom, BoomSlot and Sunk rest on the same slant from
 * Deep, so a change to one concerns the others. RoadThings and ShrineThings use Standing too.
 */
using System;
using SkiaSharp;
using static Drawing.Brush;
using static Drawing.Joinery;

namespace Drawing;

/// <summary>What one meets on the quay. All of it stands on a line 12 above the lower edge.</summary>
static class HarbourThings
{
    /// <summary>
    /// Width and height stand twice in each entry, for the picture and for Standing, and must
    /// agree, or the thing leaves its place. Names also work as prefixes for the program's
    /// arguments: Boom repaints BoomSlot as well.
    /// </summary>
    public static readonly Picture[] All =
    [
        new("FerryBell", 170, 260, 0, canvas => Standing(canvas, 170, 260, FerryBell)),
        new("FallenLantern", 110, 80, 0, canvas => Standing(canvas, 110, 80, FallenLantern)),
        new("Winch", 190, 170, 0, canvas => Standing(canvas, 190, 170, Winch)),
        new("Boom", 190, 220, 0, canvas => Standing(canvas, 190, 220, Boom, foot: 70)),
        new("BoomSlot", 190, 140, 0, canvas => Standing(canvas, 190, 140, BoomSlot, foot: 70)),
        new("Sunk", 190, 330, 0, canvas => Standing(canvas, 190, 330, Sunk, foot: 270)),
    ];

    /// <summary>
    /// The shift stays on the canvas, so call this once, before drawing. At 190 by 220 with a foot
    /// of 70 the origin lands at (95, 150), which leaves 70 below it for parts nearer to the
    /// viewer.
    /// </summary>
    public static void Standing(SKCanvas canvas, float width, float height, Action<SKCanvas> draw, float foot = 12)
    {
        canvas.Translate(width / 2, height - foot);
        draw(canvas);
    }

    /// <summary>It hangs between two posts, under a small roof.</summary>
    static void FerryBell(SKCanvas canvas)
    {
        canvas.Shade(0, 1, 66);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            canvas.Piece(Stone, $"M{side * 46 - 13} 3L{side * 46 - 10} -14H{side * 46 + 10}L{side * 46 + 13} 3Z");
            canvas.Piece(Wood, $"M{side * 46 - 6} -13L{side * 43 - 5} -196H{side * 43 + 5}L{side * 46 + 6} -13Z");
        }
        canvas.Piece(Wood, "M-58 -176H58V-164H-58Z");
        canvas.DrawLine(0, -164, 0, -150, Line(5, "#2A1B30"));
        // The bell, with a band of studs.
        canvas.Halo(0, -110, 62, "#FFC066", 0.35f);
        canvas.Piece(Bronze, "M-9 -154Q0 -162 9 -154Q25 -148 26 -122Q27 -98 36 -88Q0 -78 -36 -88Q-27 -98 -26 -122Q-25 -148 -9 -154Z");
        canvas.DrawPath(Path("M-27 -112Q0 -104 27 -112M-26 -122Q0 -114 26 -122"), Line(1.4f, "#6A3A2C"));
        // The square lowers the outer studs along the curve of the bell: at 16 it adds about 2, at
        // 5.5 only 0.24.
        foreach (var at in (ReadOnlySpan<float>)[-16, -5.5f, 5.5f, 16]) canvas.DrawCircle(at, -134 + at * at * 0.008f, 2.4f, Fill("#FFE9AE"));
        canvas.DrawPath(Path("M-20 -140Q-23 -118 -29 -94"), Line(3, "#FFF3C8", 0.6f).Soft(1));
        canvas.DrawOval(0, -85, 33, 4.5f, Fill("#3A1E28"));
        canvas.DrawCircle(0, -81, 5.5f, Fill("#8A5230"));
        canvas.Rope("M0 -77Q5 -58 0 -42", 2.6f);
        canvas.DrawCircle(0, -40, 4.5f, Fill("#D8483A"));
        for (var thread = -2; thread <= 2; thread++) canvas.DrawLine(thread * 0.8f, -37, thread * 2.4f, -21, Line(1.7f, "#E8603A"));
        // Shingles that bend up at the ends.
        canvas.Piece(Lacquer, "M-76 -190Q-40 -196 -16 -224H16Q40 -196 76 -190L70 -180Q0 -192 -70 -180Z");
        for (var at = -5; at <= 5; at++) canvas.DrawPath(Path($"M{at * 3} -223Q{at * 7} -200 {at * 13} -186"), Line(1, "#521C3C", 0.7f));
        canvas.Piece(Lacquer, "M-21 -230H21L18 -221H-18Z");
    }

    /// <summary>It came down too early, and its flame is nearly out.</summary>
    static void FallenLantern(SKCanvas canvas)
    {
        canvas.Shade(0, 1, 42);
        canvas.Halo(2, -24, 48, "#FF9A48", 0.6f);
        canvas.Save();
        // Read these three calls from the last to the first: the lantern's point (32, 32) goes to
        // the origin, turns by 68 degrees and lands at (2, -25). The tear is drawn before Restore,
        // so it turns with the lantern.
        canvas.Translate(2, -25);
        canvas.RotateDegrees(68);
        canvas.Translate(-32, -32);
        SkyLantern.Draw(canvas);
        using var tear = Path("M20 8L26 19L22 24L30 32L25 36L28 42L17 33L19 24L14 17Z");
        canvas.DrawPath(tear, Fill("#5A1E1C", 0.85f));
        canvas.DrawPath(tear, Line(1, "#FFE0A0", 0.8f));
        canvas.Restore();
        canvas.Piece(("#FFFFFF", "#F4E4C4", "#C8A488"), "M-42 -2L-34 -14L-14 -9L-21 3Z");
        canvas.DrawPath(Path("M-35 -8L-21 -4M-37 -5L-26 -1.6"), Line(1.1f, "#7A4A48"));
    }

    /// <summary>A drum with a rope that leads into the ground, and a crank.</summary>
    static void Winch(SKCanvas canvas)
    {
        canvas.Shade(0, 1, 78);
        canvas.Rope("M30 -60Q66 -40 76 -2", 4);
        canvas.Piece(Iron, "M62 3Q64 -11 76 -12Q88 -11 90 3Z");
        canvas.Piece(Wood, "M-50 3L-30 -104H-16L-12 3H-26L-25 -34L-33 -34L-38 3Z");
        canvas.Piece(Wood, "M-34 -88H36V-36H-34Z");
        // The turns lie 8 apart, from -22 to 26, and reach 2 past the drum above and below. The
        // last one goes under the post that is painted next.
        for (var turn = 0; turn < 7; turn++) canvas.Rope($"M{-22 + turn * 8} -90Q{-18 + turn * 8} -62 {-22 + turn * 8} -34", 4.4f);
        canvas.Piece(Wood, "M12 3L24 -104H38L58 3H46L41 -34H33L26 3Z");
        canvas.DrawCircle(31, -62, 14, Fill("#20244A"));
        canvas.DrawCircle(31, -62, 12, new SKPaint { IsAntialias = true }.Shining(27, -66, 16, (0, Color(Iron.Light)), (0.5f, Color(Iron.Face)), (1, Color(Iron.Dark))));
        canvas.DrawPath(Path("M31 -62L58 -100"), Line(8, "#170F2C"));
        canvas.DrawPath(Path("M31 -62L58 -100"), Line(5.6f, Iron.Face));
        canvas.DrawPath(Path("M29.5 -63.5L56 -101"), Line(1.3f, Iron.Light, 0.8f));
        canvas.Piece(Lacquer, "M52 -106L78 -120L82 -111L56 -97Z");
        canvas.DrawCircle(31, -62, 4, Fill(Bronze.Face));
    }

    /// <summary>Two rails across the way. They lean like the joints of the ground.</summary>
    static void Boom(SKCanvas canvas)
    {
        // Deep gives (19.8, -36) for the rear end and (-25.3, 46) for the front. The rear post
        // comes first, then the rails, then the front post, so that nearer parts cover the ends of
        // farther ones.
        var (rearX, rearY) = Deep(0, 36);
        var (frontX, frontY) = Deep(0, -46);
        Post(rearX, rearY, 0.9f);
        foreach (var height in (ReadOnlySpan<float>)[44, 92])
        {
            using var rail = Path($"M{frontX} {frontY - height}L{rearX} {rearY - height * 0.94f}V{rearY - height * 0.94f + 15}L{frontX} {frontY - height + 18}Z");
            canvas.DrawPath(rail, Fill("#F4DCC0"));
            canvas.Save();
            canvas.ClipPath(rail, SKClipOperation.Intersect, true);
            // The stripes start in front of the rail and run past it, because each leans 46 to the
            // right; the clip trims them. The outline waits for Restore, or the clip would cut off
            // its outer half.
            for (var stripe = -1; stripe < 6; stripe++)
            {
                var at = frontX + stripe * 15;
                canvas.DrawPath(Path($"M{at} {frontY + 30}L{at + 46} {rearY - 140}H{at + 53}L{at + 7} {frontY + 30}Z"), Fill("#C8443E"));
            }
            canvas.Restore();
            canvas.DrawPath(rail, Line(1.4f, "#170F2C", 0.9f));
        }
        Post(frontX, frontY, 1);

        void Post(float x, float y, float scale) => canvas.At(x, y, scale, () =>
        {
            canvas.Piece(Wood, "M-9 2L-8 -116H8L9 2Z");
            canvas.Piece(Iron, "M-10 -104H10V-96H-10Z");
            canvas.Piece(Iron, "M-10 -52H10V-44H-10Z");
            canvas.Piece(Bronze, "M-10 -116Q-9 -128 0 -130Q9 -128 10 -116Z");
        });
    }

    /// <summary>The opening in the ground that the boom sinks into.</summary>
    static void BoomSlot(SKCanvas canvas)
    {
        // The slot runs from depth 44 to -56, a little past the boom's 36 and -46, so both posts
        // stand within it.
        var (rearX, rearY) = Deep(0, 44);
        var (frontX, frontY) = Deep(0, -56);
        canvas.DrawPath(Path($"M{frontX - 19} {frontY}L{rearX - 15} {rearY}H{rearX + 15}L{frontX + 19} {frontY}Z"), Fill("#8A6C84"));
        canvas.DrawPath(Path($"M{frontX - 19} {frontY}L{rearX - 15} {rearY}H{rearX + 15}L{frontX + 19} {frontY}Z"), Line(1.4f, "#E0A898", 0.7f));
        canvas.DrawPath(Path($"M{frontX - 12} {frontY - 4}L{rearX - 9} {rearY + 4}H{rearX + 9}L{frontX + 12} {frontY - 4}Z"), Fill("#0C0820"));
    }

    /// <summary>Everything below the ground's line: only its outline matters, which hides what has sunk.</summary>
    static void Sunk(SKCanvas canvas)
    {
        // Keep these depths equal to Boom's. The upper edge lies at 49 in front and -33 at the
        // rear, just below the posts' feet, and the shape fills the picture down to 270, its lower
        // edge.
        var (rearX, rearY) = Deep(0, 36);
        var (frontX, frontY) = Deep(0, -46);
        canvas.DrawPath(Path($"M-95 {frontY + 3}H{frontX + 10}L{rearX + 10} {rearY + 3}H95V270H-95Z"), Fill("#FFFFFF"));
    }
}
