/*
 * Draws timber houses and storehouses whose ground line is y = 0, with heights running into
 * negative y. House stacks the floors from the ground up and calls Wall, then Roof, for each, so
 * later parts cover the joins of earlier ones. Wall places its own windows and lanterns, while
 * Storehouse draws its gable itself and shares only Window and Lantern. Variation comes from the
 * caller's Random, so the number and order of values taken from it are part of the result: one
 * more draw changes what follows.
 */
using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>The colours of a row of houses: the further away, the more they take of the evening.</summary>
/// <param name="Foot">What the mist makes of a wall near the ground.</param>
/// <param name="Rim">Where the last light falls on a ridge.</param>
record HouseColors(string Wall, string Foot, string Beam, string Roof, string Tiles, string Rim);

/// <summary>Timber houses with curved roofs. Each stands with the middle of its foot at 0, 0.</summary>
static class Houses
{
    const float Storey = 40;

    /// <summary>
    /// Each floor is 5 narrower on either side than the one below, so width must leave half - inset
    /// above zero on the top floor. With zero storeys nothing is drawn.
    /// </summary>
    public static void House(SKCanvas canvas, Random chance, HouseColors colors, float width, int storeys, bool isLit = true)
    {
        var half = width / 2;
        for (var storey = 0; storey < storeys; storey++)
        {
            float top = -Storey * (storey + 1), inset = storey * 5;
            Wall(canvas, chance, colors, half - inset, top, storey == 0, isLit);
            var isLast = storey == storeys - 1;
            // The top roof grows with the house: a width of 100 gives a height of 40. A lower roof
            // sits 7 further down and is only 13 high, and the next floor's wall then covers its
            // ridge. For the ground floor it spans -46 to -33, and the wall above reaches down to
            // -39.
            if (isLast) Roof(canvas, colors, half - inset, top, 20 + width * 0.2f, 0.42f);
            else Roof(canvas, colors, half - inset, top + 7, 13, 0.82f);
        }
    }

    /// <summary>A storehouse with its gable to the water, and a beam for the hoist.</summary>
    public static void Storehouse(SKCanvas canvas, Random chance, HouseColors colors, float width)
    {
        // A width of 80 puts the eaves at -60 and the ridge at -93.6.
        float half = width / 2, eaves = -1.5f * Storey, ridge = eaves - width * 0.42f;
        using var gable = Path($"M{-half} 0V{eaves}L0 {ridge}L{half} {eaves}V0Z");
        canvas.DrawPath(gable, new SKPaint { IsAntialias = true }.Falling(ridge, 0, (0, Color(colors.Wall)), (0.6f, Color(colors.Wall)), (1, Color(colors.Foot))));
        for (var plank = -half + 7; plank < half - 3; plank += 7) canvas.DrawLine(plank, eaves + 14, plank, 0, Line(0.7f, colors.Beam, 0.5f));
        canvas.DrawLine(-half, eaves + 12, half, eaves + 12, Line(2.4f, colors.Beam));
        Window(canvas, colors, -7, eaves - 4, 14, 13, true);
        canvas.DrawRect(-11, -27, 22, 27, Fill(colors.Beam));
        canvas.DrawRect(-9, -25, 8.4f, 25, Fill(colors.Wall));
        canvas.DrawRect(0.6f, -25, 8.4f, 25, Fill(colors.Wall));
        using var roof = Path($"M{-half - 9} {eaves + 7}L0 {ridge - 3}L{half + 9} {eaves + 7}");
        canvas.DrawPath(roof, Line(7, colors.Roof));
        // The same line as the roof, raised by 3.4 so that it lies along the upper side of the
        // thick stroke.
        using var rim = Path($"M{-half - 9} {eaves + 3.6f}L0 {ridge - 6.6f}L{half + 9} {eaves + 3.6f}");
        canvas.DrawPath(rim, Line(0.9f, colors.Rim, 0.6f));
        canvas.DrawLine(0, ridge + 13, 0, ridge + 3, Line(3, colors.Roof));
        if (chance.Next(2) == 0) Lantern(canvas, half - 5, eaves + 22, 5);
    }

