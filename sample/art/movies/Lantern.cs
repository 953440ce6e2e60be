/*
 * Draws one lantern for a given moment, from nothing but its own values, the time and the horizon,
 * so no state passes from one picture to the next. Place works out where it hangs and where the
 * water below it is; DrawReflection and Draw both start from it, which keeps the paper and its
 * light in step. The painter calls DrawReflection for the whole row of lanterns before it calls
 * Draw, so light on the water never covers paper. X is also the phase of the swaying and
 * flickering, so that lanterns do not move alike.
 */
using System;
using SkiaSharp;

namespace Filming;

/// <summary>A paper lantern that sinks, touches the water and stays there. Its depth goes from 0, at the far shore, to 1.</summary>
sealed record Lantern(float X, float Depth, float Lands, SKColor Color)
{
    /// <summary>
    /// Pixels per second, before Place scales it by depth: far from landing a lantern sinks at
    /// about 15.5 at depth 0 and 77.5 at depth 1.
    /// </summary>
    const float Fall = 62;

    /// <summary>
    /// Pixels for one unit of the paper: 3 at depth 0, 8.25 at 0.5 and 24 at 1. Strokes, rings and
    /// glow are multiples of it, so they shrink with the lantern.
    /// </summary>
    float Size => 3 + 21 * Depth * Depth;

