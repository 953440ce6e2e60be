/*
 * Draws the garland and the poster from vector shapes. DrawGarland derives the rope and the tying
 * points from the same Swag and Sag, and Hanging paints each lantern around an origin that its
 * caller has moved. DrawPoster stacks scenes from Heavens and Shore through Layer, back to front,
 * and then strews lanterns over them with Floating.
 */
using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>What the town puts up for the night: a garland over the menu, and the poster that a notice shows.</summary>
static class Festival
{
    const int Width = 2000, Swag = 500, Sag = 74;

    public static readonly Picture Garland = new("Garland", Width, 200, 0, DrawGarland);
    public static readonly Picture Poster = new("festival", 600, 200, 0, DrawPoster);

    /// <summary>
    /// DrawGarland reads this, yet it is assigned after Garland, so that method must not run while
    /// the static fields are being set.
    /// </summary>
    public static readonly (string Face, string Edge)[] Papers = [("#FFC45E", "#E0662A"), ("#FF8A5C", "#B92F34"), ("#FFE7A8", "#E89A48"), ("#FFA0A0", "#BC4470")];

    static void DrawGarland(SKCanvas canvas)
    {
        var rope = "M0 -6";
        for (var x = 0; x < Width; x += Swag) rope += $"q{Swag / 2} {2 * Sag} {Swag} 0";
        canvas.DrawPath(Path(rope), Line(3.2f, "#070920"));
        canvas.DrawPath(Path(rope), Line(1, Lantern, 0.4f));
        for (var number = 0; number < Width / 100; number++)
        {
            float x = 50 + 100 * number, along = x % Swag / Swag;
            canvas.Save();
            // A quadratic curve sinks half as far as its control point, hence 2 * Sag in the rope.
            // This is the same parabola: at x = 50, along is 0.1 and y is 296 * 0.09 - 6 = 20.64.
            canvas.Translate(x, 4 * Sag * along * (1 - along) - 6);
            canvas.Scale(number % 5 % 2 == 0 ? 1 : 0.74f);
            Hanging(canvas, Papers[number % Papers.Length]);
            canvas.Restore();
        }
    }

    /// <summary>A round lantern below the point where it is tied.</summary>
    public static void Hanging(SKCanvas canvas, (string Face, string Edge) paper)
    {
        canvas.DrawCircle(0, 40, 34, Fill("#FF8A3C", 0.5f).Soft(20));
        canvas.DrawLine(0, 0, 0, 20, Line(1.4f, "#5A3428"));
        canvas.DrawOval(0, 40, 24, 21, new SKPaint { IsAntialias = true }.Shining(0, 42, 26, (0, Color("#FFF8DA")), (0.5f, Color(paper.Face)), (1, Color(paper.Edge))));
        foreach (var rib in (ReadOnlySpan<float>)[6, 16]) canvas.DrawOval(0, 40, rib, 20.6f, Line(0.7f, paper.Edge, 0.55f));
        foreach (var cap in (ReadOnlySpan<float>)[17, 58.5f]) canvas.DrawRoundRect(Round(-9, cap, 18, 4.5f, 1.5f), Fill(Bark));
        for (var thread = -1; thread <= 1; thread++) canvas.DrawLine(0, 64, thread * 2.2f, 79, Line(1.3f, "#E8603A"));
    }

    /// <summary>The shore with the tower, from close by.</summary>
    static void DrawPoster(SKCanvas canvas)
    {
        const int horizon = 160, left = 470;
        Layer(canvas, 0, 0, horizon / 500f, Heavens.Sky);
        // Puts the ridges' horizon, 240, at y = 160. The tower at 595 comes to (595 - 470) * 0.8 =
        // 100.
        Layer(canvas, -left * 0.8f, horizon - 240 * 0.8f, 0.8f, Shore.Ridges);
        canvas.Save();
        // Water paints everything the clip allows, so without this it would cover the sky and the
        // ridges.
        canvas.ClipRect(new(0, horizon, 600, 200));
        Layer(canvas, -left * 0.8f, horizon, 0.8f, Shore.Water);
        canvas.Restore();

        var chance = new Random(14);
        // The fourth power keeps most of them small: a draw of 0.5 gives 3.75, where the limit is
        // 15.
        for (var i = 0; i < 90; i++) Floating(canvas, 600 * chance.NextSingle(), 185 * chance.NextSingle(), 3 + 12 * MathF.Pow(chance.NextSingle(), 4));
        foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(232, 52, 30), (545, 112, 38), (352, 96, 50), (455, 66, 88)]) Floating(canvas, x, y, size);
    }

    static void Floating(SKCanvas canvas, float x, float y, float size)
    {
        canvas.DrawCircle(x, y, size * 0.6f, Fill("#FF8A3C", 0.55f).Soft(size * 0.45f));
        Layer(canvas, x - size / 2, y - size / 2, size / 64, SkyLantern.DrawFiner);
    }

    static void Layer(SKCanvas canvas, float x, float y, float scale, Action<SKCanvas> draw)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        draw(canvas);
        canvas.Restore();
    }
}
