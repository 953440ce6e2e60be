/*
 * Paints the layers of a night marsh, from the sky to the reeds in front, and lists them in All
 * with their sizes and drawing methods. Wide layers draw their scattered parts through Repeat with
 * the picture's own width, so that the pattern can continue past the edge. Each Random there has a
 * fixed seed and is created inside the repeated action, so every run of that action draws the same
 * things. Moving one outside would let the runs differ. Reeds, trees and firs come from Plants,
 * and the ridge lines from Scenery.Rough.
 */
using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>The Reed Marsh by night: everything is cold but the moon and the lamps of the boardwalk.</summary>
static class Marsh
{
    /// <summary>
    /// The widths also serve as the period for Repeat and Scenery.Rough, so picture and pattern
    /// change together.
    /// </summary>
    const int Ridges = 2000, RidgeHeight = 260, Reeds = 1600, ReedHeight = 420, Walk = 1200, Front = 1400;

    /// <summary>
    /// Some sizes are repeated as plain numbers in the drawing methods and must be changed in both
    /// places: 500 in DrawSky, 110 in DrawWater, 350 in DrawWalk and 240 in DrawFront.
    /// </summary>
    public static readonly Picture[] All =
    [
        new("MarshSky", 4, 500, 0, DrawSky),
        new("MarshFar", Ridges, RidgeHeight, 0, canvas => DrawRidge(canvas, 1, 9, 95, "#2C4C6A", "#4F8A8C")) { Scale = 1 },
        new("MarshNear", Ridges, RidgeHeight, 0, DrawNear) { Scale = 1 },
        new("MarshWater", Reeds, 110, 0, DrawWater) { Scale = 1 },
        new("MarshReeds", Reeds, ReedHeight, 0, DrawReeds),
        new("MarshWalk", Walk, 350, 0, DrawWalk),
        new("MarshLamp", 130, 330, 0, DrawLamp),
        new("MarshFront", Front, 240, 0, DrawFront),
    ];

    /// <summary>
    /// The colour changes only from top to bottom, so a picture 4 wide holds all of it.
    /// </summary>
    static void DrawSky(SKCanvas canvas) => canvas.DrawPaint(new SKPaint().Falling(0, 500,
        (0, Color("#0A0E2A")), (0.35f, Color("#141D48")), (0.62f, Color("#20365F")), (0.82f, Color("#356672")), (0.94f, Color("#5A9A90")), (1, Color("#7FBFA8"))));

    static void DrawRidge(SKCanvas canvas, int seed, int steps, float height, string crest, string foot)
    {
        var paint = new SKPaint { IsAntialias = true }.Falling(RidgeHeight - height * 1.6f, RidgeHeight, (0, Color(crest)), (0.3f, Color(crest)), (1, Color(foot)));
        // The power presses low ground flat and leaves the peaks. With a height of 95, a Rough of
        // 0.5 becomes 0.38 and the ridge stands 20 + 180.5 * 0.38, about 88 high.
        canvas.Ground(Ridges, RidgeHeight, x => 20 + height * 1.9f * MathF.Pow(Scenery.Rough(x, Ridges, steps, seed), 1.4f), paint);
    }

    static void DrawNear(SKCanvas canvas)
    {
        // Shared by the firs and the ground, so that the trees follow the slope they stand on.
        float Height(float x) => 14 + 90 * Scenery.Rough(x, Ridges, 7, 5);
        canvas.Repeat(Ridges, () =>
        {
            var chance = new Random(12);
            // The roughness test gathers the firs into groves with gaps between. Their feet lie 4
            // below the ground line, and the ground, drawn afterwards, covers them.
            for (float x = 0; x < Ridges; x += chance.Between(5, 22))
                if (Scenery.Rough(x, Ridges, 12, 8) > 0.42f) Plants.Fir(canvas, chance, x, RidgeHeight - Height(x) + 4, chance.Between(26, 62), "#1B3450");
        });
        canvas.Ground(Ridges, RidgeHeight, Height, new SKPaint { IsAntialias = true }.Falling(RidgeHeight - 100, RidgeHeight, (0, Color("#1B3450")), (0.3f, Color("#1D3954")), (1, Color("#3C7074"))));
    }

    static void DrawWater(SKCanvas canvas)
    {
        canvas.DrawPaint(new SKPaint().Falling(0, 110, (0, Color("#467E80")), (0.16f, Color("#24465A")), (0.5f, Color("#0F1E38")), (1, Color("#0A1228"))));
        canvas.Repeat(Reeds, () =>
        {
            var chance = new Random(5);
            for (var i = 0; i < 500; i++)
            {
                // The power crowds the streaks towards the far shore: 0.5 becomes 0.35, which lies
                // at y = 40 instead of 56. Nearer streaks are also longer and thicker.
                var near = MathF.Pow(chance.NextSingle(), 1.5f);
                canvas.DrawOval(Reeds * chance.NextSingle(), 2 + near * 108, chance.Between(8, 20) + 50 * near, 0.6f + near, Fill(chance.OneOf("#060B1E", "#7FBFA8", "#2C5A6A"), 0.14f));
            }
        });
        canvas.DrawRect(0, 0, Reeds, 1.4f, Fill("#B0E0CC", 0.4f));
    }

