/*
 * Draws one firework for a given moment and keeps no state between pictures: the time since the
 * burst selects a rising streak, the sparks with their glow, or nothing. Positions are worked out
 * afresh from that age, so moments can be drawn in any order.
 */
using System;
using SkiaSharp;

namespace Filming;

/// <summary>A firework over the far shore: sparks that fly apart, sink and go out.</summary>
sealed record Rocket(float X, float Height, float Bursts, SKColor Color)
{
    const float Lives = 1.5f;

    public void Draw(SKCanvas canvas, float time, float ground)
    {
        var age = time - Bursts;
        // The upper bound also keeps fade from going below 0, so the alphas further down fit a
        // byte.
        if (age is < -0.5f or > Lives) return;
        using var paint = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Plus, StrokeCap = SKStrokeCap.Round, StrokeWidth = 1.6f };
        if (age < 0)
        {
            paint.Color = new(255, 210, 160, 150);
            // At age -0.5 the streak has climbed 0.2 of Height, at age 0 all of it, which is where
            // the sparks start.
            var top = ground - Height * (1 + age * 1.6f);
            canvas.DrawLine(X, top + 12, X, top, paint);
            return;
        }
        var fade = 1 - age / Lives;
        paint.Color = Color.WithAlpha((byte)(255 * fade * fade));
        for (var i = 0; i < 54; i++)
        {
            // The square root spreads the sparks evenly over the disc: the first gets 60 * sqrt(1
            // / 54) = 8.2, the last 60.
            var (angle, speed) = (i * 2.39996f, 60 * MathF.Sqrt((i + 1) / 54f));
            // Each spark is a line from where it was 0.09 seconds ago; the maximum stops the tail
            // from starting before the burst.
            canvas.DrawLine(Spark(angle, speed, MathF.Max(0, age - 0.09f), ground), Spark(angle, speed, age, ground), paint);
        }
        var flash = MathF.Exp(-age * 5);
        using var light = SKShader.CreateRadialGradient(new(X, ground - Height), 130, [Color.WithAlpha((byte)(110 * flash + 25 * fade)), Color.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var glow = new SKPaint { Shader = light, BlendMode = SKBlendMode.Plus };
        canvas.DrawCircle(X, ground - Height, 130, glow);
    }

    /// <summary>The air slows the sparks, their weight pulls them down.</summary>
    SKPoint Spark(float angle, float speed, float age, float ground)
    {
        // The exponential tends to 0, so speed is really the farthest way a spark can go, not
        // units a second.
        var way = speed * (1 - MathF.Exp(-2.2f * age));
        return new(X + MathF.Cos(angle) * way, ground - Height + MathF.Sin(angle) * way + 14 * age * age);
    }
}
