/*
 * Paints the altar, the gate and the great lantern, each around a foot that HarbourThings.Standing
 * sets as the origin. The gate comes in three pictures, rear post, leaf and front with roof, so
 * that the leaf can lie between the other two; they share a foot of 70 and take their slant from
 * Deep, which keeps them in line. The lantern is one method painted twice, dark and lit. Snow is a
 * helper that lays a strip over a finished piece, so its calls follow the pieces they cover.
 */
using System;
using SkiaSharp;
using static Drawing.Brush;
using static Drawing.Joinery;

namespace Drawing;

/// <summary>The shrine's gate, its altar, and the great lantern. Snow lies on them.</summary>
static class ShrineThings
{
    /// <summary>
    /// GateRear and GateFront have the same size and foot, so they match corner on corner. The
    /// leaf's picture is smaller, but its origin is also in the middle and 70 above the lower edge:
    /// line the three up by that point.
    /// </summary>
    public static readonly Picture[] All =
    [
        new("Altar", 290, 230, 0, canvas => HarbourThings.Standing(canvas, 290, 230, Altar)),
        new("GateRear", 330, 520, 0, canvas => HarbourThings.Standing(canvas, 330, 520, GateRear, foot: 70)),
        new("GateLeaf", 190, 420, 0, canvas => HarbourThings.Standing(canvas, 190, 420, GateLeaf, foot: 70)),
        new("GateFront", 330, 520, 0, canvas => HarbourThings.Standing(canvas, 330, 520, GateFront, foot: 70)),
        new("GreatLantern", 230, 330, 0, canvas => HarbourThings.Standing(canvas, 230, 330, canvas => GreatLantern(canvas, isLit: false))),
        new("GreatLanternLit", 230, 330, 0, canvas => HarbourThings.Standing(canvas, 230, 330, canvas => GreatLantern(canvas, isLit: true))),
    ];

    static void Snow(SKCanvas canvas, string outline)
    {
        // Unlike Piece, this adds neither outline nor dark side. The gradient spans the strip's
        // own height, so a thin strip also runs from white to blue.
        using var shape = Path(outline);
        canvas.DrawPath(shape, new SKPaint { IsAntialias = true }.Falling(shape.Bounds.Top, shape.Bounds.Bottom, (0, Color("#FFFFFF")), (0.5f, Color("#DCE8F8")), (1, Color("#A4B8E0"))));
    }