    /// <summary>Reed beds and dead trees that stand in the water.</summary>
    static void DrawReeds(SKCanvas canvas)
    {
        canvas.Repeat(Reeds, () =>
        {
            var chance = new Random(2);
            // Place, height and lean, where a positive lean goes right. The trees share one
            // Random, so changing one also changes those after it. None stands between 330 and
            // 1275, which keeps the middle open.
            foreach (var (x, height, way) in (ReadOnlySpan<(float, float, float)>)[(60, 128, 0.25f), (330, 72, -0.2f), (1275, 78, 0.2f), (1500, 120, -0.22f)])
            {
                canvas.DrawOval(x, ReedHeight - 16, height * 0.7f, 7, Fill("#0A1426", 0.8f).Soft(3));
                Plants.BareTree(canvas, chance, x, ReedHeight - 14, height, way, height * 0.2f, "#0E1B32", "#7FB8B0");
            }
        });
        canvas.Repeat(Reeds, () =>
        {
            var chance = new Random(7);
            for (var x = 0f; x < Reeds; x += chance.Between(34, 74))
            {
                // Low in the middle, where the water shows.
                var side = Math.Clamp((MathF.Abs(x - Reeds / 2) - 120) / 420, 0, 1);
                // Side is 0 within 120 of the middle and 1 from 540 outwards. At x = 500 it is
                // 0.43, which gives a height between 60 and 77.
                float height = 34 + 100 * side * chance.Between(0.6f, 1), foot = ReedHeight - chance.Between(6, 26);
                // One seed serves both the reflection and the reeds, so their blades match. It
                // also takes a single value from the outer Random, so the number of blades doesn't
                // shift the later clumps.
                var seed = chance.Next();
                canvas.DrawOval(x, foot + 1, height * 0.55f, 3.5f, Fill("#081022", 0.75f).Soft(2));
                using var image = new SKPaint { Color = Color("#FFFFFF", 0.45f) };
                canvas.Mirror(foot, 0.3f, image, () => Plants.Reeds(canvas, new(seed), x, foot, height, 16, "#0C1A30"));
                Plants.Reeds(canvas, new(seed), x, foot, height, 16, chance.OneOf("#16303F", "#122838", "#1B3A46"), "#7CB8A8");
            }
        });
    }

    /// <summary>Planks across the way; the feet stand 42 below the upper edge.</summary>
    static void DrawWalk(SKCanvas canvas)
    {
        // The lower edge of the boards and the line where the water begins to show ripples. The
        // layers go from back to front: water, piles, beam, then planks.
        const float front = 100, water = 168;
        canvas.DrawRect(0, front - 6, Walk, 350 - front + 6, new SKPaint().Falling(front, 350, (0, Color("#060A1A")), (0.2f, Color("#0A1428")), (0.5f, Color("#0C1A30")), (1, Color("#070C1E"))));
        canvas.Repeat(Walk, () =>
        {
            var chance = new Random(8);
            for (var i = 0; i < 240; i++)
            {
                var near = chance.NextSingle();
                canvas.DrawOval(Walk * chance.NextSingle(), water + near * 180, chance.Between(10, 30) + 40 * near, 0.7f + near, Fill(chance.OneOf("#3C7074", "#04060F", "#5A9A90"), 0.14f));
            }
        });
        // Piles stand 200 apart and 100 from either end, so the spacing also holds across the
        // seam. The beam drawn next hides their heads.
        for (var x = 100; x < Walk; x += 200) Pile(canvas, x, front + 8, water + 14);
        canvas.DrawRect(0, front + 4, Walk, 17, new SKPaint().Falling(front + 4, front + 21, (0, Color("#0E1626")), (0.4f, Color("#2C3A48")), (1, Color("#141F30"))));
        // This dark ground shows through the gaps between the planks.
        canvas.DrawRect(0, 4, Walk, front, Fill("#050914"));
        canvas.Repeat(Walk, () =>
        {
            var chance = new Random(14);
            const int count = 44;
            // The division must be in floats: 44 planks of 27.27 fill 1200, while whole numbers
            // would give 27 and leave 12 bare.
            for (var i = 0; i < count; i++) Plank(canvas, chance, Walk * i / (float)count, Walk / (float)count);
        });
        // SrcATop tints only what is already painted, so the clear notches above the uneven planks
        // stay clear.
        canvas.DrawRect(0, 0, Walk, 34, new SKPaint { BlendMode = SKBlendMode.SrcATop }.Falling(0, 34, (0, Color("#8CC8B4", 0.3f)), (1, Color("#8CC8B4", 0))));
    }