    /// <summary>The light on the water: short strokes below, the wider the further from the lantern.</summary>
    public void DrawReflection(SKCanvas canvas, float time, float horizon)
    {
        var (x, y, water) = Place(time, horizon);
        // The lantern's height above the water, laid off below it: with y 100 and water 150 the
        // light is centred on 200.
        var far = 2 * water - y;
        using var paint = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Plus };
        for (var i = -3; i < 16; i++)
        {
            var at = far + i * Size * 0.28f;
            // Three strokes start above the centre. Once the lantern is down they would climb over
            // the waterline, so those are left out.
            if (at < water) continue;
            // Strokes fade away from the centre, and the whole reflection fades with height: to
            // half when the centre lies nine sizes below the waterline.
            var fade = MathF.Exp(-0.16f * MathF.Abs(i)) * 0.55f / (1 + (far - water) / (Size * 9));
            var shift = MathF.Sin(i * 1.9f + time * 5 + X) * Size * 0.22f;
            paint.Color = Color.WithAlpha((byte)(255 * fade));
            canvas.DrawOval(x + shift, at, Size * (0.55f + 0.03f * i) * (0.8f + 0.3f * MathF.Sin(i + time * 7)), Size * 0.09f + 0.4f, paint);
        }
        DrawRings(canvas, x, water, time);
    }

    public void Draw(SKCanvas canvas, float time, float horizon)
    {
        var (x, y, _) = Place(time, horizon);
        var flicker = 1 + 0.05f * MathF.Sin(time * 17 + X) + 0.04f * MathF.Sin(time * 29 + X * 3);
        // The glow is placed in pixels, so it has to come before the canvas is moved and scaled,
        // and it lies behind the paper.
        DrawGlow(canvas, x, y - Size * 0.7f, flicker);
        canvas.Save();
        // The calls apply to the paper in reverse: it is scaled, then turned about the middle of
        // its lower edge, then moved into place.
        canvas.Translate(x, y);
        canvas.RotateDegrees(4 * MathF.Sin(time * 1.7f + X));
        canvas.Scale(Size);
        DrawPaper(canvas, flicker);
        canvas.Restore();
    }

    /// <summary>The middle of its lower edge, and the water below it.</summary>
    (float X, float Y, float Water) Place(float time, float horizon)
    {
        // Squaring the depth crowds far lanterns near the shore. With the horizon at 150, depth
        // 0.5 gives 204.75 and depth 1 gives 351, still inside the 360 rows.
        var water = horizon + 6 + (Film.Height - 165) * Depth * Depth;
        var left = Lands - time;
        // At depth 0.5 this is 46.5, so the lantern hangs 74.4 pixels up two seconds before
        // landing and 31 one second before. The square of the time left brings the speed to zero
        // at the water.
        var speed = Fall * (0.25f + Depth);
        // It slows down on the last bit of its way, and then moves with the waves.
        var height = left > 0 ? speed * left * left / (left + 0.5f) : 0;
        // The bobbing grows from nothing to its full height in the half second after landing, so
        // the lantern does not jump as it touches down.
        var wave = MathF.Sin(time * 2.3f + X) * 0.05f * Size * MathF.Min(1, MathF.Max(0, -left) * 2);
        return (X + MathF.Sin(time * 1.1f + X) * Size * 0.35f, water - height + wave, water);
    }

    void DrawRings(SKCanvas canvas, float x, float water, float time)
    {
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, BlendMode = SKBlendMode.Plus };
        for (var i = 0; i < 3; i++)
        {
            // Three rings start 0.35 seconds apart. Each lives two seconds, in which it widens
            // from 0.6 to 5.4 sizes and fades out.
            var age = time - Lands - i * 0.35f;
            if (age is <= 0 or > 2) continue;
            paint.StrokeWidth = 0.5f + Size * 0.05f;
            paint.Color = Color.WithAlpha((byte)(110 * (1 - age / 2)));
            canvas.DrawOval(x, water, Size * (0.6f + 2.4f * age), Size * (0.6f + 2.4f * age) * 0.22f, paint);
        }
    }

    void DrawGlow(SKCanvas canvas, float x, float y, float strength)
    {
        using var light = SKShader.CreateRadialGradient(new(x, y), Size * 4.5f * strength,
            [Color.WithAlpha(120), Color.WithAlpha(38), Color.WithAlpha(0)], [0, 0.35f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light, BlendMode = SKBlendMode.Plus };
        canvas.DrawCircle(x, y, Size * 4.5f * strength, paint);
    }

    /// <summary>One unit wide to either side at its widest, its lower edge at 0.</summary>
    void DrawPaper(SKCanvas canvas, float strength)
    {
        using var path = new SKPathBuilder();
        // The outline reaches about 0.66 units to either side and 1.61 up; negative y is up.
        path.MoveTo(-0.42f, 0);
        path.CubicTo(-0.55f, -0.5f, -0.75f, -0.9f, -0.62f, -1.35f);
        path.CubicTo(-0.5f, -1.7f, 0.5f, -1.7f, 0.62f, -1.35f);
        path.CubicTo(0.75f, -0.9f, 0.55f, -0.5f, 0.42f, 0);
        path.Close();
        using var shape = path.Detach();
        using var light = SKShader.CreateRadialGradient(new(0, -0.25f), 1.5f * strength,
            [new(255, 247, 205), Mix(Color, new(255, 220, 140), 0.45f), Mix(Color, new(90, 20, 30), 0.35f)], [0, 0.4f, 1], SKShaderTileMode.Clamp);
        using var paper = new SKPaint { Shader = light, IsAntialias = true };
        canvas.DrawPath(shape, paper);
        using var rib = new SKPaint { Color = new(90, 25, 20, 70), IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 0.035f };
        for (var side = -1; side <= 1; side++)
        {
            using var line = new SKPathBuilder();
            line.MoveTo(side * 0.2f, 0);
            line.QuadTo(side * 0.42f, -0.9f, side * 0.24f, -1.58f);
            using var bow = line.Detach();
            canvas.DrawPath(bow, rib);
        }
        using var edge = new SKPaint { Color = new(110, 40, 25), IsAntialias = true };
        canvas.DrawRect(-0.44f, -0.06f, 0.88f, 0.1f, edge);
    }

    /// <summary>
    /// Drops any transparency, as the result is opaque. The share is not clamped and must stay from
    /// 0 to 1, or the bytes may overflow.
    /// </summary>
    static SKColor Mix(SKColor a, SKColor b, float share) => new(
        (byte)(a.Red + (b.Red - a.Red) * share), (byte)(a.Green + (b.Green - a.Green) * share), (byte)(a.Blue + (b.Blue - a.Blue) * share));
}
