using System;
using System.Linq;
using Drawing;
using Packer;
using SkiaSharp;
using static Drawing.Brush;
using Maths = Engine.Maths;

namespace Filming;

/// <summary>
/// The movie at the game's start: one lantern sinks onto the dark lake, and its light spreads to the sky and to the name.
/// It is made of the title's own pictures, placed as in templates/Lake, so it ends on the view that the start screen shows.
/// Lengths are canvas units: x from the middle, y from the top of 750.
/// </summary>
sealed class Splash
{
    const int Width = 1280, Height = 720, PicturesPerSecond = 28;
    const float Seconds = 2, Horizon = 500;

    /// <summary>When and where the lantern touches the water.</summary>
    const float Lands = 0.6f, Waterline = 612;

    const float LanternSize = 118;

    static readonly SKSamplingOptions s_smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly SKImage _sky = Load("lake/Sky"), _halo = Load("lake/Halo"), _moon = Load("lake/Moon"), _clouds = Load("lake/Clouds");
    readonly SKImage _ridges = Load("lake/Ridges"), _water = Load("lake/Water"), _reeds = Load("lake/Reeds");
    readonly SKImage _lantern = Load("../update/art/lake/Lantern"), _name = Load("../update/art/title/Letters");
    readonly SKRuntimeEffect _ripples = SKRuntimeEffect.CreateShader(Ripples.Source, out var errors) ?? throw new FormatException(errors);

    public byte[] Write()
    {
        var pictures = Enumerable.Range(0, (int)(Seconds * PicturesPerSecond)).Select(i => Paint((float)i / PicturesPerSecond)).ToArray();
        var track = new Track(Seconds);
        track.Water(0.22f);
        track.Drop(Lands - 0.03f, 440, 0.25f);
        track.Bell(Lands, 587.3f, 1);
        return AviWriter.Write(Width, Height, PicturesPerSecond, pictures, track.Finish(peak: 14_000), 1, Track.Rate);
    }

    byte[] Paint(float time)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        var canvas = surface.Canvas;
        canvas.Translate(Width / 2, 0);
        canvas.Scale(Height / 750f);
        // The camera starts close to the lantern and draws back.
        var zoom = 1 + 0.3f * MathF.Pow(1 - time / Seconds, 3);
        canvas.Scale(zoom, zoom, 0, 560);

        DrawSky(canvas, time);
        DrawWater(canvas, time);
        DrawReeds(canvas);
        DrawDarkness(canvas, time);
        DrawName(canvas, time);
        DrawLantern(canvas, time);
        DrawSparks(canvas, time - Lands);
        // The first picture is the colour that the screen has before it.
        canvas.DrawColor(Color("#0B1030", 1 - Ease(time, 0, 0.3f)), SKBlendMode.SrcOver);

