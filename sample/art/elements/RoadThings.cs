/*
 * Paints what lies and stands along the roads. Most entries of All go through
 * HarbourThings.Standing, so their methods draw around a foot at (0, 0) with negative y upwards;
 * Slip and ColdLight skip it and draw from the picture's upper left corner. Shapes are laid from
 * back to front with Joinery's materials, and local functions repeat boards, logs and boxes. Moss,
 * straw and reeds are scattered by Random with fixed seeds, so a repaint gives the same picture as
 * long as the order of the draws stays the same.
 */
using System;
using SkiaSharp;
using static Drawing.Brush;
using static Drawing.Joinery;

namespace Drawing;

/// <summary>What stands on the roads of the marsh and the shrine. It mostly waits on a line 12 above the lower edge.</summary>
static class RoadThings
{
    /// <summary>
    /// The foot says how much room lies below the origin: 24 puts the boat's water line there, 30
    /// leaves space for heaps that spill towards the viewer. Sizes must match those given to
    /// Standing.
    /// </summary>
    public static readonly Picture[] All =
    [
        new("Waystone", 170, 230, 0, canvas => HarbourThings.Standing(canvas, 170, 230, Waystone)),
        new("Chest", 140, 120, 0, canvas => HarbourThings.Standing(canvas, 140, 120, Chest)),
        new("Logs", 160, 60, 0, canvas => HarbourThings.Standing(canvas, 160, 60, Logs)),
        new("Boat", 460, 260, 0, canvas => HarbourThings.Standing(canvas, 460, 260, Boat, foot: 24)),
        new("Wares", 200, 90, 0, canvas => HarbourThings.Standing(canvas, 200, 90, Wares, foot: 6)),
        new("Crates", 230, 210, 0, canvas => HarbourThings.Standing(canvas, 230, 210, Crates, foot: 30)),
        new("FallenReeds", 310, 200, 0, canvas => HarbourThings.Standing(canvas, 310, 200, FallenReeds, foot: 30)),
        new("SnowHeap", 250, 190, 0, canvas => HarbourThings.Standing(canvas, 250, 190, SnowHeap, foot: 30)),
        new("Slip", 40, 70, 0, Slip),
        new("ColdLight", 90, 120, 0, ColdLight),
    ];

    /// <summary>A milestone with a lit hollow, and boards that point to all sides.</summary>
    static void Waystone(SKCanvas canvas)
    {
        canvas.Shade(0, 1, 50);
        // The pole goes first: the boards are nailed over it, and the stone painted later hides
        // its lower end at -60.
        canvas.Piece(Wood, "M14 -60L17 -206H26L25 -60Z");
        Board(-1, -196, "M20 -198L-46 -190L-60 -178L-44 -168L22 -174Z");
        Board(1, -164, "M10 -166L62 -172L78 -158L64 -146L10 -142Z");
        Board(-1, -134, "M24 -136L-26 -132L-40 -121L-26 -110L24 -112Z");
        canvas.Piece(Stone, "M-46 3Q-44 -10 -38 -12H38Q45 -10 47 3Z");
        canvas.Piece(Stone, "M-35 -11Q-38 -70 -22 -94Q-2 -112 18 -96Q36 -74 35 -11Z");
        // The glow comes after the stone, so that it falls on it, and before the hollow, which
        // would otherwise be washed out.
        canvas.Halo(-1, -54, 46, "#FFB05A", 0.8f);
        canvas.DrawPath(Path("M-16 -30V-56Q-15 -76 -1 -78Q13 -76 14 -56V-30Z"), Fill("#4A2A2C"));
        canvas.DrawPath(Path("M-12 -31V-55Q-11 -71 -1 -73Q9 -71 10 -55V-31Z"), new SKPaint { IsAntialias = true }.Shining(-1, -42, 34, (0, Color("#FFF6D2")), (0.4f, Color("#FFCF7A")), (1, Color("#E0703A"))));
        canvas.DrawPath(Path("M-1 -66Q8 -52 4 -43Q2 -36 -1 -35Q-6 -36 -7 -43Q-8 -52 -1 -66Z"), Fill("#FFFFFF", 0.85f).Soft(1.6f));
        // Moss where the light doesn't reach.
        var chance = new Random(4);
        // The second factor gathers the moss near the ground: a height of 8 times 0.5, and 1 more,
        // puts a tuft at -5. One more or one fewer draw from chance in here changes the tufts that
        // follow.
        for (var i = 0; i < 40; i++)
            canvas.DrawOval(chance.Between(-34, 34), -chance.Between(0, 16) * chance.NextSingle() - 1, chance.Between(2, 6), chance.Between(1.4f, 3.4f), Fill(chance.OneOf("#5C8A6C", "#3E6A5C", "#7AA878"), 0.85f));

        // Only the sign of way counts. It puts the four letters on the side to which the board
        // points: from -34 to -7 on the left, from 26 to 53 on the right. They start 9 below y,
        // which has to fit the outline by hand.
        void Board(float way, float y, string outline)
        {
            canvas.Piece(Wood, outline);
            for (var letter = 0; letter < 4; letter++)
                canvas.DrawPath(Path($"M{(way < 0 ? -34 : 26) + letter * 9} {y + 9}q3 5 0 9m-2 -5h5"), Line(1.5f, "#3E2846", 0.8f));
        }
    }

