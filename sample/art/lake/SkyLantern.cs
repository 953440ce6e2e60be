using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>A paper lantern with the flame in its open foot. It has no glow around it: that is added where it is shown.</summary>
static class SkyLantern
{
    public static readonly Picture Picture = new("Lantern", 64, 64, 0, Draw);

    /// <summary>On a field of 64 by 64.</summary>
    public static void Draw(SKCanvas canvas)
    {
        using var paper = Path("M32 3 C46 3 54 8 53.5 19 C53 32 48 47 45 57 Q32 62.5 19 57 C16 47 11 32 10.5 19 C10 8 18 3 32 3Z");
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
}
