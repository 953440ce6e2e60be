/*
 * Draws the shore procedurally: ridges from layered noise, and water that mirrors them. Height
 * shapes the three ridges, and Near gives the front one, on which Ridges also sets the pines and
 * the tower. Water calls Ridges again, upside down, so a change to the land shows in its
 * reflection too. Random numbers come from fixed seeds and Noise is a pure function, so each run
 * draws the same shapes.
 */
using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>The lake and the land around it, wide enough for every phone. The ridges stand on the horizon, the water hangs from it.</summary>
static class Shore
{
    const int Width = 2000, Middle = Width / 2, Horizon = 240, Depth = 250;

    /// <summary>Where the backdrop has the moon.</summary>
    const int MoonX = Middle + 420;

    public static readonly Picture[] All =
    [
        new("Ridges", Width, Horizon, 0, Ridges),
        new("Water", Width, Depth, 0, Water) { Scale = 1 },
        new("Reeds", 300, 220, 0, Reeds),
    ];

    public static void Ridges(SKCanvas canvas)
    {
        Ridge(canvas, x => Height(x, 1, 34, 112, 150), "#452E66", "#B06A7C");
        Ridge(canvas, x => Height(x, 2, 8, 110, 190), "#33285A", "#6E4470");
        Ridge(canvas, Near, "#1A1A40", "#241E48");
        var chance = new Random(3);
        // A pine's size is drawn only if it passes the test, so changing a condition here shifts
        // the later random numbers, those for the lights below included. The last condition leaves
        // 26 units free on either side of the tower.
        for (float x = 0; x < Width; x += 2 + 9 * chance.NextSingle())
            if (Near(x) > 5 && Noise(x / 70, 9) > 0.36f && MathF.Abs(x - (Middle - 405)) > 26) Pine(canvas, x, Horizon - Near(x) + 3, 11 + 17 * chance.NextSingle());
        Tower(canvas, Middle - 405, Horizon - Near(Middle - 405) + 3);
        foreach (var x in (ReadOnlySpan<float>)[-520, -498, -470, -352, -330, 318, 345, 362, 520, 548, 566, 700, -690]) Light(canvas, Middle + x, Horizon - 3 - 6 * chance.NextSingle(), 1.1f);
    }

    static float Near(float x) => Height(x, 3, -9, 66, 230);

    /// <summary>Low in the middle, where the evening shines through and the title's buttons stand.</summary>
    static float Height(float x, int seed, float valley, float rise, float stride)
    {
        // 0 within 40 units of the middle and 1 from 660 units on. At x = 1350 it is 310 / 620 =
        // 0.5.
        var side = Math.Clamp((MathF.Abs(x - Middle) - 40) / 620, 0, 1);
        float rough = 0, weight = 0.55f;
        // Each octave is folded so that it peaks where the noise is 0.5. The weights add up to
        // about 0.99, which bounds rough. Seeds lie seven apart for five octaves, so no two ridges
        // share one.
        for (var octave = 0; octave < 5; octave++, stride /= 2.1f, weight /= 2.2f) rough += weight * (1 - MathF.Abs(2 * Noise(x / stride, seed * 7 + octave) - 1));
        // The far ridge reaches at most 34 * 1.39 + 112 * 1.34, about 197, and so stays below the
        // picture's 240. A negative valley, as in Near, sinks the middle under the horizon.
        return valley * (0.4f + rough) + rise * side * side * (3 - 2 * side) * (0.35f + rough);
    }

    /// <summary>From 0 to 1, with a new value at each whole number.</summary>
    static float Noise(float at, int seed)
    {
        // The cast below cuts towards zero and agrees with Floor only from 0 upwards, so at must
        // not be negative.
        var share = at - MathF.Floor(at);
        return float.Lerp(Value((int)at), Value((int)at + 1), share * share * (3 - 2 * share));

        float Value(int step) => (float)(Math.Abs(Math.Sin(step * 127.1 + seed * 311.7) * 43758.5453) % 1);
    }

    static void Ridge(SKCanvas canvas, Func<float, float> height, string crest, string mist)
    {
        // The outline closes 20 units below the horizon because Near can dip about 12 below it; a
        // higher base would cross the crest line.
        var line = $"M0 {Horizon + 20}";
        for (var x = 0; x <= Width; x += 2) line += $"L{x} {Horizon - height(x)}";
        canvas.DrawPath(Path($"{line}V{Horizon + 20}Z"), new SKPaint { IsAntialias = true }.Falling(Horizon - 110, Horizon, (0, Color(crest)), (0.35f, Color(crest)), (1, Color(mist))));
    }

    static void Pine(SKCanvas canvas, float x, float foot, float height)
    {
        for (var tier = 0; tier < 4; tier++)
        {
            // Tiers rise by 0.2 of the height but are 0.42 tall, so they overlap. The tip ends at
            // 0.6 + 0.42 = 1.02 times the height.
            float half = height * (0.24f - 0.05f * tier), low = foot - height * 0.2f * tier;
            canvas.DrawPath(Path($"M{x - half} {low}L{x} {low - height * 0.42f}L{x + half} {low}Z"), Fill("#1A1A40"));
        }
    }

