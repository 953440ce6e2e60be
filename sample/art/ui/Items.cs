/*
 * Paints things to own as pictures of 64 by 64, each from its own method, which works in those
 * units. The lists and fields at the top only pair names with these methods, and some methods
 * serve under two names. Painting goes from back to front: filled shapes first, then folds and
 * outlines, and last what lies on top. The two altar stones share Stone and differ in colours and
 * in the sign.
 */
using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>Things that one can own.</summary>
static class Items
{
    /// <summary>
    /// The first three methods are also used by InChat, so a change to one of them shows in both
    /// lists.
    /// </summary>
    public static readonly Picture[] All =
    [
        new("PaperLantern", 64, 64, 0, Lantern),
        new("PaperBoat", 64, 64, 0, Boat),
        new("SealedLetter", 64, 64, 0, Letter),
    ];

    /// <summary>The same things, small enough for a line of text.</summary>
    public static readonly Picture[] InChat =
    [
        new("lantern", 64, 64, 0, Lantern) { Scale = 1 },
        new("boat", 64, 64, 0, Boat) { Scale = 1 },
        new("letter", 64, 64, 0, Letter) { Scale = 1 },
    ];

    /// <summary>Stands for a thing of its kind that has no picture of its own.</summary>
    public static readonly Picture Prop = new("prop_default", 64, 64, 0, Pouch), Rune = new("rune_default", 64, 64, 0, Coins), Equip = new("equip_default", 64, 64, 0, Cloak);

    /// <summary>
    /// Not part of any list here, like the three defaults above; code that goes through the lists
    /// doesn't meet it.
    /// </summary>
    public static readonly Picture FoundWish = new("wish", 64, 64, 0, Wish);

    /// <summary>What an altar takes.</summary>
    public static readonly Picture[] Stones = [new("sun_stone", 64, 64, 0, SunStone), new("moon_stone", 64, 64, 0, MoonStone)];

    /// <summary>A paper lantern with a light in it.</summary>
    static void Lantern(SKCanvas canvas)
    {
        // The glow fades to nothing at a radius of 31, just inside the picture, so no edge is
        // seen.
        canvas.DrawCircle(32, 32, 31, new SKPaint { IsAntialias = true }.Shining(32, 32, 31, (0, Color("#FFB65C", 0.5f)), (0.6f, Color("#FF9A3C", 0.2f)), (1, Color("#FF8A30", 0))));
        canvas.DrawLine(32, 2.5f, 32, 10, Line(2, "#E9C08A"));
        using var paper = Path("M24 13 C8 20 8 44 24 50 L40 50 C56 44 56 20 40 13 Z");
        canvas.DrawPath(paper, new SKPaint { IsAntialias = true }.Shining(32, 34, 23, (0, Color("#FFF6CF")), (0.35f, Color("#FFD070")), (0.75f, Color("#F48A35")), (1, Color("#C9481F"))));
        canvas.Save();
        // The ribs run from 8 to 56 and are cut to the shape of the paper.
        canvas.ClipPath(paper, SKClipOperation.Intersect, true);
        // Its ribs bend with the round of the paper.
        foreach (var y in (System.ReadOnlySpan<float>)[19.5f, 26, 32, 38, 44])
        {
            // Ribs bend away from the middle at 31.5: the top one at 19.5 gets -2.4 and arches up,
            // the one at 32 is nearly straight, the lowest sags.
            var bend = (y - 31.5f) * 0.2f;
            using var rib = Path($"M8 {y - bend} Q32 {y + bend} 56 {y - bend}");
            canvas.DrawPath(rib, Line(1, "#B8431C", 0.55f));
        }
        canvas.Restore();
        canvas.DrawPath(paper, Line(1.6f, Bark, 0.9f));
        // The caps cover the flat ends of the paper at 13 and 50, so they have to come after its
        // outline.
        foreach (var (y, height) in (System.ReadOnlySpan<(float, float)>)[(9.5f, 5), (48, 5)])
        {
            canvas.DrawRoundRect(Round(22, y, 20, height, 2), new SKPaint { IsAntialias = true }.Falling(y, y + height, (0, Color("#8C4A2A")), (1, Color("#5A2818"))));
            canvas.DrawRoundRect(Round(22, y, 20, height, 2), Line(1.2f, Bark));
        }
        canvas.DrawLine(32, 53, 32, 56, Line(1.6f, "#E9C08A"));
        // Three threads start 1 apart and spread to 2.6 apart at the foot, which makes a tassel.
        for (var i = -1; i <= 1; i++) canvas.DrawLine(32 + i, 56, 32 + i * 2.6f, 62, Line(1.6f, "#F0653A"));
    }

