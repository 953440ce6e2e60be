/*
 * Turns a moment of a film into a JPEG picture. Paint first draws sky, rockets, ridges and village
 * onto one surface, then copies that to a second one with its lower edge on the horizon, and
 * DrawWater mirrors it below. Lanterns are not in the far picture, so they draw their own
 * reflections. Both surfaces are reused from call to call, so calls must not overlap, and none may
 * follow Dispose.
 */
using System;
using SkiaSharp;

namespace Filming;

/// <summary>Paints the pictures of a film: night sky and mountains, the same upside down in the lake, and the lanterns before them.</summary>
sealed class Painter : IDisposable
{
    /// <summary>
    /// The far picture is as high as a whole film picture, so that it can still fill the view when
    /// the horizon is at the bottom.
    /// </summary>
    const int Sky = Film.Height;

    readonly Film _film;
    readonly SKSurface _far = SKSurface.Create(new SKImageInfo(Film.Width, Sky));
    readonly SKSurface _picture = SKSurface.Create(new SKImageInfo(Film.Width, Film.Height));

    public Painter(Film film) => _film = film;

    public byte[] Paint(float time)
    {
        var horizon = _film.Horizon(time);
        DrawFar(_far.Canvas, time);
        using var far = _far.Snapshot();
        var canvas = _picture.Canvas;
        // The far picture's last row lands just above the horizon: with the horizon at 150, its
        // upper 210 rows fall outside the view.
        canvas.DrawImage(far, 0, horizon - Sky, SKSamplingOptions.Default);
        DrawWater(canvas, far, horizon, time);
        // Two passes, so that no reflection is painted over a lantern. Within a pass the list's
        // order decides what hides what, so further lanterns must come first.
        foreach (var lantern in _film.Lanterns) lantern.DrawReflection(canvas, time, horizon);
        foreach (var lantern in _film.Lanterns) lantern.Draw(canvas, time, horizon);
        // A dark veil over the finished picture does the fading. Light may run outside 0 to 1, as
        // the intro's does; without the clamp the alpha byte would wrap.
        canvas.DrawColor(new SKColor(4, 5, 14).WithAlpha((byte)(255 * (1 - Math.Clamp(_film.Light(time), 0, 1)))), SKBlendMode.SrcOver);
        using var image = _picture.Snapshot();
        using var file = image.Encode(SKEncodedImageFormat.Jpeg, 80);
        return file.ToArray();
    }

    public void Dispose()
    {
        _far.Dispose();
        _picture.Dispose();
    }

    void DrawFar(SKCanvas canvas, float time)
    {
        using (var colors = SKShader.CreateLinearGradient(new(0, 0), new(0, Sky),
            [new(9, 12, 34), new(20, 28, 66), new(58, 58, 104), new(146, 98, 108)], [0, 0.5f, 0.84f, 1], SKShaderTileMode.Clamp))
        using (var paint = new SKPaint { Shader = colors }) canvas.DrawRect(0, 0, Film.Width, Sky, paint);
        // From here on the order is from far to near: the ridges get lower and darker, and each
        // covers the foot of what is behind it. Rockets come before the ridges, so they rise from
        // behind the mountains.
        DrawStars(canvas, time);
        DrawMoon(canvas, 478, Sky - 104);
        foreach (var rocket in _film.Rockets) rocket.Draw(canvas, time, Sky);
        DrawRidge(canvas, 58, 0.011f, 1.3f, new(48, 50, 92));
        DrawRidge(canvas, 34, 0.017f, 4.1f, new(28, 31, 64));
        DrawRidge(canvas, 13, 0.031f, 2.2f, new(13, 15, 36));
        if (_film.Village) DrawVillage(canvas);
    }

    static void DrawStars(SKCanvas canvas, float time)
    {
        // The same seed for each picture keeps the stars in place; only their alpha changes with
        // time, between 60 and 240. A star takes four draws, so one more or less would move those
        // after it.
        var random = new Random(7);
        using var paint = new SKPaint { IsAntialias = true };
        for (var i = 0; i < 150; i++)
        {
            // The product of two draws gathers the stars towards the top of the sky and leaves few
            // near the mountains.
            var (x, y, size) = (random.NextSingle() * Film.Width, random.NextSingle() * random.NextSingle() * Sky * 0.9f, 0.4f + random.NextSingle() * 0.8f);
            paint.Color = new(225, 230, 255, (byte)(150 + 90 * MathF.Sin(time * 3 + i)));
            canvas.DrawCircle(x, y, size, paint);
        }
    }