    /// <summary>A stone table with three hollows, under a rope with paper strips.</summary>
    static void Altar(SKCanvas canvas)
    {
        canvas.Shade(0, 2, 116);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            canvas.Piece(Lacquer, $"M{side * 112 - 8} 2L{side * 108 - 7} -186H{side * 108 + 7}L{side * 112 + 8} 2Z");
            canvas.Piece(Stone, $"M{side * 112 - 16} 4L{side * 112 - 12} -14H{side * 112 + 12}L{side * 112 + 16} 4Z");
        }
        canvas.Piece(Lacquer, "M-134 -198Q0 -184 134 -198L130 -182Q0 -168 -130 -182Z");
        Snow(canvas, "M-135 -198Q-90 -206 -30 -195T60 -196T135 -198Q70 -186 0 -187T-135 -198Z");
        canvas.Rope("M-104 -164Q0 -128 104 -164", 6);
        // The strips hang where the rope passes. It sags from -164 to -146 in the middle, since a
        // curve goes only halfway to its control point, and is near -153 at 66; a new sag needs
        // new heights here.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-66, -152), (-24, -145), (20, -145), (62, -152)])
            canvas.DrawPath(Path($"M{x} {y}l8 3l-4 10l9 3l-6 12l-7 -2l4 -11l-9 -3Z"), Fill("#F8F4FF"));
        canvas.Piece(Stone, "M-74 2L-66 -52H66L74 2Z");
        canvas.DrawPath(Path("M-40 -10Q-36 -34 0 -34Q36 -34 40 -10M0 -34V-12"), Line(2, Stone.Dark, 0.7f));
        canvas.Piece(Stone, "M-88 -50L-82 -74H82L88 -50Z");
        foreach (var x in (ReadOnlySpan<float>)[-50, 0, 50])
        {
            canvas.Halo(x, -72, 34, "#8CD8FF", 0.7f);
            canvas.DrawOval(x, -70, 18, 5.5f, Fill("#1C2450"));
            canvas.DrawOval(x, -69, 13, 3.4f, Fill("#A8E8FF").Soft(1.5f));
            // The rim repeats the dark oval and comes last, over the soft edge of the glow.
            canvas.DrawOval(x, -70, 18, 5.5f, Line(1.5f, "#E6ECFF", 0.9f));
        }
        Snow(canvas, "M-80 2Q-70 -9 -54 -6Q-42 -12 -30 -3Q-50 6 -80 2Z");
        Snow(canvas, "M34 2Q46 -10 60 -7Q72 -8 80 3Q56 7 34 2Z");
    }

    /// <summary>The deeper post, and the wall above that the leaf rises into.</summary>
    static void GateRear(SKCanvas canvas)
    {
        // This gives (20.9, -38), just behind the leaf's rear end at depth 36. The post's top at
        // -300 lies within the plaster that GateFront paints.
        var (x, y) = Deep(0, 38);
        canvas.Shade(x, y, 26);
        canvas.Piece(Lacquer, $"M{x - 15} {y + 2}L{x - 12} -300H{x + 12}L{x + 15} {y + 2}Z");
        canvas.Piece(Stone, $"M{x - 21} {y + 4}L{x - 18} {y - 20}H{x + 18}L{x + 21} {y + 4}Z");
    }

    /// <summary>Beams and iron, seen from the side. It leans like the joints of the road.</summary>
    static void GateLeaf(SKCanvas canvas)
    {
        const float height = 170;
        // The leaf spans (-25.3, 46) to (19.8, -36), between the posts at depths -50 and 38. Its
        // sides stay upright and only the upper and lower edges slant.
        var (rearX, rearY) = Deep(0, 36);
        var (frontX, frontY) = Deep(0, -46);
        canvas.Piece(Wood, $"M{frontX} {frontY}L{rearX} {rearY}V{rearY - height}L{frontX} {frontY - height}Z");
        for (var board = 1; board < 5; board++)
        {
            // The division is done in floats, so the joints split the slant evenly: the first
            // stands at about (-16.3, 29.6).
            float x = frontX + (rearX - frontX) * board / 5, y = frontY + (rearY - frontY) * board / 5;
            canvas.DrawLine(x, y, x, y - height, Line(1.6f, "#3E2846", 0.85f));
        }
        foreach (var at in (ReadOnlySpan<float>)[18, 78, 138])
        {
            canvas.Piece(Iron, $"M{frontX - 2} {frontY - at}L{rearX + 2} {rearY - at}V{rearY - at - 15}L{frontX - 2} {frontY - at - 16}Z");
            // The studs climb 19.5 for each 11 to the right, close to the leaf's own slope of 82
            // for 45, and so stay within the band.
            for (var stud = 0; stud < 4; stud++)
                canvas.DrawCircle(frontX + 6 + stud * 11, frontY - at - 11 - stud * 19.5f, 2.6f, Fill(Iron.Light));
        }
    }

    /// <summary>The nearer post and the roof, which hide the leaf when it is up.</summary>
    static void GateFront(SKCanvas canvas)
    {
        var (x, y) = Deep(0, -50);
        canvas.Shade(x, y, 28);
        canvas.Piece(Lacquer, $"M{x - 17} {y + 2}L{x - 14} -230H{x + 14}L{x + 17} {y + 2}Z");
        canvas.Piece(Stone, $"M{x - 24} {y + 4}L{x - 20} {y - 22}H{x + 20}L{x + 24} {y + 4}Z");
        Snow(canvas, $"M{x - 26} {y + 3}Q{x - 16} {y - 9} {x} {y - 5}T{x + 26} {y + 3}Q{x} {y + 8} {x - 26} {y + 3}Z");
        // The head of the gate: plaster between beams, under a heavy roof.
        canvas.Piece(("#FFF4F0", "#8C94C0", "#4A4E84"), "M-78 -214V-372H78V-214Z");
        canvas.Piece(Lacquer, "M-88 -206H88V-226H-88Z");
        canvas.Piece(Lacquer, "M-84 -292H84V-304H-84Z");
        // These posts run up to -372, and the roof painted later hides their tops.
        foreach (var post in (ReadOnlySpan<float>)[-78, 0, 78]) canvas.Piece(Lacquer, $"M{post - 6} -226V-372H{post + 6}V-226Z");
        canvas.DrawCircle(-39, -258, 17, Fill("#343E6A"));
        canvas.DrawCircle(-39, -258, 14, new SKPaint { IsAntialias = true }.Shining(-39, -254, 16, (0, Color("#FFF3DC")), (1, Color("#D8A050"))));
        canvas.DrawCircle(39, -258, 17, Fill("#343E6A"));
        canvas.DrawCircle(39, -258, 14, Fill("#C8D8FF"));
        // A disc in the colour of the frame covers the upper right of the pale one and leaves a
        // crescent.
        canvas.DrawCircle(45, -262, 12, Fill("#343E6A"));
        canvas.Piece(("#A8B8F0", "#3A4478", "#1C2048"), "M-150 -356Q-92 -364 -62 -416H62Q92 -364 150 -356L142 -340Q0 -358 -142 -340Z");
        for (var at = -7; at <= 7; at++) canvas.DrawPath(Path($"M{at * 8} -415Q{at * 11.5f} -374 {at * 19} -349"), Line(1.3f, "#1C2048", 0.8f));
        canvas.Piece(("#A8B8F0", "#3A4478", "#1C2048"), "M-70 -426H70L64 -410H-64Z");
        Snow(canvas, "M-72 -427Q-40 -436 0 -432T72 -427L84 -398Q70 -388 58 -400Q40 -380 22 -398Q4 -384 -14 -400Q-34 -382 -50 -400Q-70 -386 -86 -396Z");
        Snow(canvas, "M-151 -357Q-120 -366 -104 -376Q-84 -372 -92 -360Q-110 -350 -151 -357Z");
        Snow(canvas, "M151 -357Q120 -366 106 -374Q88 -368 98 -358Q116 -350 151 -357Z");
    }

    /// <summary>Paper in a frame of iron, as tall as a house door; nobody has lit it for long.</summary>
    static void GreatLantern(SKCanvas canvas, bool isLit)
    {
        // isLit changes colours only: the paper's gradient, the ribs and the painted flame. Keep
        // the outlines free of it, so that one picture can take the other's place without a jump.
        canvas.Shade(0, 2, 88);
        canvas.Piece(Stone, "M-88 4L-78 -18H78L88 4Z");
        canvas.Piece(Stone, "M-66 -17L-60 -36H60L66 -17Z");
        using var paper = Path("M-44 -50Q-92 -96 -92 -150Q-90 -212 -44 -242H44Q90 -212 92 -150Q92 -96 44 -50Z");
        canvas.DrawPath(paper, new SKPaint { IsAntialias = true }.Shining(0, -130, 118, isLit
            ? [(0, Color("#FFFBEE")), (0.5f, Color("#FFCF7A")), (1, Color("#E0703A"))]
            : [(0, Color("#E8D0DC")), (0.5f, Color("#A890B4")), (1, Color("#4E4478"))]));
        // The clip holds ribs and flame inside the paper, as the ribs run to 96 and the paper only
        // to 92. The paper's outline follows after Restore, so that it keeps its full width.
        canvas.Save();
        canvas.ClipPath(paper, SKClipOperation.Intersect, true);
        for (var rib = 1; rib < 9; rib++)
        {
            // The bend changes sign at -146, as on a round body seen from that height: the first
            // rib, at -220.5, has -8.9 and arches upwards, while the last, at -70, has 9.1 and
            // sags.
            float y = -242 + rib * 21.5f, bend = (y + 146) * 0.12f;
            canvas.DrawPath(Path($"M-96 {y - bend}Q0 {y + bend * 1.6f} 96 {y - bend}"), Line(1.7f, isLit ? "#B8502C" : "#3C3264", 0.7f));
        }
        // A painted flame.
        canvas.DrawPath(Path("M2 -212C10 -180 44 -160 38 -118C34 -94 18 -84 0 -84C-20 -84 -36 -96 -38 -120C-40 -146 -20 -154 -16 -178C-6 -170 -4 -160 -3 -152C4 -170 6 -190 2 -212Z"), Fill(isLit ? "#F06A2C" : "#8A3A5C", 0.75f));
        canvas.Restore();
        canvas.DrawPath(paper, Line(2, "#1C1640"));
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            canvas.DrawPath(Path($"M{side * 62} -36Q{side * 108} -100 {side * 104} -150T{side * 52} -252"), Line(5, Iron.Dark));
        // The light isn't mirrored: side * 61 - 1 gives -62 and 60, so it runs along the middle of
        // the left strap but 2 to the left on the right one.
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            canvas.DrawPath(Path($"M{side * 61 - 1} -37Q{side * 107 - 1} -100 {side * 103 - 1} -150T{side * 51 - 1} -252"), Line(1.5f, Iron.Light, 0.8f));
        // This collar and the cap after it hide the paper's lower and upper edges, so they must
        // come after the paper.
        canvas.Piece(Iron, "M-52 -36L-48 -54H48L52 -36Z");
        canvas.Piece(Iron, "M-56 -238L-46 -262H46L56 -238Z");
        canvas.Piece(Iron, "M-30 -260Q-24 -284 0 -290Q24 -284 30 -260Z");
        canvas.DrawCircle(0, -297, 9, Line(4.4f, Iron.Face));
        Snow(canvas, "M-50 -262Q-32 -272 -28 -268Q-20 -290 0 -293Q20 -290 28 -270Q40 -272 50 -262Q30 -256 14 -262Q-10 -254 -50 -262Z");
        Snow(canvas, "M-86 2Q-74 -24 -50 -20Q-38 -24 -28 -14Q-50 6 -86 2Z");
        Snow(canvas, "M30 3Q44 -20 64 -20Q80 -18 87 3Q60 8 30 3Z");
    }
}