    /// <summary>A folded paper boat on a dark wave.</summary>
    static void Boat(SKCanvas canvas)
    {
        // Only built here. It is painted after the boat, so that the wave hides the bottom of the
        // hull.
        using var water = Path("M3 48 C12 42 18 52 32 48 C44 44 50 52 61 47 C56 60 44 61.5 32 61.5 C20 61.5 8 60 3 48");
        // The two halves of the sail come first, the hull over their feet.
        Side("M32 8 L32 42 L15 38Z", "#FFFFFF", "#D9CDB8");
        Side("M32 8 L49 38 L32 42Z", "#F0DFC2", "#B9A88F");
        Side("M5 34 L15 38 L32 42 L49 38 L59 34 L49 54 L15 54Z", "#FFF7E6", "#E3D3B4");
        // Lies over the right half of the hull, which puts that side in shade.
        Side("M32 42 L49 38 L59 34 L49 54 L32 54Z", "#E8D6B6", "#BCA482");
        canvas.DrawPath(water, new SKPaint { IsAntialias = true }.Falling(45, 62, (0, Color("#6C83DA")), (1, Color("#2C3A86"))));
        using var crest = Path("M8 49.5 C14 46 19 53.5 32 50.5 C43 47.5 49 54 56 50");
        canvas.DrawPath(crest, Line(1.4f, "#C9D4FF", 0.75f));
        canvas.DrawPath(water, Line(1.6f, Night));

        void Side(string corners, string top, string bottom)
        {
            using var path = Path(corners);
            // The gradient spans the bounds of this one face, so each is shaded from its own top
            // to its own bottom. With straight edges the bounds are exact.
            canvas.DrawPath(path, new SKPaint { IsAntialias = true }.Falling(path.Bounds.Top, path.Bounds.Bottom, (0, Color(top)), (1, Color(bottom))));
            canvas.DrawPath(path, Line(1.6f, Night));
        }
    }

    /// <summary>A sealed letter.</summary>
    static void Letter(SKCanvas canvas)
    {
        // Moves the middle to the origin, turns and moves back, so that the letter tilts around
        // its middle. The tilt stays on the canvas after the method.
        canvas.Translate(32, 32);
        canvas.RotateDegrees(-7);
        canvas.Translate(-32, -32);
        var paper = Round(5, 14, 54, 38, 4);
        canvas.DrawRoundRect(paper, new SKPaint { IsAntialias = true }.Falling(14, 52, (0, Color("#FFF3D9")), (1, Color("#DDBF90"))));
        using var folds = Path("M6 51 L27 32 M58 51 L37 32");
        // The folds are painted before the flap, which hides their upper parts where they overlap.
        canvas.DrawPath(folds, Line(1.4f, "#A98358", 0.8f));
        using var flap = Path("M6 15 L29 36 Q32 38.5 35 36 L58 15");
        canvas.DrawPath(flap, new SKPaint { IsAntialias = true }.Falling(14, 38, (0, Color("#FFFBEF")), (1, Color("#EBD3A8"))));
        canvas.DrawPath(flap, Line(1.6f, "#6B4630"));
        canvas.DrawRoundRect(paper, Line(1.8f, Bark));
        // The seal goes last, over the tip of the flap, which ends a little below 36.
        canvas.DrawCircle(32, 36, 8, new SKPaint { IsAntialias = true }.Shining(30, 33, 11, (0, Color("#FF8A5C")), (0.6f, Color("#D8402A")), (1, Color("#8E1E1A"))));
        canvas.DrawCircle(32, 36, 8, Line(1.4f, "#5E1210"));
        canvas.DrawCircle(32, 36, 4.6f, Line(1.2f, "#FFC2A0", 0.7f));
    }