    static void Wall(SKCanvas canvas, Random chance, HouseColors colors, float half, float top, bool isGround, bool isLit)
    {
        var wall = new SKRect(-half, top, half, top + Storey + 1);
        // Only the ground floor fades into the mist colour, from 35% of its height downwards;
        // above it the stops are alike and the wall stays plain.
        canvas.DrawRect(wall, new SKPaint().Falling(top, top + Storey, (0, Color(colors.Wall)), (isGround ? 0.35f : 1, Color(colors.Wall)), (1, Color(isGround ? colors.Foot : colors.Wall))));
        // Bays are about 22 wide, but at least two, and they fill the wall exactly: a half of 50
        // gives 5 bays of 20.
        float count = MathF.Max(2, MathF.Round(half / 11)), gap = 2 * half / count;
        for (var i = 0; i < count; i++)
        {
            var x = -half + gap * (i + 0.5f);
            canvas.DrawLine(x - gap / 2, top, x - gap / 2, top + Storey, Line(1.6f, colors.Beam));
            // The post is already drawn, so a skipped bay becomes blank wall between posts. An
            // unlit house takes no second value for its windows, so the same seed spreads its
            // blank bays differently from a lit one.
            if (chance.NextSingle() < 0.14f) continue;
            Window(canvas, colors, x - gap * 0.34f, top + 13, gap * 0.68f, isGround ? 19 : 15, isLit && chance.NextSingle() < 0.62f);
        }
        // The loop draws just the left post of each bay, so the last one is closed here.
        canvas.DrawLine(half, top, half, top + Storey, Line(1.6f, colors.Beam));
        canvas.DrawLine(-half, top + Storey - 5, half, top + Storey - 5, Line(1.6f, colors.Beam));
        if (!isGround)
        {
            // A gallery runs along the upper floor.
            canvas.DrawLine(-half - 5, top + Storey - 11, half + 5, top + Storey - 11, Line(1.5f, colors.Roof));
            for (var post = -half - 4; post < half + 5; post += 5) canvas.DrawLine(post, top + Storey - 11, post, top + Storey - 1, Line(0.8f, colors.Roof));
        }
        // The eaves' shadow.
        canvas.DrawRect(-half, top, 2 * half, 12, new SKPaint().Falling(top, top + 12, (0, Color(colors.Roof, 0.9f)), (1, Color(colors.Roof, 0))));
        // Lanterns come after the shadow, which would otherwise darken them. They hang one or two
        // bays apart.
        if (isGround && isLit)
            for (var x = -half + 8; x < half; x += gap * chance.OneOf(1, 1, 2)) Lantern(canvas, x, top + 15, 3.6f);
    }

    /// <summary>Paper behind a lattice; some are dark.</summary>
    static void Window(SKCanvas canvas, HouseColors colors, float x, float y, float width, float height, bool isLit)
    {
        // The glow goes first so that the paper and lattice stay sharp on top of it.
        if (isLit) canvas.Halo(x + width / 2, y + height / 2, width * 1.9f, "#FF9A48", 0.4f);
        canvas.DrawRect(x, y, width, height, isLit
            ? new SKPaint().Falling(y, y + height, (0, Color("#FFB55C")), (0.65f, Color("#FFDD96")), (1, Color("#F79A3C")))
            : Fill(colors.Beam));
        for (var slat = 1; slat < 4; slat++) canvas.DrawLine(x + width * slat / 4, y, x + width * slat / 4, y + height, Line(0.6f, colors.Beam, 0.75f));
        canvas.DrawLine(x, y + height * 0.55f, x + width, y + height * 0.55f, Line(0.6f, colors.Beam, 0.75f));
        canvas.DrawRect(x, y, width, height, Line(1, colors.Beam));
    }