    /// <summary>Three storeys with curved roofs, from which somebody watches the lanterns come down.</summary>
    static void Tower(SKCanvas canvas, float x, float foot)
    {
        for (var storey = 0; storey < 3; storey++)
        {
            // Storeys stand 17 apart and walls are 20 high, so each wall reaches 3 units into the
            // storey beneath and leaves no gap.
            float half = 12 - 2.5f * storey, eaves = foot - 16 - 17 * storey, reach = half + 11;
            canvas.DrawRect(x - half, eaves, 2 * half, 20, Fill("#1A1A40"));
            canvas.DrawPath(Path($"M{x - reach} {eaves - 3}Q{x - half + 2} {eaves - 1} {x} {eaves - 13}Q{x + half - 2} {eaves - 1} {x + reach} {eaves - 3}Q{x + reach - 4} {eaves + 2} {x} {eaves + 2}Q{x - reach + 4} {eaves + 2} {x - reach} {eaves - 3}Z"), Fill("#1A1A40"));
        }
        canvas.DrawLine(x, foot - 60, x, foot - 74, Line(1.4f, "#1A1A40"));
        // A loop of its own, since the wall of the next storey would otherwise cover part of the
        // glow.
        for (var storey = 0; storey < 3; storey++) Light(canvas, x, foot - 10 - 17 * storey, 2);
    }

    static void Light(SKCanvas canvas, float x, float y, float size)
    {
        canvas.DrawCircle(x, y, size * 3, Fill(Lantern, 0.45f).Soft(size * 2));
        canvas.DrawRoundRect(Round(x - size, y - size * 1.2f, size * 2, size * 2.4f, size / 2), Fill(Glow));
    }

    public static void Water(SKCanvas canvas)
    {
        canvas.DrawPaint(new SKPaint().Falling(0, Depth, (0, Color("#C27A6E")), (0.13f, Color("#8A4A66")), (0.4f, Color("#3A2A5C")), (0.72f, Color("#141638")), (1, Color("#0A0D26"))));
        // Blur, tint and opacity take effect on the reflection as a whole when Restore closes the
        // layer. Restore also undoes the flip, so the waves must come after it.
        canvas.SaveLayer(new SKPaint { Color = Color("#FFFFFF", 0.8f), ImageFilter = SKImageFilter.CreateBlur(1.5f, 2, SKShaderTileMode.Clamp, null), ColorFilter = SKColorFilter.CreateBlendMode(Color("#B8B0D0"), SKBlendMode.Modulate) });
        // Together with the next line this maps y to -0.62 * (y - 240): the horizon goes to 0, and
        // a crest at 140 to 62 below it.
        canvas.Scale(1, -0.62f);
        canvas.Translate(0, -Horizon);
        Ridges(canvas);
        canvas.Restore();

        var chance = new Random(11);
        for (var i = 0; i < 900; i++)
        {
            // 0 is at the horizon and 1 at the lower edge. The power crowds waves towards the
            // horizon: 0.5 becomes about 0.31.
            var near = MathF.Pow(chance.NextSingle(), 1.7f);
            Wave(Width * chance.NextSingle(), near, 14 + 60 * near, i % 2 == 0 ? Night : near < 0.25f ? "#F0A890" : "#7A78C0", 0.11f);
        }
        for (var i = 0; i < 200; i++)
        {
            // The limit of 0.8 keeps the opacity's factor, 0.7 - 0.75 * near, at 0.1 or more.
            var near = MathF.Pow(chance.NextSingle(), 1.4f) * 0.8f;
            // The difference of two random numbers gathers around 0, so the glitter is densest
            // right below the moon.
            Wave(MoonX + (chance.NextSingle() - chance.NextSingle()) * (22 + 70 * near), near, 7 + 24 * near, "#FFE6C4", (0.7f - 0.75f * near) * chance.NextSingle() + 0.03f);
        }
        canvas.DrawRect(0, 0, Width, 1, Fill("#F0B090", 0.22f));

        void Wave(float x, float near, float length, string color, float opacity) =>
            canvas.DrawOval(x, 3 + near * Depth, length * (0.4f + chance.NextSingle()), 0.5f + near, Fill(color, opacity));
    }

    /// <summary>For the lower left corner; they are highest at the left.</summary>
    static void Reeds(SKCanvas canvas)
    {
        var chance = new Random(8);
        for (var i = 0; i < 70; i++)
        {
            var x = 40 + 200 * MathF.Pow(chance.NextSingle(), 1.4f);
            // At most 197 at x = 40 and 57 at x = 240, so a stalk's top stays inside the picture.
            float height = (225 - 0.7f * x) * (0.45f + 0.55f * chance.NextSingle()), lean = height * (0.6f * chance.NextSingle() - 0.22f), top = 220 - height;
            var ink = i < 30 ? "#0F1130" : "#05071A";
            // The feet lie at 222, just outside the picture's 220, which hides their cut ends.
            canvas.DrawPath(Path($"M{x - 2} 222Q{x - 1} {top + height * 0.35f} {x + lean} {top}Q{x + 1.5f} {top + height * 0.35f} {x + 2} 222Z"), Fill(ink));
            if (i % 7 == 0) canvas.DrawLine(x + lean * 0.9f, top + height * 0.04f, x + lean * 0.66f, top + height * 0.15f, Line(5, ink));
        }
    }
}