    /// <summary>A tied cloth pouch.</summary>
    static void Pouch(SKCanvas canvas)
    {
        // The body and the neck share the points 25, 22 and 39, 22. Move them in both paths, or a
        // gap opens under the cord.
        using var cloth = Path("M25 22 C8 32 4 60 18 60 L46 60 C60 60 56 32 39 22 Z");
        canvas.DrawPath(cloth, new SKPaint { IsAntialias = true }.Shining(26, 38, 34, (0, Color("#9C7BC8")), (0.6f, Color("#6B4596")), (1, Color("#3B2260"))));
        using var folds = Path("M27 26 C20 36 17 46 18 56 M32 27 L32 40 M37 26 C44 36 47 44 46 52");
        canvas.DrawPath(folds, Line(1.6f, "#2A1645", 0.6f));
        canvas.DrawPath(cloth, Line(2, Night));
        // Painted over the body, so that its lower edge hides the outline of the body at the join.
        using var neck = Path("M25 22 C20 16 17 12 20 6 C24 10 27 8 32 5 C37 8 40 10 44 6 C47 12 44 16 39 22 Z");
        canvas.DrawPath(neck, new SKPaint { IsAntialias = true }.Falling(5, 22, (0, Color("#A98AD4")), (1, Color("#5A3884"))));
        canvas.DrawPath(neck, Line(2, Night));
        using var cord = Path("M23 22 L41 22 M38 23 C44 27 46 32 43 37 M37 23 C39 29 38 33 35 37");
        // The same cord twice: the dark line is 2 wider and leaves a rim of 1 on both sides.
        canvas.DrawPath(cord, Line(4.4f, Night));
        canvas.DrawPath(cord, Line(2.4f, Glow));
    }

    /// <summary>A pile of coins with one before it, which has a square hole.</summary>
    static void Coins(SKCanvas canvas)
    {
        // From the bottom up, at 46, 39, 32, 25 and 18, so that each coin covers the top of the
        // one below. The step equals the thickness of an edge, so the coins lie close.
        for (var y = 46; y >= 16; y -= 7)
        {
            // The arc has the same radii as the oval that closes the coin, 19 and 7, and runs
            // along the front, from left over the bottom to right.
            using var edge = Path(FormattableString.Invariant($"M5 {y} V{y + 7} A19 7 0 0 0 43 {y + 7} V{y} Z"));
            canvas.DrawPath(edge, new SKPaint { IsAntialias = true }.Falling(y, y + 14, (0, Color("#E8963A")), (1, Color("#A9521F"))));
            canvas.DrawPath(edge, Line(1.8f, Bark));
            // The face has to follow the edge, whose straight upper side it hides.
            canvas.DrawOval(24, y, 19, 7, new SKPaint { IsAntialias = true }.Falling(y - 7, y + 7, (0, Color("#FFE9A8")), (1, Color("#F4B04A"))));
            canvas.DrawOval(24, y, 19, 7, Line(1.8f, Bark));
        }
        canvas.DrawCircle(43, 43, 17.5f, new SKPaint { IsAntialias = true }.Shining(37, 34, 26, (0, Color("#FFF3C0")), (0.5f, Color("#FFC65C")), (1, Color("#C8742A"))));
        canvas.DrawCircle(43, 43, 17.5f, Line(2, Bark));
        canvas.DrawCircle(43, 43, 13, Line(1.4f, "#A9521F", 0.7f));
        // The square is centred on the coin: 38.5 plus half of 9 is 43.
        canvas.DrawRect(38.5f, 38.5f, 9, 9, Fill("#5A2818"));
        canvas.DrawRect(38.5f, 38.5f, 9, 9, Line(1.6f, "#FFE9A8"));
    }

    /// <summary>
    /// The ring is made of two arcs, since a single arc that ends where it starts draws nothing.
    /// The eight rays run from 16 to 20 units from its middle at 32, 35.
    /// </summary>
    static void SunStone(SKCanvas canvas) => Stone(canvas, "#F4B070", "#C2602E", "#6A2418", "#FFC04C", "#FFF0B0",
        "M42 35 A10 10 0 1 1 22 35 A10 10 0 1 1 42 35 M32 19 V15 M32 51 V55 M16 35 H12 M48 35 H52 M20.7 23.7 L17.9 20.9 M43.3 46.3 L46.1 49.1 M20.7 46.3 L17.9 49.1 M43.3 23.7 L46.1 20.9");

