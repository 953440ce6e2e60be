using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>What the painters of places share. 100 units of a picture are one of the scene.</summary>
static class Scenery
{
    /// <summary>Lets a layer repeat sideways: what leaves the picture on one side comes in on the other.</summary>
    public static void Repeat(this SKCanvas canvas, float width, Action draw)
    {
        foreach (var shift in (ReadOnlySpan<float>)[-width, 0, width])
        {
            canvas.Save();
            canvas.Translate(shift, 0);
            draw();
            canvas.Restore();
        }
    }

    public static void At(this SKCanvas canvas, float x, float y, float scale, Action draw)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        draw();
        canvas.Restore();
    }

    public static float Between(this Random chance, float least, float most) => least + (most - least) * chance.NextSingle();

    public static T OneOf<T>(this Random chance, params ReadOnlySpan<T> choices) => choices[chance.Next(choices.Length)];

    /// <summary>Light that falls off quickly at first, then hardly.</summary>
    public static void Halo(this SKCanvas canvas, float x, float y, float radius, string color, float opacity) =>
        canvas.DrawCircle(x, y, radius, new SKPaint().Shining(x, y, radius,
            (0, Color(color, opacity)), (0.12f, Color(color, opacity * 0.62f)), (0.3f, Color(color, opacity * 0.3f)), (0.6f, Color(color, opacity * 0.08f)), (1, Color(color, 0))));

    /// <summary>Draws once more from the line downwards, upside down and flattened.</summary>
    public static void Mirror(this SKCanvas canvas, float line, float flatness, SKPaint paint, Action draw)
    {
        canvas.SaveLayer(paint);
        canvas.Translate(0, line);
        canvas.Scale(1, -flatness);
        canvas.Translate(0, -line);
        draw();
        canvas.Restore();
    }

    /// <summary>A rough line from 0 to 1 that repeats after the width.</summary>
    public static float Rough(float x, float width, int steps, int seed)
    {
        float sum = 0, weight = 0.5f;
        for (var octave = 0; octave < 5; octave++, steps *= 2, weight /= 2)
        {
            float at = x / width * steps, share = at - MathF.Floor(at);
            var step = (int)MathF.Floor(at);
            sum += weight * float.Lerp(Value(step), Value(step + 1), share * share * (3 - 2 * share));

            float Value(int number) => (float)(Math.Abs(Math.Sin(((number % steps + steps) % steps) * 127.1 + (seed * 7 + octave) * 311.7) * 43758.5453) % 1);
        }
        return sum;
    }

    /// <summary>Fills everything below a line of heights.</summary>
    public static void Ground(this SKCanvas canvas, float width, float foot, Func<float, float> height, SKPaint paint)
    {
        var line = $"M-4 {foot + 4}";
        for (var x = -4; x <= width + 4; x += 2) line += $"L{x} {foot - height(x)}";
        canvas.DrawPath(Path($"{line}V{foot + 4}Z"), paint);
    }
}