        using var image = surface.Snapshot();
        using var file = image.Encode(SKEncodedImageFormat.Jpeg, 86);
        return file.ToArray();
    }

    void DrawSky(SKCanvas canvas, float time)
    {
        Draw(canvas, _sky, 0, Horizon / 2, 2000, Horizon + 2);
        var chance = new Random(4);
        for (var i = 0; i < 190; i++)
        {
            var x = 1400 * (chance.NextSingle() - 0.5f);
            var y = 290 * chance.NextSingle();
            var brightness = chance.NextSingle() * (0.75f + 0.25f * MathF.Sin(4 * time + i)) * (1 - y / 420);
            canvas.DrawCircle(x, y, 0.5f + 1.1f * brightness, Fill(i % 3 == 0 ? Letters : "#B8C4FF", brightness));
        }
        DrawHalo(canvas, 420, 110, 717, Color("#E8DCFF", 0.63f), SKBlendMode.SrcOver);
        Draw(canvas, _moon, 420, 110, 96, 96);
        Draw(canvas, _clouds, 0, 220, 2000, 440);
        Draw(canvas, _ridges, 0, Horizon - 119, 2000, 240);
    }

    void DrawWater(SKCanvas canvas, float time)
    {
        var lantern = LanternAt(time);
        var uniforms = new SKRuntimeEffectUniforms(_ripples)
        {
            ["time"] = time,
            ["age"] = time - Lands,
            ["waterline"] = Waterline,
            ["lanternFoot"] = new[] { lantern.X, lantern.Y },
            ["lanternSize"] = LanternSize,
        };
        var pictures = new SKRuntimeEffectChildren(_ripples)
        {
            ["water"] = _water.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, s_smooth),
            ["lantern"] = _lantern.ToShader(SKShaderTileMode.Decal, SKShaderTileMode.Decal, s_smooth),
        };
        using var paint = new SKPaint { Shader = _ripples.ToShader(uniforms, pictures) };
        canvas.DrawRect(-1000, Horizon, 2000, 260, paint);
    }

    void DrawReeds(SKCanvas canvas)
    {
        Draw(canvas, _reeds, -590, 640, 300, 220);
        canvas.Save();
        canvas.Scale(-1, 1);
        Draw(canvas, _reeds, -610, 660, 255, 187);
        canvas.Restore();
    }

    /// <summary>Night lies on all but the lantern's circle of light, which widens over the whole picture once it has landed.</summary>
    static void DrawDarkness(SKCanvas canvas, float time)
    {
        var spread = Ease(time, Lands - 0.1f, Lands + 0.9f);
        var dark = Color("#080C2A", 0.8f * (1 - spread * spread));
        var light = dark.WithAlpha((byte)(dark.Alpha * 0.45f * (1 - spread)));
        var foot = LanternAt(time);
        canvas.DrawPaint(new SKPaint().Shining(foot.X, foot.Y, 330 + 1300 * spread, (0, light), (0.25f, light), (1, dark)));
    }

    /// <summary>The letters light up from the middle outwards, with a glowing edge that runs ahead.</summary>
    void DrawName(SKCanvas canvas, float time)
    {
        const float Y = 224;
        var reach = 760 * Ease(time, Lands - 0.05f, Lands + 0.75f);
        if (reach < 1) return;
        var lit = MathF.Max(0, 1 - 190 / reach);
        canvas.SaveLayer();
        Draw(canvas, _name, 0, Y, 1040, 240);
        var edge = Color("#FFB450", 0.9f);
        canvas.DrawPaint(new SKPaint { BlendMode = SKBlendMode.SrcATop }
            .Shining(0, Y, reach, (lit * 0.7f, edge.WithAlpha(0)), (lit, edge), (1, Color("#F0602A"))));
        canvas.DrawPaint(new SKPaint { BlendMode = SKBlendMode.DstIn }
            .Shining(0, Y, reach, (lit, Color("#FFFFFF", MathF.Min(1, reach / 190))), (1, Color("#FFFFFF", 0))));
        canvas.Restore();
    }

    void DrawLantern(SKCanvas canvas, float time)
    {
        var foot = LanternAt(time);
        var age = MathF.Max(0, time - Lands);
        var flare = age / 0.09f * MathF.Exp(1 - age / 0.09f);
        var flicker = 0.03f * MathF.Sin(19 * time) + 0.02f * MathF.Sin(31 * time);
        canvas.Save();
        canvas.Translate(foot);
        canvas.RotateDegrees(5 * MathF.Sin(4.2f * time + 2.4f) * MathF.Exp(-1.1f * time));
        DrawHalo(canvas, 0, -45, 440 + 480 * flare, Color("#FF7A1C", 0.55f + flicker + 0.3f * flare), SKBlendMode.Plus);
        Draw(canvas, _lantern, 0, -0.42f * LanternSize, LanternSize, LanternSize);
        DrawHalo(canvas, 0, -24, 190, Color("#FFE2A4", 0.3f + 2 * flicker + 0.5f * flare), SKBlendMode.Plus);
        canvas.Restore();
    }

    /// <summary>Motes of light that rise from the water towards the name.</summary>
    void DrawSparks(SKCanvas canvas, float age)
    {
        var chance = new Random(2);
        for (var i = 0; i < 46; i++)
        {
            var side = 2 * chance.NextSingle() - 1;
            var rise = 70 + 300 * chance.NextSingle();
            var size = 0.9f + 1.5f * chance.NextSingle();
            var life = (age - 0.3f * MathF.Abs(side)) / (0.7f + 0.5f * chance.NextSingle());
            if (life is <= 0 or >= 1) continue;
            var way = 1 - (1 - life) * (1 - life);
            var x = side * (110 + 190 * way) + 7 * MathF.Sin(7 * life + i);
            var y = Waterline - rise * way;
            var brightness = MathF.Sin(MathF.PI * life);
            DrawHalo(canvas, x, y, 22 * size, Color("#FF9440", 0.8f * brightness), SKBlendMode.Plus);
            canvas.DrawCircle(x, y, size, Fill("#FFF0C8", brightness));
        }
    }

    /// <summary>The middle of the lantern's lower edge. It slows down as it sinks, dips in, and comes to rest.</summary>
    static SKPoint LanternAt(float time)
    {
        var left = MathF.Max(0, Lands - time);
        var age = MathF.Max(0, time - Lands);
        var height = 80 * left + 520 * left * left;
        var dip = 8 * MathF.Sin(8 * age) * MathF.Exp(-3.2f * age);
        return new(-60 * left * left, Waterline - height + dip);
    }

    void DrawHalo(SKCanvas canvas, float x, float y, float size, SKColor color, SKBlendMode blend)
    {
        using var paint = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(color, SKBlendMode.SrcIn), BlendMode = blend };
        Draw(canvas, _halo, x, y, size, size, paint);
    }

    /// <summary>With its middle at x and y.</summary>
    static void Draw(SKCanvas canvas, SKImage image, float x, float y, float width, float height, SKPaint? paint = null) =>
        canvas.DrawImage(image, SKRect.Create(x - width / 2, y - height / 2, width, height), s_smooth, paint);

    /// <summary>From 0 to 1 between two times, slowly at both ends.</summary>
    static float Ease(float time, float from, float to) => Maths.SmoothStep(0, 1, Maths.InverseLerp(from, to, time));

    static SKImage Load(string name) => SKImage.FromBitmap(SKBitmap.Decode($"{Sources.Art}/{name}.png"));
}