    /// <summary>
    /// A large arc and a flatter way back between the same two points make a crescent, with a small
    /// cross beside it. The points are about 27.5 apart, so the inner radius of 14 is barely
    /// enough; a smaller one would be scaled up.
    /// </summary>
    static void MoonStone(SKCanvas canvas) => Stone(canvas, "#D4E0FF", "#7F96D8", "#35407E", "#9CC4FF", "#FFFFFF",
        "M38 18 A17 17 0 1 0 47 44 A14 14 0 0 1 38 18 Z M45 24 V30 M42 27 H48");

    /// <summary>A strip of paper with a few words and a ribbon.</summary>
    static void Wish(SKCanvas canvas)
    {
        // Turns all that follows around the middle of the picture and is not undone at the end.
        canvas.RotateDegrees(12, 32, 32);
        using var paper = Path("M19 9 Q32 13 45 9 L43 57 Q32 52 21 57 Z");
        canvas.DrawPath(paper, new SKPaint { IsAntialias = true }.Falling(9, 57, (0, Color("#FFFBEF")), (1, Color("#E3C79A"))));
        // Every second line is 4 shorter, ending at 34 instead of 38, so that the strokes look
        // like writing.
        for (var row = 0; row < 5; row++) canvas.DrawLine(26, 22 + row * 6, 38 - row % 2 * 4, 22 + row * 6, Line(2, "#8A3A3C", 0.85f));
        canvas.DrawPath(paper, Line(1.8f, Bark));
        using var ribbon = Path("M32 11 C24 2 18 6 24 11 C28 14 32 12 32 11 C40 2 46 6 40 11 C36 14 32 12 32 11");
        // The ribbon comes after the outline of the paper and lies across its upper edge.
        canvas.DrawPath(ribbon, Line(4, Bark));
        canvas.DrawPath(ribbon, Line(2.2f, "#F0653A"));
    }

    /// <summary>A river stone with a glowing sign cut into it.</summary>
    static void Stone(SKCanvas canvas, string light, string middle, string dark, string glow, string line, string sign)
    {
        using var stone = Path("M14 18 C20 6 44 4 52 16 C62 30 60 48 50 56 C40 63 22 62 13 54 C3 45 6 30 14 18Z");
        // The light comes from the upper left, at 24, 20, and the dark colour is reached towards
        // the lower right.
        canvas.DrawPath(stone, new SKPaint { IsAntialias = true }.Shining(24, 20, 46, (0, Color(light)), (0.55f, Color(middle)), (1, Color(dark))));
        canvas.DrawPath(stone, Line(2, Night));
        using var cut = Path(sign);
        // The wide blurred pass gives the glow. It has to come before the thin one, which would
        // lose its sharp edge under it.
        canvas.DrawPath(cut, Line(7, glow, 0.55f).Soft(3));
        canvas.DrawPath(cut, Line(3, line));
    }

    /// <summary>A hooded cloak with a brass clasp.</summary>
    static void Cloak(SKCanvas canvas)
    {
        using var cloth = Path("M32 5 C21 5 18 14 20 22 C11 28 7 44 6 57 Q18 62 32 58 Q46 62 58 57 C57 44 53 28 44 22 C46 14 43 5 32 5Z");
        canvas.DrawPath(cloth, new SKPaint { IsAntialias = true }.Falling(5, 60, (0, Color("#3FA9A6")), (0.5f, Color("#237B82")), (1, Color("#124650"))));
        using var hood = Path("M32 11 C26 11 25 17 26 23 L32 28 L38 23 C39 17 38 11 32 11Z");
        // The dark opening of the hood ends in a point at 32, 28.
        canvas.DrawPath(hood, Fill("#0A2A33"));
        using var folds = Path("M32 30 L32 57 M22 27 C17 36 15 46 15 57 M42 27 C47 36 49 46 49 57");
        canvas.DrawPath(folds, Line(1.6f, "#0A2F38", 0.7f));
        // The outline comes after the folds, whose lower ends come close to the hem.
        canvas.DrawPath(cloth, Line(2, Night));
        // The clasp sits on the point of the hood opening and hides where it and the middle fold
        // nearly meet, so it has to be painted last.
        canvas.DrawCircle(32, 28, 5, new SKPaint { IsAntialias = true }.Shining(30.5f, 26.5f, 6, (0, Color("#FFF0B8")), (1, Color("#C9822E"))));
        canvas.DrawCircle(32, 28, 5, Line(1.6f, Bark));
    }
}