    static void Plank(SKCanvas canvas, Random chance, float x, float width)
    {
        float top = chance.Between(0, 5), bottom = 98 + chance.Between(-4, 6), gap = chance.Between(0.8f, 2.2f);
        var wood = chance.OneOf("#4C5A66", "#56646C", "#43515F", "#5C6468", "#4A5660");
        canvas.Save();
        // Each step down moves the plank 0.55 to the left, so an end at 100 lies 55 left of its
        // start.
        canvas.Skew(-0.55f, 0);
        var shape = Round(x + gap, top, width - gap, bottom - top, 1.5f);
        canvas.DrawRoundRect(shape, new SKPaint { IsAntialias = true }.Falling(top, bottom, (0, Color(wood)), (0.6f, Color(wood)), (1, Color("#2E3B4A"))));
        canvas.Inside(shape, () =>
        {
            for (var i = 0; i < 7; i++)
            {
                var at = x + width * chance.NextSingle();
                canvas.DrawPath(Path($"M{at} {top}Q{at + chance.Between(-2, 2)} {bottom / 2} {at + chance.Between(-1.5f, 1.5f)} {bottom}"), Line(0.7f, chance.OneOf("#26323F", "#8A9AA0"), 0.3f));
            }
            if (chance.NextSingle() < 0.35f)
                for (var i = 0; i < 9; i++) canvas.DrawOval(x + width * chance.NextSingle(), bottom - chance.Between(0, 22), chance.Between(2, 5), chance.Between(1, 3), Fill(chance.OneOf("#4F7A5A", "#3C6450", "#6A9A6A"), 0.6f));
        });
        canvas.DrawLine(x + gap + 0.6f, top + 1, x + gap + 0.6f, bottom - 2, Line(0.8f, "#B4D0CC", 0.32f));
        // Nails grow towards the front, from a radius of 0.74 at 16 to 1.36 at 84.
        foreach (var nail in (ReadOnlySpan<float>)[16, 84]) canvas.DrawCircle(x + width / 2, nail, 0.6f + nail * 0.009f, Fill("#1A2430", 0.8f));
        canvas.Restore();
        // Its sawn end.
        canvas.DrawRect(x + gap - bottom * 0.55f, bottom - 0.5f, width - gap, 6, new SKPaint().Falling(bottom, bottom + 6, (0, Color("#6E7C80")), (0.3f, Color("#3A4856")), (1, Color("#1E2A38"))));
    }

    /// <summary>
    /// Foot is the waterline: the pale ring goes under the pile, and a reflection 70 long fades out
    /// below it.
    /// </summary>
    static void Pile(SKCanvas canvas, float x, float top, float foot)
    {
        canvas.DrawOval(x, foot, 22, 5, Fill("#9CD0C0", 0.25f));
        canvas.DrawRect(x - 9, top, 18, foot - top, new SKPaint().Falling(top, foot, (0, Color("#1C2838")), (1, Color("#0A1020"))));
        canvas.DrawLine(x - 7, top, x - 7, foot, Line(1, "#7A9A9C", 0.4f));
        canvas.DrawRect(x - 8, foot, 16, 70, new SKPaint().Falling(foot, foot + 70, (0, Color("#04060F", 0.7f)), (1, Color("#04060F", 0))));
    }

    /// <summary>A crooked post with a lamp; its foot is at the lower edge.</summary>
    static void DrawLamp(SKCanvas canvas)
    {
        // Moves everything that follows 10 to the right, so the numbers below are not picture
        // positions.
        canvas.Translate(10, 0);
        canvas.DrawOval(30, 323, 18, 4.5f, Fill("#04060F", 0.6f).Soft(3));
        canvas.DrawPath(Path("M25 324Q30 200 26 26L33 24Q37 200 36 324Z"), new SKPaint { IsAntialias = true }.Falling(20, 324, (0, Color("#3A4654")), (1, Color("#1C2636"))));
        canvas.DrawPath(Path("M26 320Q31 200 27 28"), Line(0.9f, "#A8C8C4", 0.5f));
        canvas.DrawPath(Path("M28 44Q48 28 64 38"), Line(4, "#2C3846"));
        canvas.DrawPath(Path("M30 84Q42 66 44 36"), Line(2.6f, "#2C3846"));
        canvas.DrawRect(24, 96, 13, 4, Fill("#8A7A5C"));
        canvas.DrawRect(25, 102, 12, 3, Fill("#74664E"));
        // The lantern hangs from the tip of the arm, which ends at 64, 38 above; move both
        // together.
        canvas.At(64, 38, 0.62f, () => Festival.Hanging(canvas, Festival.Papers[0]));
    }

    /// <summary>Close to the eye, and nearly black.</summary>
    static void DrawFront(SKCanvas canvas) => canvas.Repeat(Front, () =>
    {
        var chance = new Random(3);
        for (var x = 0f; x < Front; x += chance.Between(40, 90))
        {
            var side = Math.Clamp((MathF.Abs(x - Front / 2) - 340) / 300, 0, 1);
            // Squaring side keeps the middle low for longer and lifts the edges steeply. At x =
            // 200 side is 0.53, its square 0.28, and the reeds are 83 to 96 high.
            Plants.Reeds(canvas, chance, x, 240, 46 + 175 * side * side * chance.Between(0.75f, 1), 13, chance.OneOf("#050B18", "#08121F", "#0B1826"));
        }
    });
}