    static void Chest(SKCanvas canvas)
    {
        canvas.Shade(0, 1, 62);
        canvas.Piece(Wood, "M-52 2L-54 -44H54L52 2Z");
        for (var plank = 1; plank < 3; plank++) canvas.DrawLine(-52, -44 + plank * 15, 52, -44 + plank * 15, Line(1.2f, "#3E2846", 0.8f));
        canvas.Piece(Wood, "M-57 -42Q-58 -86 -30 -92H30Q58 -86 57 -42Z");
        canvas.DrawPath(Path("M-54 -60Q-50 -78 -30 -82H30Q50 -78 54 -60"), Line(1.2f, "#3E2846", 0.8f));
        foreach (var x in (ReadOnlySpan<float>)[-36, 36])
        {
            // Each band is two pieces that meet at -42, because Piece shades an outline from its
            // own top to its own bottom: chest and lid so get their own light. The cross band
            // painted later covers the joint.
            canvas.Piece(Bronze, $"M{x - 7} 2V-42H{x + 7}V2Z");
            canvas.Piece(Bronze, $"M{x - 7} -42V-90H{x + 7}V-42Z");
            foreach (var y in (ReadOnlySpan<float>)[-8, -32, -54, -80]) canvas.DrawCircle(x, y, 2, Fill("#FFE9AE"));
        }
        canvas.Piece(Bronze, "M-57 -47H57V-39H-57Z");
        canvas.Piece(Bronze, "M-13 -54H13V-30Q0 -20 -13 -30Z");
        canvas.DrawCircle(0, -42, 4, Fill("#3A1E28"));
        canvas.DrawPath(Path("M0 -42L-3 -31H3Z"), Fill("#3A1E28"));
        // Light shows under the lid.
        canvas.DrawLine(-50, -47.5f, 50, -47.5f, Line(2, "#FFF0B0", 0.9f).Soft(1));
    }

