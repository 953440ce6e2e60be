/*
 * Composes the start screen's pieces, partly from painters that other pictures use: Heavens.Halo,
 * SkyLantern.Draw and the outlines from Lettering. Rings and Name place their shapes by the fixed
 * sizes given in All, so a size and its drawing must change together.
 */
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>The first picture of a start: one lantern, about to touch the water.</summary>
static class Splash
{
    public static readonly Picture[] All =
    [
        new("Glow", 256, 256, 0, Heavens.Halo) { Scale = 1 },
        new("Wish", 160, 160, 0, Wish),
        new("Rings", 560, 110, 0, Rings),
        new("Name", 480, 70, 0, Name),
    ];

    static void Wish(SKCanvas canvas)
    {
        // Takes the lantern's field of 64 to the picture's 160.
        canvas.Scale(2.5f);
        SkyLantern.Draw(canvas);
    }

    static void Rings(SKCanvas canvas)
    {
        canvas.DrawOval(280, 50, 60, 8, Fill(Lantern, 0.55f).Soft(9));
        canvas.DrawOval(280, 50, 22, 2.5f, Fill(Glow, 0.9f).Soft(2.5f));
        for (var ring = 1; ring <= 5; ring++)
        {
            // The gaps widen outwards: 43.5, 84, 135.5, 198, 271.5. The last just fits into the
            // 280 on either side.
            var radius = 14 + 24 * ring + 5.5f * ring * ring;
            canvas.DrawOval(280, 50 + ring, radius, radius * 0.15f, Line(1.5f, Lantern).Shining(280, 50, 290, (0, Color(Glow, 0.8f)), (0.4f, Color(Lantern, 0.5f - 0.06f * ring)), (1, Color(Ember, 0.04f))));
        }
    }

    static void Name(SKCanvas canvas)
    {
        using var letters = Lettering.Of("LANTERNFALL", 26);
        canvas.Translate(240, 50);
        canvas.Scale(0.42f);
        canvas.DrawPath(letters, Fill(Lantern, 0.4f).Soft(12));
        // The gradient runs in the letters' own units, before the scale of 0.42.
        canvas.DrawPath(letters, new SKPaint { IsAntialias = true }.Falling(-76, 0, (0, Color("#FFFBE9")), (1, Color("#F6A552"))));
    }
}
