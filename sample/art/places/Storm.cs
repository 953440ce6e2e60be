/*
 * Paints a band of storm clouds that tiles sideways and two lightning bolts, each fixed by its
 * seed. The clouds are soft ovals laid over one another inside Repeat; a bolt is a jagged line
 * from Branch, which calls itself for the side branches.
 */
using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>What comes over the marsh at night.</summary>
static class Storm
{
    const int Width = 1600, Height = 300;

    public static readonly Picture[] All =
    [
        new("StormClouds", Width, Height, 0, DrawClouds) { Scale = 1 },
        new("Bolt1", 200, 330, 0, canvas => DrawBolt(canvas, 3)),
        new("Bolt2", 200, 330, 0, canvas => DrawBolt(canvas, 8)),
    ];

    static void DrawClouds(SKCanvas canvas) => canvas.Repeat(Width, () =>
    {
        var chance = new Random(14);
        for (var i = 0; i < 260; i++)
        {
            // Later ovals sit higher and are smaller: the factor for y falls from 1 to 0.1, the
            // one for the radius from 1.2 to 0.7.
            float depth = i / 260f, x = Width * chance.NextSingle();
            // Their undersides hang lower here and there.
            float reach = 60 + 150 * Scenery.Rough(x, Width, 5, 4), y = reach * (1 - depth * 0.9f) * chance.Between(0.5f, 1);
            float radius = chance.Between(26, 64) * (1.2f - 0.5f * depth);
            var color = chance.OneOf("#3A5472", "#2C4260", "#4A6A86");
            canvas.DrawOval(x, y, radius * 1.9f, radius * 0.55f, new SKPaint { IsAntialias = true, Color = Color(color, 0.34f) }.Soft(9));
        }
    });

    /// <summary>It runs from the upper edge down to the lower one, with a few branches that fade.</summary>
    static void DrawBolt(SKCanvas canvas, int seed)
    {
        var chance = new Random(seed);
        Branch(canvas, chance, new(100, 0), 326, 3.4f, 0);
    }

    static void Branch(SKCanvas canvas, Random chance, SKPoint from, float end, float width, float drift)
    {
        var line = $"M{from.X} {from.Y}";
        float x = from.X, y = from.Y;
        while (y < end)
        {
            x = Math.Clamp(x + drift + chance.Between(-15, 15), 16, 184);
            y += chance.Between(9, 24);
            line += $"L{x} {MathF.Min(y, end)}";
            // Only the main line is wide enough to split: 3.4 * 0.42 is 1.43, below the 2
            // required, so the recursion ends after one level.
            if (width > 2 && chance.NextSingle() < 0.3f) Branch(canvas, chance, new(x, y), MathF.Min(y + chance.Between(40, 130), end), width * 0.42f, chance.OneOf(-8f, 8f));
        }
        using var path = Path(line);
        canvas.DrawPath(path, Line(width * 6, "#78B8FF", 0.22f).Soft(7));
        canvas.DrawPath(path, Line(width * 2.2f, "#A8D8FF", 0.5f).Soft(2));
        canvas.DrawPath(path, Line(width, "#F4FCFF"));
    }
}