    /// <summary>A small round lantern that hangs from the eaves.</summary>
    public static void Lantern(SKCanvas canvas, float x, float y, float size)
    {
        canvas.Halo(x, y, size * 6, "#FF8A3C", 0.75f);
        canvas.DrawLine(x, y - size * 2, x, y, Line(0.6f, "#1A1436"));
        canvas.DrawOval(x, y, size * 0.9f, size, new SKPaint { IsAntialias = true }.Shining(x, y + size * 0.2f, size, (0, Color("#FFF3C4")), (0.5f, Color("#FFB659")), (1, Color("#D9542C"))));
        canvas.DrawLine(x - size * 0.4f, y - size, x + size * 0.4f, y - size, Line(size * 0.22f, "#3A1A20"));
        canvas.DrawLine(x - size * 0.4f, y + size, x + size * 0.4f, y + size, Line(size * 0.22f, "#3A1A20"));
    }

    /// <param name="ridge">The ridge's share of the width; a porch has a long one.</param>
    static void Roof(SKCanvas canvas, HouseColors colors, float half, float eaves, float height, float ridge)
    {
        // These are half widths: reach at the eaves, top at the ridge, bend at the curve's control
        // point. For half 50, height 40 and ridge 0.42 they are 68.8, 21 and 41.1. The control
        // point lies at 26% of the height, below the straight line between the ends, which makes
        // the slope hollow.
        float reach = half + 6 + height * 0.32f, top = half * ridge;
        float bend = top + (reach - top) * 0.42f;
        using var shape = Path(
            $"M{-reach} {eaves - 3}Q{-bend} {eaves - height * 0.26f} {-top} {eaves - height}H{top}Q{bend} {eaves - height * 0.26f} {reach} {eaves - 3}" +
            $"L{reach - 3} {eaves + 1.5f}Q{half} {eaves + 4} 0 {eaves + 4}Q{-half} {eaves + 4} {-reach + 3} {eaves + 1.5f}Z");
        canvas.DrawPath(shape, new SKPaint { IsAntialias = true }.Falling(eaves - height, eaves + 4, (0, Color(colors.Tiles)), (0.75f, Color(colors.Roof)), (1, Color(colors.Roof))));
        // The clip trims the tile lines to the curved lower edge. Restore must come before the
        // rims, or half of their stroke would be cut off.
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Intersect, true);
        // Lines stand 5 apart at the eaves and draw together towards the ridge, to about 1.5 for a
        // reach of 68.8. The step needs a positive reach, or the loop would run away from its end.
        for (var at = -1f; at <= 1; at += 5 / reach)
            canvas.DrawPath(Path($"M{at * top} {eaves - height}Q{at * bend} {eaves - height * 0.26f} {at * reach} {eaves}"), Line(0.8f, colors.Roof, 0.75f));
        canvas.Restore();
        using var edge = Path($"M{-reach} {eaves - 3}Q{-bend} {eaves - height * 0.26f} {-top} {eaves - height}");
        canvas.DrawPath(edge, Line(0.9f, colors.Rim, 0.4f));
        using var other = Path($"M{reach} {eaves - 3}Q{bend} {eaves - height * 0.26f} {top} {eaves - height}");
        canvas.DrawPath(other, Line(0.9f, colors.Rim, 0.4f));
        // Roofs between floors are 13 high and stop here, since the next wall hides their ridge; a
        // top roof is at least 20 and gets its ridge beam.
        if (height < 16) return;
        canvas.DrawLine(-top - 2, eaves - height - 1, top + 2, eaves - height - 1, Line(3.4f, colors.Roof));
        canvas.DrawLine(-top - 2, eaves - height - 2.8f, top + 2, eaves - height - 2.8f, Line(0.9f, colors.Rim, 0.75f));
    }
}
