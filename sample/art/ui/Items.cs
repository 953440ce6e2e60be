using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>Things that one can own.</summary>
static class Items
{
    public static readonly Picture[] All =
    [
        new("PaperLantern", 64, 64, 0, Lantern),
        new("PaperBoat", 64, 64, 0, Boat),
        new("SealedLetter", 64, 64, 0, Letter),
    ];

    /// <summary>A paper lantern with a light in it.</summary>
    static void Lantern(SKCanvas canvas)
    {
        canvas.DrawCircle(32, 32, 31, new SKPaint { IsAntialias = true }.Shining(32, 32, 31, (0, Color("#FFB65C", 0.5f)), (0.6f, Color("#FF9A3C", 0.2f)), (1, Color("#FF8A30", 0))));
        canvas.DrawLine(32, 2.5f, 32, 10, Line(2, "#E9C08A"));
        using var paper = Path("M24 13 C8 20 8 44 24 50 L40 50 C56 44 56 20 40 13 Z");
        canvas.DrawPath(paper, new SKPaint { IsAntialias = true }.Shining(32, 34, 23, (0, Color("#FFF6CF")), (0.35f, Color("#FFD070")), (0.75f, Color("#F48A35")), (1, Color("#C9481F"))));
        canvas.Save();
        canvas.ClipPath(paper, SKClipOperation.Intersect, true);
        // Its ribs bend with the round of the paper.
        foreach (var y in (System.ReadOnlySpan<float>)[19.5f, 26, 32, 38, 44])
        {
            var bend = (y - 31.5f) * 0.2f;
            using var rib = Path($"M8 {y - bend} Q32 {y + bend} 56 {y - bend}");
            canvas.DrawPath(rib, Line(1, "#B8431C", 0.55f));
        }
        canvas.Restore();
        canvas.DrawPath(paper, Line(1.6f, Bark, 0.9f));
        foreach (var (y, height) in (System.ReadOnlySpan<(float, float)>)[(9.5f, 5), (48, 5)])
        {
            canvas.DrawRoundRect(Round(22, y, 20, height, 2), new SKPaint { IsAntialias = true }.Falling(y, y + height, (0, Color("#8C4A2A")), (1, Color("#5A2818"))));
            canvas.DrawRoundRect(Round(22, y, 20, height, 2), Line(1.2f, Bark));
        }
        canvas.DrawLine(32, 53, 32, 56, Line(1.6f, "#E9C08A"));
        for (var i = -1; i <= 1; i++) canvas.DrawLine(32 + i, 56, 32 + i * 2.6f, 62, Line(1.6f, "#F0653A"));
    }

    /// <summary>A folded paper boat on a dark wave.</summary>
    static void Boat(SKCanvas canvas)
    {
        using var water = Path("M3 48 C12 42 18 52 32 48 C44 44 50 52 61 47 C56 60 44 61.5 32 61.5 C20 61.5 8 60 3 48");
        Side("M32 8 L32 42 L15 38Z", "#FFFFFF", "#D9CDB8");
        Side("M32 8 L49 38 L32 42Z", "#F0DFC2", "#B9A88F");
        Side("M5 34 L15 38 L32 42 L49 38 L59 34 L49 54 L15 54Z", "#FFF7E6", "#E3D3B4");
        Side("M32 42 L49 38 L59 34 L49 54 L32 54Z", "#E8D6B6", "#BCA482");
        canvas.DrawPath(water, new SKPaint { IsAntialias = true }.Falling(45, 62, (0, Color("#6C83DA")), (1, Color("#2C3A86"))));
        using var crest = Path("M8 49.5 C14 46 19 53.5 32 50.5 C43 47.5 49 54 56 50");
        canvas.DrawPath(crest, Line(1.4f, "#C9D4FF", 0.75f));
        canvas.DrawPath(water, Line(1.6f, Night));

        void Side(string corners, string top, string bottom)
        {
            using var path = Path(corners);
            canvas.DrawPath(path, new SKPaint { IsAntialias = true }.Falling(path.Bounds.Top, path.Bounds.Bottom, (0, Color(top)), (1, Color(bottom))));
            canvas.DrawPath(path, Line(1.6f, Night));
        }
    }

    /// <summary>A sealed letter.</summary>
    static void Letter(SKCanvas canvas)
    {
        canvas.Translate(32, 32);
        canvas.RotateDegrees(-7);
        canvas.Translate(-32, -32);
        var paper = Round(5, 14, 54, 38, 4);
        canvas.DrawRoundRect(paper, new SKPaint { IsAntialias = true }.Falling(14, 52, (0, Color("#FFF3D9")), (1, Color("#DDBF90"))));
        using var folds = Path("M6 51 L27 32 M58 51 L37 32");
        canvas.DrawPath(folds, Line(1.4f, "#A98358", 0.8f));
        using var flap = Path("M6 15 L29 36 Q32 38.5 35 36 L58 15");
        canvas.DrawPath(flap, new SKPaint { IsAntialias = true }.Falling(14, 38, (0, Color("#FFFBEF")), (1, Color("#EBD3A8"))));
        canvas.DrawPath(flap, Line(1.6f, "#6B4630"));
        canvas.DrawRoundRect(paper, Line(1.8f, Bark));
        canvas.DrawCircle(32, 36, 8, new SKPaint { IsAntialias = true }.Shining(30, 33, 11, (0, Color("#FF8A5C")), (0.6f, Color("#D8402A")), (1, Color("#8E1E1A"))));
        canvas.DrawCircle(32, 36, 8, Line(1.4f, "#5E1210"));
        canvas.DrawCircle(32, 36, 4.6f, Line(1.2f, "#FFC2A0", 0.7f));
    }
}
