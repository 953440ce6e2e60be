using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>What stands over the lake. The sky reaches from the top of the screen to the horizon, 500 units below.</summary>
static class Heavens
{
    public static readonly Picture[] All =
    [
        new("Sky", 4, 500, 0, Sky),
        new("Moon", 96, 96, 0, Moon),
        new("Halo", 256, 256, 0, Halo) { Scale = 1 },
        new("Clouds", 1000, 220, 0, Clouds) { Scale = 1 },
    ];

    public static void Sky(SKCanvas canvas) => canvas.DrawPaint(new SKPaint().Falling(0, 500,
        (0, Color("#0B1030")), (0.4f, Color("#1B1F52")), (0.64f, Color("#4A2F6B")), (0.81f, Color("#B0586A")), (0.93f, Color("#E79A6B")), (1, Color("#F4BC84"))));

    /// <summary>On a field of 96 by 96.</summary>
    public static void Moon(SKCanvas canvas)
    {
        var disc = Round(2, 2, 92, 92, 46);
        canvas.DrawRoundRect(disc, new SKPaint { IsAntialias = true }.Shining(40, 40, 62, (0, Color("#FFFBEF")), (0.7f, Color("#FFF3DC")), (1, Color("#F3D9B8"))));
        canvas.Inside(disc, () =>
        {
            foreach (var (x, y, radius) in (ReadOnlySpan<(float, float, float)>)[(33, 32, 12), (52, 26, 8), (62, 42, 11), (74, 52, 6), (27, 54, 8), (44, 64, 6), (62, 74, 3.5f)])
                canvas.DrawCircle(x, y, radius, Fill("#C9AFA6", 0.3f).Soft(radius / 3.5f));
        });
    }

    /// <summary>White light that falls off as it does in haze: quickly at first, then hardly.</summary>
    public static void Halo(SKCanvas canvas)
    {
        var stops = new (float, SKColor)[33];
        for (var i = 0; i < stops.Length; i++)
        {
            var at = i / 32f;
            stops[i] = (at, Color("#FFFFFF", (1 - at) * (1 - at) / (1 + 9 * at * at)));
        }
        canvas.DrawPaint(new SKPaint().Shining(128, 128, 128, stops));
    }

    /// <summary>Long streaks, lit from below by the sun that has set. They are shown twice as large.</summary>
    static void Clouds(SKCanvas canvas)
    {
        var chance = new Random(5);
        foreach (var (x, y, length, color, opacity) in (ReadOnlySpan<(float, float, float, string, float)>)
                 [(735, 76, 90, "#8C86C4", 0.13f), (250, 112, 130, "#6D5AA0", 0.14f), (700, 146, 150, "#A8669A", 0.2f), (300, 162, 120, "#D07C92", 0.24f),
                  (880, 170, 100, "#D9848C", 0.25f), (90, 176, 80, "#E08C8A", 0.25f), (560, 186, 110, "#FFB48C", 0.3f), (420, 199, 70, "#FFD0A0", 0.3f)])
            for (var i = 0; i < 7; i++)
                canvas.DrawOval(x + Spread(length * 0.55f), y + Spread(6), length * (0.25f + 0.35f * chance.NextSingle()), 0.8f + 1.6f * chance.NextSingle(), Fill(color, opacity).Soft(1.3f));

        float Spread(float reach) => (chance.NextSingle() * 2 - 1) * reach;
    }
}