    static void DrawMoon(SKCanvas canvas, float x, float y)
    {
        using var halo = SKShader.CreateRadialGradient(new(x, y), 120, [new(255, 226, 190, 90), new(255, 226, 190, 26), new(255, 226, 190, 0)], [0, 0.4f, 1], SKShaderTileMode.Clamp);
        using var glow = new SKPaint { Shader = halo, BlendMode = SKBlendMode.Plus };
        canvas.DrawCircle(x, y, 120, glow);
        using var paint = new SKPaint { Color = new(255, 240, 214), IsAntialias = true };
        canvas.DrawCircle(x, y, 17, paint);
        paint.Color = new(232, 210, 186, 120);
        canvas.DrawCircle(x - 5, y - 4, 4.5f, paint);
        canvas.DrawCircle(x + 6, y + 3, 3, paint);
    }

    static void DrawRidge(SKCanvas canvas, float height, float width, float start, SKColor color)
    {
        using var ridge = new SKPathBuilder();
        ridge.MoveTo(0, Sky);
        // The step of 4 divides the width of 640, so the last point meets the right edge. The
        // waves add up to between 0.15 and 1.09 of the height, so a ridge never dips below the
        // shore.
        for (var x = 0; x <= Film.Width; x += 4)
            ridge.LineTo(x, Sky - height * (0.62f + 0.3f * MathF.Sin(x * width + start) + 0.13f * MathF.Sin(x * width * 2.7f + start * 2) + 0.04f * MathF.Sin(x * width * 9)));
        ridge.LineTo(Film.Width, Sky);
        ridge.Close();
        using var path = ridge.Detach();
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }

    static void DrawVillage(SKCanvas canvas)
    {
        // Seeded anew for each picture, or the houses would jump and their windows flicker. The
        // number of draws depends on a house's width, so a change to one house alters those after
        // it.
        var random = new Random(3);
        using var wall = new SKPaint { Color = new(16, 15, 32), IsAntialias = true };
        using var window = new SKPaint { Color = new(255, 190, 100) };
        for (float x = 60; x < 420; x += 17 + random.NextSingle() * 12)
        {
            var (wide, high) = (13 + random.NextSingle() * 9, 9 + random.NextSingle() * 9);
            canvas.DrawRect(x, Sky - high, wide, high, wall);
            using var builder = new SKPathBuilder();
            builder.MoveTo(x - 3.5f, Sky - high);
            builder.QuadTo(x + wide * 0.3f, Sky - high - 1.5f, x + wide / 2, Sky - high - 7);
            builder.QuadTo(x + wide * 0.7f, Sky - high - 1.5f, x + wide + 3.5f, Sky - high);
            using var roof = builder.Detach();
            canvas.DrawPath(roof, wall);
            for (var at = x + 2; at < x + wide - 3; at += 4.5f)
                if (random.Next(4) > 0) canvas.DrawRect(at, Sky - high + 2.5f, 2.2f, 3, window);
        }
    }

    /// <summary>The far picture once more, row by row upside down; waves push the rows about, the more the nearer they are.</summary>
    static void DrawWater(SKCanvas canvas, SKImage far, float horizon, float time)
    {
        using var paint = new SKPaint();
        // One row of water at a time, each taken from a single row of the far picture.
        for (var y = (int)horizon; y < Film.Height; y++)
        {
            // From 0 at the horizon to nearly 1 in the last row when the horizon is at its usual
            // 150.
            var near = (y - horizon) / (Film.Height - 150);
            // The logarithm gives perspective: ripples are about five times as long at the bottom
            // as at the horizon. Subtracting the time makes them run towards the viewer.
            var wave = MathF.Sin(150 * MathF.Log(1 + 4 * near) - time * 6) + 0.7f * MathF.Sin(97 * MathF.Log(1 + 4 * near) - time * 4.3f + 2);
            var shift = wave * (0.5f + 8 * near);
            // Rows are read upwards from the shore, at 0.9 of the pace: without waves, 100 rows
            // below the horizon shows row 269. The clamp keeps the waves from reading outside the
            // picture.
            var row = Math.Clamp(Sky - 1 - (y - horizon) * 0.9f - wave * 2.5f * near, 0, Sky - 1);
            // The row is stretched by 12 pixels at either end, so a shift of up to 12 leaves no
            // gap at the edge.
            canvas.DrawImage(far, SKRect.Create(0, row, Film.Width, 1), SKRect.Create(shift - 12, y, Film.Width + 24, 1), SKSamplingOptions.Default, paint);
        }
        using var depth = SKShader.CreateLinearGradient(new(0, horizon), new(0, Film.Height), [new(20, 26, 60, 60), new(6, 9, 30, 175)], SKShaderTileMode.Clamp);
        using var dark = new SKPaint { Shader = depth };
        canvas.DrawRect(0, horizon, Film.Width, Film.Height - horizon, dark);
    }
}