    /// <summary>Stones and wood for a fire, which burns above them.</summary>
    static void Logs(SKCanvas canvas)
    {
        canvas.Shade(0, 2, 72);
        canvas.Halo(0, -6, 76, "#FF8A3C", 0.55f);
        // These smaller stones lie behind the logs; the full-sized ones after the logs lie in
        // front and cover their lower edges.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-44, -9), (-22, -14), (2, -15), (26, -13), (46, -8)]) Pebble(x, y, 0.8f);
        Log(-34, -16, 22, 1);
        Log(32, -18, -20, 1);
        Log(-4, -12, 4, 1.1f);
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-56, -1), (-32, 3), (-6, 5), (20, 4), (42, 2), (60, -2)]) Pebble(x, y, 1);

        void Pebble(float x, float y, float scale) => canvas.At(x, y, scale, () => canvas.Piece(Stone, "M-13 3Q-15 -8 -5 -11Q9 -13 13 -2Q14 4 8 5H-9Z"));

        // The log turns about its middle, with its cut face on the left end. At 22 degrees that
        // end rises by 12, at -20 it sinks by 11, so the two outer logs both point upwards and
        // outwards.
        void Log(float x, float y, float turn, float scale) => canvas.At(x, y, scale, () =>
        {
            canvas.RotateDegrees(turn);
            canvas.Piece(Wood, "M-32 -7H32V7H-32Z");
            canvas.DrawLine(-24, -1, 26, 0, Line(1, "#3E2846", 0.7f));
            canvas.DrawOval(-32, 0, 4, 7, Fill("#F2BE94"));
            canvas.DrawOval(-32, 0, 2, 4, Line(1, "#8C5E5C"));
        });
    }

    /// <summary>Flat, with a roof of reeds. Its water line is 24 above the lower edge.</summary>
    static void Boat(SKCanvas canvas)
    {
        canvas.DrawOval(0, 3, 200, 9, Fill("#060A1E", 0.7f).Soft(4));
        // Both roof posts are longer than what shows: the roof covers their tops at -122 and the
        // hull their ends at -30, as both are painted later.
        canvas.Piece(Wood, "M-66 -30L-64 -122H-57L-56 -30Z");
        canvas.Piece(Wood, "M78 -30L78 -122H85L88 -30Z");
        // What lies in the shade of the roof.
        canvas.DrawRect(-56, -106, 134, 78, Fill("#1E1638", 0.75f));
        canvas.Piece(("#E8D49A", "#A08458", "#54423C"), "M-92 -104Q-70 -152 0 -158Q92 -154 112 -104Q10 -118 -92 -104Z");
        var chance = new Random(8);
        for (var i = 0; i < 60; i++)
        {
            // The root bounds the straw by a half ellipse around (10, -108), 96 to each side and
            // 44 high. At 0.6 the rise is 0.8, so x is 67.6 and a strand starts no higher than
            // about -143. Strands lean outwards by their distance from the middle.
            float at = chance.Between(-1, 1), rise = MathF.Sqrt(1 - at * at);
            float x = 10 + at * 96, y = -108 - 44 * rise * chance.NextSingle();
            canvas.DrawLine(x, y, x + at * 7, y + chance.Between(5, 13), Line(1.1f, chance.OneOf("#D8C088", "#6A543E", "#F0E0AE"), 0.7f));
        }
        canvas.Piece(Wood, "M-196 -62Q-110 -30 30 -30Q130 -32 204 -74Q186 -8 142 4H-136Q-184 -10 -196 -62Z");
        // Each lower plank starts 13 deeper and 8 further in, because the hull narrows towards the
        // water: the first runs from -182 to 188, the third from -166 to 172.
        for (var plank = 1; plank < 4; plank++)
            canvas.DrawPath(Path($"M{-190 + plank * 8} {-58 + plank * 13}Q-100 {-28 + plank * 9} 30 {-28 + plank * 9}Q130 {-30 + plank * 9} {196 - plank * 8} {-66 + plank * 14}"), Line(1.3f, "#3E2846", 0.75f));
        canvas.DrawPath(Path("M-198 -64Q-110 -31 30 -31Q130 -33 206 -76"), Line(6, "#3E2846"));
        canvas.DrawPath(Path("M-198 -65Q-110 -32 30 -32Q130 -34 206 -77"), Line(3.6f, "#C88A6C"));
        canvas.DrawPath(Path("M196 -72Q206 -116 190 -140"), Line(4.6f, "#2A1B30"));
        // The big lantern hangs from the tip of the pole at the stern, the two small ones under
        // the roof. Papers needs at least three entries for this.
        canvas.At(189, -142, 0.78f, () => Festival.Hanging(canvas, Festival.Papers[0]));
        canvas.At(-40, -112, 0.5f, () => Festival.Hanging(canvas, Festival.Papers[1]));
        canvas.At(62, -112, 0.5f, () => Festival.Hanging(canvas, Festival.Papers[2]));
    }

    /// <summary>Bundles, jars and boxes.</summary>
    static void Wares(SKCanvas canvas)
    {
        canvas.Piece(Wood, "M-86 2V-38H-36V2Z");
        canvas.DrawPath(Path("M-86 -38L-36 2M-36 -38L-86 2"), Line(2, "#3E2846", 0.6f));
        // The bundle's base is the upper edge of the box, -38; move them together.
        canvas.Piece(("#C8F0E8", "#3F9A9A", "#1C4858"), "M-74 -38Q-80 -62 -62 -64H-54Q-38 -60 -44 -38Z");
        canvas.Piece(Lacquer, "M-26 2Q-38 -24 -24 -40H2Q16 -24 4 2Z");
        canvas.Piece(Bronze, "M-22 -39L-18 -48H-4L0 -39Z");
        canvas.Piece(("#F4E4FF", "#8A68B0", "#3C2A5C"), "M12 2Q6 -22 24 -30Q44 -34 54 -18Q60 -6 54 2Z");
        canvas.DrawPath(Path("M28 -30Q36 -16 34 2"), Line(3, "#FFD98A"));
        canvas.Piece(("#FFE9C0", "#D8A46A", "#7A4E42"), "M58 2V-22H88V2Z");
        canvas.DrawLine(58, -11, 88, -11, Line(1.6f, "#7A4E42"));
    }

    /// <summary>Nobody gets past them: two boxes, a third on top, and a barrel.</summary>
    static void Crates(SKCanvas canvas)
    {
        canvas.Shade(0, 6, 104);
        // The order is the stacking: the right box comes last and covers the edges of the other
        // two, and the barrel then covers a corner of the left one.
        Box(-44, -6, 84);
        Box(22, -88, 70);
        Box(44, 2, 88);
        canvas.Piece(Bronze, "M-104 12Q-112 -22 -102 -56H-62Q-52 -22 -60 12Z");
        canvas.DrawPath(Path("M-107 -6Q-82 2 -57 -6M-106 -38Q-82 -32 -58 -38"), Line(4, Iron.Dark));
        canvas.Piece(Wood, "M-102 -56Q-82 -64 -62 -56Q-82 -50 -102 -56Z");
        canvas.Rope("M-4 -158Q22 -150 52 -158", 3);

        // x is the middle of the box and y its lower edge. The upper box, with y -88 and size 70,
        // ends at -158, where the rope lies; a new size moves the top but not the rope.
        void Box(float x, float y, float size)
        {
            float half = size / 2;
            canvas.Piece(Wood, $"M{x - half} {y}V{y - size}H{x + half}V{y}Z");
            for (var board = 1; board < 4; board++)
                canvas.DrawLine(x - half + 8, y - size * board / 4, x + half - 8, y - size * board / 4, Line(1.4f, "#3E2846", 0.8f));
            // The brace is painted before the frame, so that the frame laps over its ends. Both
            // are a dark stroke with a narrower light one on it, which leaves a dark rim.
            canvas.DrawPath(Path($"M{x - half + 9} {y - 9}L{x + half - 9} {y - size + 9}"), Line(9, "#3E2846"));
            canvas.DrawPath(Path($"M{x - half + 9} {y - 9}L{x + half - 9} {y - size + 9}"), Line(6.5f, "#A8706A"));
            canvas.DrawRect(x - half + 4, y - size + 4, size - 8, size - 8, Line(7, "#3E2846"));
            canvas.DrawRect(x - half + 4, y - size + 4, size - 8, size - 8, Line(4.6f, "#B87C70"));
        }
    }

    /// <summary>The storm has laid them across the way, with a branch.</summary>
    static void FallenReeds(SKCanvas canvas)
    {
        canvas.Shade(0, 6, 112);
        canvas.Piece(Wood, "M-112 8Q-40 -34 6 -70Q40 -98 96 -118L102 -106Q52 -82 20 -52Q-20 -12 -100 18Z");
        canvas.Piece(Wood, "M14 -74Q10 -112 30 -142L38 -138Q24 -110 28 -80Z");
        var chance = new Random(5);
        for (var i = 0; i < 150; i++)
        {
            // Blades fill a half ellipse, 92 to each side and 96 high, and the root of the chance
            // pushes them towards its outside: at 0.6 with a chance of 0.25, x is 55.2 and top is
            // 96 * 0.8 * 0.5 = 38.4.
            float at = chance.Between(-1, 1), x = at * 92, top = 96 * MathF.Sqrt(1 - at * at) * MathF.Sqrt(chance.NextSingle());
            float lean = chance.Between(-46, 46), length = chance.Between(30, 74);
            string color = chance.OneOf("#C8B878", "#8FA86A", "#5E8A6A", "#A08C50", "#476A58");
            // A negative lean swaps the ends, so blades fall both ways. The invariant format keeps
            // a point in the fractions, as path data needs it, whatever the machine's language.
            using var blade = Path(FormattableString.Invariant($"M{x - lean} {14 - top * 0.5f + length * 0.2f}Q{x} {-top - 12} {x + lean} {8 - top}"));
            // The dark stroke belongs to each blade and not to the whole heap: it sets a blade off
            // from those already beneath it.
            canvas.DrawPath(blade, Line(5, "#1A2A32", 0.55f));
            canvas.DrawPath(blade, Line(3, color));
        }
    }

    /// <summary>Snow has slid down, with the beam of a gate in it.</summary>
    static void SnowHeap(SKCanvas canvas)
    {
        canvas.Shade(0, 6, 116);
        // Both beams go before the snow, which buries their lower ends.
        canvas.Piece(Lacquer, "M-70 -8L66 -150L84 -134L-46 10Z");
        canvas.Piece(Lacquer, "M30 0L96 -92L108 -82L50 8Z");
        canvas.Piece(("#FFFFFF", "#D4DEFA", "#8494CC"), "M-122 13Q-100 4 -84 -16Q-58 -50 -30 -64Q6 -92 40 -78Q66 -64 80 -34Q98 -2 122 13Q60 24 0 18T-122 13Z");
        canvas.DrawPath(Path("M-78 -4Q-50 -34 -18 -40Q10 -60 38 -52Q58 -28 86 -2L60 8Q0 -10 -78 -4Z"), Fill("#A4B4E4", 0.5f).Soft(7));
        canvas.DrawPath(Path("M-58 -40Q-28 -66 0 -72T42 -70"), Line(5, "#FFFFFF", 0.9f).Soft(2.4f));
    }

    /// <summary>A strip of paper with somebody's wish.</summary>
    static void Slip(SKCanvas canvas)
    {
        // Here y grows downwards from the picture's top: the string starts at the upper edge, at
        // the middle of the 40, and ends just inside the paper.
        canvas.DrawLine(20, 0, 20, 12, Line(1.2f, "#C8A074"));
        canvas.Piece(("#FFFFFF", "#FFF0D4", "#D8B898"), "M9 11Q20 14 31 11L29 62Q20 58 10 63Z");
        for (var row = 0; row < 5; row++) canvas.DrawPath(Path($"M16 {21 + row * 7}q4 3 8 0m-5 -2l2 5"), Line(1.2f, "#8A3A3C"));
    }

    /// <summary>A flame without warmth.</summary>
    static void ColdLight(SKCanvas canvas)
    {
        canvas.Halo(45, 72, 44, "#63DDA6", 0.9f);
        using var flame = Path("M46 8C52 34 76 46 72 78C70 100 58 110 45 110C31 110 20 99 19 80C18 62 30 56 33 40C40 46 42 52 43 58C48 42 49 24 46 8Z");
        // The light's centre sits low in the flame, at 88, so the belly is nearly white and the
        // tip, 80 away, takes the thin last colour.
        canvas.DrawPath(flame, new SKPaint { IsAntialias = true }.Shining(45, 88, 66, (0, Color("#F4FFF4")), (0.3f, Color("#B8F8D0")), (0.65f, Color("#5AD8A4")), (1, Color("#2A8A8C", 0.6f))));
        canvas.DrawPath(Path("M46 56C52 70 60 76 57 90C55 100 50 103 45 103C38 103 33 98 33 89C33 80 42 74 46 56Z"), Fill("#FFFFFF", 0.75f).Soft(2.4f));
    }
}
