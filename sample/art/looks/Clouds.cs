using System;
using System.Linq;
using SkiaSharp;

namespace Drawing;

/// <summary>Noise in several forms. All of it can be repeated without a seam, unless it has a direction.</summary>
static class Clouds
{
    const int Size = 256;

    public static Picture[] All =>
    [
        Paint("Noise", Levelled(Noise(1, 6, 5))),
        Paint("Wave", Levelled(Noise(2, 3, 2)), Levelled(Noise(3, 3, 2))),
        Paint("Mask", Levelled(Sweep(Noise(4, 4, 4)))),
        new("Embers", 64, 4, 0, Embers) { Scale = 1 },
    ];

    /// <summary>From 0 at the left to 1 at the right, with a torn front.</summary>
    static float[] Sweep(float[] noise) => [.. noise.Select((value, i) => (float)(i % Size) / Size + 0.35f * value)];

    /// <summary>Sums up octaves of smooth noise, each twice as fine and half as strong as the one before.</summary>
    static float[] Noise(int seed, int cells, int octaves)
    {
        var sum = new float[Size * Size];
        var random = new Random(seed);
        for (var strength = 1f; octaves-- > 0; cells *= 2, strength /= 2)
        {
            var grid = Enumerable.Range(0, cells * cells).Select(_ => random.NextSingle()).ToArray();
            for (var i = 0; i < sum.Length; i++) sum[i] += strength * Between(grid, cells, i % Size, i / Size);
        }
        return sum;
    }

    static float Between(float[] grid, int cells, int x, int y)
    {
        var (across, up) = ((float)x * cells / Size, (float)y * cells / Size);
        var (column, row) = ((int)across, (int)up);
        var (right, above) = ((column + 1) % cells, (row + 1) % cells);
        var low = Blend(grid[row * cells + column], grid[row * cells + right], across - column);
        var high = Blend(grid[above * cells + column], grid[above * cells + right], across - column);
        return Blend(low, high, up - row);

        static float Blend(float a, float b, float share) => a + (b - a) * share * share * (3 - 2 * share);
    }

    /// <summary>Spreads the values so that a share of t of the picture is darker than t. What dissolves by it does so evenly.</summary>
    static float[] Levelled(float[] values)
    {
        var order = Enumerable.Range(0, values.Length).OrderBy(i => values[i]).ToArray();
        var levelled = new float[values.Length];
        for (var rank = 0; rank < order.Length; rank++) levelled[order[rank]] = (float)rank / order.Length;
        return levelled;
    }

    /// <summary>Grey, or with a second channel for green.</summary>
    static Picture Paint(string name, float[] red, float[]? green = null) => new(name, Size, Size, 0, canvas =>
    {
        using var map = new SKBitmap(Size, Size);
        for (var i = 0; i < red.Length; i++)
        {
            var (r, g) = ((byte)(red[i] * 255), (byte)((green ?? red)[i] * 255));
            map.SetPixel(i % Size, i / Size, new(r, g, green is null ? r : (byte)128));
        }
        using var image = SKImage.FromBitmap(map);
        canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default);
    }) { Scale = 1 };

    /// <summary>The colours of a burning edge, the hottest at the left.</summary>
    static void Embers(SKCanvas canvas)
    {
        using var paint = new SKPaint();
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(64, 0), [new(0xFFFFCF7A), new(0xFFD4502B)], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, 64, 4, paint);
    }
}
