/*
 * Paints eight frames of a flame from a glow, three nested tongues and two sparks. All movement is
 * worked out from the frame number alone, as sines over one full turn or as a share that wraps at
 * 1, so the last frame leads into the first.
 */
using System;
using System.Linq;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>A small flame that flickers, in frames that follow one another without end.</summary>
static class Flames
{
    const int Count = 8, Width = 64, Height = 80, Ground = 72;

    public static readonly Picture[] All =
        [.. Enumerable.Range(0, Count).Select(frame => new Picture($"Flame{frame + 1}", Width, Height, 0, canvas => Draw(canvas, frame)))];

    static void Draw(SKCanvas canvas, int frame)
    {
        var turn = frame * MathF.Tau / Count;
        // Sines of whole multiples of the turn are what closes the loop. The tip sways by up to 5
        // and the height changes by up to 7 percent.
        var (sway, stretch) = (5 * MathF.Sin(turn), 1 + 0.07f * MathF.Sin(2 * turn + 1));
        var glow = 30 + 1.5f * MathF.Sin(2 * turn);
        canvas.DrawCircle(32, 48, glow, new SKPaint { IsAntialias = true }.Shining(32, 48, glow, (0, Color("#FF9A3C", 0.55f)), (0.5f, Color("#FF7A28", 0.22f)), (1, Color("#FF6A20", 0))));
        // From the largest to the smallest, since each covers the one before. The inner ones sway
        // less, which keeps them inside.
        Tongue(17, 58 * stretch, sway, (0, "#FF5A1E"), (0.45f, "#FF8A2A"), (1, "#FFB547"));
        Tongue(11.5f, 40 * stretch, sway * 0.6f, (0, "#FFB23C"), (0.5f, "#FFD766"), (1, "#FFE9A0"));
        Tongue(6, 21, sway * 0.25f, (0, "#FFEFB8"), (0.6f, "#FFFBEA"), (1, "#FFFFFF"));
        foreach (var (x, start) in (ReadOnlySpan<(float, float)>)[(21, 0.15f), (43, 0.6f)])
        {
            // A start of 0.6 in frame 4 gives 1.1, which wraps to 0.1. The cast is needed, as
            // whole numbers would divide to 0.
            var way = (start + (float)frame / Count) % 1;
            // A spark rises from 46 towards 6, shrinking and fading on the way, so that its return
            // to the bottom is hardly seen.
            canvas.DrawCircle(x + sway * way, 46 - 40 * way, 1.8f * (1 - way) + 0.4f, Fill("#FFD98A", 1 - way));
        }

        void Tongue(float half, float height, float lean, params (float At, string Color)[] stops)
        {
            var top = Ground - height;
            // The foot stays fixed at 32, and higher points take a larger share of the lean, up to
            // the whole of it at the tip, so that the flame bends instead of sliding.
            using var shape = Path(FormattableString.Invariant(
                $"M32 {Ground} C{32 - half * 1.25f} {Ground} {32 - half * 1.2f} {Ground - height * 0.42f} {32 - half * 0.35f + lean * 0.4f} {Ground - height * 0.62f} Q{32 + lean * 0.7f} {Ground - height * 0.8f} {32 + lean} {top} Q{32 + half * 0.35f + lean * 0.9f} {Ground - height * 0.72f} {32 + half * 0.75f} {Ground - height * 0.45f} C{32 + half * 1.3f} {Ground - height * 0.2f} {32 + half * 0.9f} {Ground} 32 {Ground} Z"));
            canvas.DrawPath(shape, new SKPaint { IsAntialias = true }.Falling(top, Ground, [.. stops.Select(stop => (stop.At, Color(stop.Color)))]));
        }
    }
}
