using System;
using System.Numerics;
using SkiaSharp;

namespace Drawing;

/// <summary>
/// Lookup tables of colours: squares of red and green side by side, one for each step of blue. Green rises from the lowest row.
/// </summary>
static class Tables
{
    const int Steps = 32;

    public static Picture[] All => [Paint("DuskTable", Dusk), Paint("MarshTable", Marsh)];

    /// <summary>Violet shadows and lights like embers.</summary>
    static Vector3 Dusk(Vector3 color)
    {
        var light = Brightness(color);
        return Vector3.Lerp(color, Vector3.Lerp(new(0.16f, 0.07f, 0.24f), new(1, 0.78f, 0.5f), light), 0.55f);
    }

    /// <summary>Pale and green, as through mist.</summary>
    static Vector3 Marsh(Vector3 color)
    {
        var light = Brightness(color);
        return Vector3.Lerp(color, Vector3.Lerp(new(0.08f, 0.16f, 0.13f), new(0.82f, 0.92f, 0.72f), light), 0.7f);
    }

    static float Brightness(Vector3 color) => Vector3.Dot(color, new(0.299f, 0.587f, 0.114f));

    static Picture Paint(string name, Func<Vector3, Vector3> change) => new(name, Steps * Steps, Steps, 0, canvas =>
    {
        using var map = new SKBitmap(Steps * Steps, Steps);
        for (var x = 0; x < map.Width; x++)
            for (var y = 0; y < Steps; y++)
            {
                var color = change(new Vector3(x % Steps, Steps - 1 - y, x / Steps) / (Steps - 1)) * 255;
                map.SetPixel(x, y, new((byte)color.X, (byte)color.Y, (byte)color.Z));
            }
        using var image = SKImage.FromBitmap(map);
        canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default);
    }) { Scale = 1 };
}
