using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>A paper lantern with the flame in its open foot. It has no glow around it: that is added where it is shown.</summary>
static class SkyLantern
{
    public static readonly Picture Picture = new("Lantern", 64, 64, 0, Draw);

    /// <summary>The picture that replaces it in the first update.</summary>
    public static readonly Picture Finer = new("Lantern", 64, 64, 0, DrawFiner) { Scale = 4 };

    const string Paper = "M32 3 C46 3 54 8 53.5 19 C53 32 48 47 45 57 Q32 62.5 19 57 C16 47 11 32 10.5 19 C10 8 18 3 32 3Z";

    /// <summary>On a field of 64 by 64.</summary>
    public static void Draw(SKCanvas canvas)
    {
        using var paper = Path(Paper);
        canvas.DrawPath(paper, new SKPaint { IsAntialias = true }.Shining(32, 50, 50, (0, Color("#FFF6D2")), (0.28f, Color("#FFCF7A")), (0.66f, Color("#F08A3C")), (1, Color("#D4502B"))));
        canvas.Save();
        canvas.ClipPath(paper, SKClipOperation.Intersect, true);
        canvas.DrawPath(paper, Line(5, "#C23F22", 0.4f).Soft(2.5f));
        foreach (var side in (ReadOnlySpan<float>)[-14, -5, 5, 14])
            canvas.DrawPath(Path($"M32 2 C{32 + side * 1.7f} 6 {32 + side} 34 {32 + side * 0.6f} 58"), Line(0.5f, "#B8431C", 0.3f));
        canvas.Restore();
        canvas.DrawOval(32, 57, 12.8f, 3, Fill("#FFE9AE"));
        canvas.DrawOval(32, 57, 12.8f, 3, Line(0.9f, "#B8552A", 0.9f));
        canvas.DrawOval(32, 54, 3.5f, 5, Fill("#FFFFFF", 0.9f).Soft(1.6f));
    }

    /// <summary>With two painted bands and a blossom between them.</summary>
    public static void DrawFiner(SKCanvas canvas)
    {
        Draw(canvas);
        canvas.Save();
        canvas.ClipPath(Path(Paper), SKClipOperation.Intersect, true);
        canvas.DrawPath(Path("M8 15Q32 7 56 15M12 47Q32 52 52 47"), Line(2.6f, "#B32C1C", 0.6f));
        canvas.DrawPath(Path("M8 18.2Q32 10.2 56 18.2M12 44Q32 49 52 44"), Line(0.8f, "#FFF0C0", 0.8f));
        canvas.Translate(32, 30);
        for (var petal = 0; petal < 5; petal++)
        {
            canvas.DrawPath(Path("M0 -2C-5.5 -6 -3.5 -10.5 0 -10C3.5 -10.5 5.5 -6 0 -2Z"), Fill("#B32C1C", 0.62f));
            canvas.RotateDegrees(72);
        }
        canvas.Restore();
    }
}
