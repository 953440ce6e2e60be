/*
 * Paints the layers of a harbour scene: town, water, boats, quay, lantern post, lantern line and
 * willow, each by its own function in All. The layers depend on one another through shared
 * measures: the water mirrors the town by calling DrawTown again, Lamps places both the lamps and
 * their glints, and Quay sets the spacing of the lanterns and of their light in the water. Slope
 * shapes the hill, the rows of houses and the mist alike. Random numbers come from fixed seeds, so
 * a changed number of draws moves whatever is drawn later from the same source.
 */
using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>Willow Harbour at dusk: a town on two slopes around its basin, moored boats, and the stone quay.</summary>
static class Harbour
{
    /// <summary>
    /// Quay is a whole multiple of 80, 150 and 300, the spacings of the wall's blocks, the coping's
    /// joints and the mooring rings, so these patterns carry on evenly from the right edge to the
    /// left. Keep that when changing it.
    /// </summary>
    const int Town = 1600, TownHeight = 400, Mole = 9, Boats = 1600, Quay = 1200;

    /// <summary>
    /// Static fields are set in the order of the text, so s_rows is still null while this list is
    /// built. The drawing functions may only run afterwards.
    /// </summary>
    public static readonly Picture[] All =
    [
        new("HarbourTown", Town, TownHeight, 0, DrawTown),
        new("HarbourWater", Town, 110, 0, DrawWater),
        new("HarbourBoats", Boats, 330, 0, canvas => canvas.Repeat(Boats, () => DrawBoats(canvas))),
        new("HarbourQuay", Quay, 350, 0, DrawQuay),
        new("HarbourPost", 60, 420, 0, DrawPost),
        new("HarbourLine", Quay, 130, 0, DrawLine),
        new("HarbourWillow", 640, 420, 0, DrawWillow),
    ];

    /// <summary>
    /// One entry for each row of houses, from the farthest to the nearest. The formulas in Row
    /// treat index 2 as the front row: a fourth entry would get a slope factor of -1/2 and sink
    /// below the others.
    /// </summary>
    static readonly HouseColors[] s_rows =
    [
        new("#5A3C70", "#8A587C", "#482F62", "#473062", "#6B4678", "#F0A890"),
        new("#45305F", "#74496F", "#33244E", "#33254F", "#54386A", "#E8988C"),
        new("#352750", "#5C3D66", "#241B3E", "#221A3E", "#40305C", "#D98888"),
    ];

    /// <summary>How high the slope is: the middle stays open for the evening sky.</summary>
    static float Slope(float x)
    {
        // Side is 0 up to 210 from the middle and 1 from 730 on, and the next line smooths it. At
        // x = 330 side is 0.5 and the slope 75; from 590 to 1010 it is 0. Both edges of the
        // picture get the full 150, so the slope has the same height there.
        var side = Math.Clamp((MathF.Abs(x - Town / 2) - 210) / 520, 0, 1);
        return 150 * side * side * (3 - 2 * side);
    }

    static void DrawTown(SKCanvas canvas)
    {
        canvas.Repeat(Town, () => Hill(canvas));
        // The rows go from back to front, and each covers the foot of the one behind.
        for (var row = 0; row < s_rows.Length; row++)
        {
            // A copy, so the action keeps this row's number; the loop variable itself goes on
            // changing.
            var number = row;
            canvas.Repeat(Town, () => Row(canvas, number));
        }
        // The town's own quay, which runs on as a mole with lamps.
        canvas.DrawRect(0, TownHeight - Mole, Town, Mole, new SKPaint().Falling(TownHeight - Mole, TownHeight, (0, Color("#A0667C")), (0.2f, Color("#4A3258")), (1, Color("#2B1F46"))));
        foreach (var x in Lamps)
        {
            canvas.DrawLine(x, TownHeight - Mole, x, TownHeight - Mole - 20, Line(1.6f, "#33244E"));
            Houses.Lantern(canvas, x, TownHeight - Mole - 21, 3);
        }
    }

    /// <summary>
    /// Read by DrawTown for the lamps and by DrawWater for their glints, so the two stay in line.
    /// All of them stand where Slope is 0.
    /// </summary>
    static ReadOnlySpan<float> Lamps => [590, 668, 746, 824, 902, 980];

    static void Hill(SKCanvas canvas)
    {
        var line = $"M-10 {TownHeight}";
        // The factor 1.18 lifts the hill above the back row: at the full slope its line lies near
        // y 207, while the houses of row 0 stand at 238.
        for (var x = -10; x <= Town + 10; x += 6) line += $"L{x} {TownHeight - 16 - Slope(x) * 1.18f - 5 * MathF.Sin(x * 0.05f)}";
        canvas.DrawPath(Path($"{line}V{TownHeight}Z"), new SKPaint { IsAntialias = true }.Falling(TownHeight - 200, TownHeight, (0, Color("#4C3467")), (1, Color("#80527A"))));
        // The source is made inside the function, so each run of it draws the same trees.
        var chance = new Random(4);
        // Trees grow only where the slope is above 40, which leaves the middle bare. Tree draws
        // from the same source as the steps, so a change to one tree moves all that follow.
        for (float x = 0; x < Town; x += chance.Between(7, 26))
            if (Slope(x) > 40) Tree(canvas, chance, x, TownHeight - 14 - Slope(x) * 1.18f);
    }

    static void Tree(SKCanvas canvas, Random chance, float x, float foot)
    {
        for (var i = 0; i < 5; i++)
            canvas.DrawCircle(x + chance.Between(-9, 9), foot - chance.Between(2, 20), chance.Between(5, 10), Fill(chance.OneOf("#4A3366", "#54396C", "#432E60")));
    }

    static void Row(SKCanvas canvas, int row)
    {
        var chance = new Random(20 + row);
        // From back to front the scale grows through 0.62, 0.79 and 0.96, while the half width of
        // the gap in the middle shrinks through 330, 260 and 190.
        float scale = 0.62f + 0.17f * row, open = 330 - 70 * row, x = chance.Between(0, 40);
        // The loop looks at where a house starts, so the last one can reach past the right edge.
        while (x < Town)
        {
            var width = chance.Between(62, 118);
            var middle = x + width * scale / 2;
            // A house whose middle falls into the gap is left out, but x still moves on by its
            // width.
            if (MathF.Abs(middle - Town / 2) > open)
            {
                // The back row climbs the whole slope, the middle row half of it, and the front
                // row stays level at 388.
                var foot = TownHeight - 12 - Slope(middle) * (2 - row) / 2;
                // Front houses less than 380 from the middle are kept to one storey, and only the
                // middle row can have three. A storehouse takes no notice of this number.
                var storeys = row == 2 && MathF.Abs(middle - Town / 2) < 380 ? 1 : chance.OneOf(1, 2, 2, row == 1 ? 3 : 2);
                canvas.At(middle, foot, scale, () =>
                {
                    // A base reaches down from the house's foot, so no gap opens under it where
                    // the ground falls away.
                    canvas.DrawRect(-width / 2 - 4, -1, width + 8, 60, Fill(s_rows[row].Foot));
                    if (row > 0 && width < 84) Houses.Storehouse(canvas, chance, s_rows[row], width);
                    else Houses.House(canvas, chance, s_rows[row], width, storeys);
                });
            }
            x += width * scale + chance.Between(10, 26) * scale;
        }
        // Mist between the rows, which leaves the middle clear.
        if (row == 2) return;
        // Each gradient changes only with the height, so strips 4 wide are needed to vary the mist
        // sideways. Its strength follows the slope, is full from a slope of 60 on, and is 0 in the
        // middle.
        for (var at = 0; at < Town; at += 4)
            canvas.DrawRect(at, TownHeight - 130, 4, 130, new SKPaint().Falling(TownHeight - 130, TownHeight, (0, Color("#A8647E", 0)), (1, Color("#A8647E", 0.42f * MathF.Min(Slope(at) / 60, 1)))));
    }

    static void DrawWater(SKCanvas canvas)
    {
        canvas.DrawPaint(new SKPaint().Falling(0, 110, (0, Color("#C27A6E")), (0.3f, Color("#95546C")), (0.65f, Color("#5A3862")), (1, Color("#3A2850"))));
        using var image = new SKPaint { Color = Color("#FFFFFF", 0.85f), ImageFilter = SKImageFilter.CreateBlur(1.6f, 3.5f), ColorFilter = SKColorFilter.CreateBlendMode(Color("#C0A8C8"), SKBlendMode.Modulate) };
        canvas.Mirror(0, 0.42f, image, () =>
        {
            // The town's lower edge is at 400; this brings it to 0, the line at which the mirror
            // is set.
            canvas.Translate(0, -TownHeight);
            DrawTown(canvas);
        });
        canvas.Repeat(Town, () =>
        {
            var chance = new Random(9);
            for (var i = 0; i < 700; i++)
            {
                // The power crowds the waves towards the far shore: a draw of 0.5 becomes 0.41, at
                // y 46 instead of 56. Nearer waves are longer and thicker.
                float near = MathF.Pow(chance.NextSingle(), 1.3f), length = chance.Between(6, 16) + 40 * near;
                canvas.DrawOval(Town * chance.NextSingle(), 2 + near * 108, length, 0.5f + 0.8f * near, Fill(chance.OneOf("#1B1440", "#E8A090", "#2B1F50", "#8C6A98"), 0.13f));
            }
        });
        // The evening between the slopes, and the lights along the water.
        canvas.DrawOval(Town / 2, 0, 330, 52, new SKPaint().Shining(Town / 2, 0, 330, (0, Color("#FFC08A", 0.6f)), (0.4f, Color("#F09A78", 0.35f)), (1, Color("#F09A78", 0))));
        canvas.Repeat(Town, () =>
        {
            var chance = new Random(6);
            foreach (var x in Lamps) Glint(canvas, chance, x, 3, 60, 2.6f, 0.75f);
            // These glints keep 270 away from the middle, so only those of the lamps stand in the
            // open part.
            for (var x = 10f; x < Town; x += chance.Between(14, 46))
                if (MathF.Abs(x - Town / 2) > 270) Glint(canvas, chance, x, 3, chance.Between(30, 80), chance.Between(2, 4.5f), 0.75f);
        });
        canvas.DrawRect(0, 0, Town, 1.4f, Fill("#FFC8A0", 0.35f));
    }

    /// <summary>The water line of the boats is 14 above the lower edge.</summary>
    static void DrawBoats(SKCanvas canvas)
    {
        // The mast of a rigged boat rises 14 + 1.09 * length above the water, so a boat longer
        // than about 277 would be cut off at the upper edge.
        Boat(canvas, 250, 230, 1);
        Boat(canvas, 530, 120, 1);
        Boat(canvas, 1130, 130, -1);
        Boat(canvas, 1400, 250, -1);
    }

    /// <summary>
    /// The boat is drawn around its middle, with the water line at 0 and the bow at positive x.
    /// Ahead should be 1 or -1, as it scales the width: -1 turns the bow to the left.
    /// </summary>
    internal static void Boat(SKCanvas canvas, float x, float length, float ahead)
    {
        const float water = 316;
        canvas.Save();
        canvas.Translate(x, water);
        canvas.Scale(ahead, 1);
        float half = length / 2, side = 14 + length * 0.07f;
        // Its image in the water.
        canvas.DrawOval(0, 3, half * 0.95f, 6, Fill("#120E2C", 0.7f).Soft(2.5f));
        // This comes before the hull, which then hides the foot of the mast. Only boats longer
        // than 200 carry a mast; the others get a low cover.
        if (length > 200) Rig(canvas, 8, -side, length);
        else canvas.DrawPath(Path($"M{-half * 0.5f} {-side}Q0 {-side - 34} {half * 0.45f} {-side}Z"), Fill("#2C2148"));
        using var hull = Path($"M{-half} {-side - 8}Q{-half * 0.3f} {-side + 5} {half * 0.55f} {-side}Q{half * 0.85f} {-side - 5} {half} {-side - 22}Q{half * 0.92f} {-4} {half * 0.68f} 2H{-half * 0.82f}Q{-half * 0.97f} {-side * 0.4f} {-half} {-side - 8}Z");
        canvas.DrawPath(hull, new SKPaint { IsAntialias = true }.Falling(-side, 2, (0, Color("#4A3152")), (0.35f, Color("#35233F")), (1, Color("#1C1434"))));
        canvas.Save();
        // The plank lines repeat the curve of the upper edge, moved down by 0.3 of the side each
        // time, and would run out past the hull without the clip. It is lifted again before the
        // rail and the lantern, which reach beyond the hull.
        canvas.ClipPath(hull, SKClipOperation.Intersect, true);
        for (var plank = 1; plank < 4; plank++)
            canvas.DrawPath(Path($"M{-half} {-side - 8 + plank * side * 0.3f}Q{-half * 0.3f} {-side + 5 + plank * side * 0.3f} {half * 0.55f} {-side + plank * side * 0.3f}Q{half * 0.85f} {-side - 5 + plank * side * 0.3f} {half} {-side - 22 + plank * side * 0.3f}"), Line(0.9f, "#170F2C", 0.7f));
        canvas.Restore();
        canvas.DrawPath(Path($"M{-half} {-side - 8}Q{-half * 0.3f} {-side + 5} {half * 0.55f} {-side}Q{half * 0.85f} {-side - 5} {half} {-side - 22}"), Line(2.6f, "#5E3F58"));
        canvas.DrawPath(Path($"M{-half} {-side - 9}Q{-half * 0.3f} {-side + 4} {half * 0.55f} {-side - 1}Q{half * 0.85f} {-side - 6} {half} {-side - 23}"), Line(0.8f, "#E79A80", 0.7f));
        Houses.Lantern(canvas, half * 0.97f, -side - 16, 4.5f);
        canvas.Restore();
    }

    /// <summary>A mast with its sail taken in.</summary>
    static void Rig(SKCanvas canvas, float x, float deck, float length)
    {
        // Deck is a height above the water and so negative here; the mast is slightly longer than
        // the boat.
        float top = deck - length * 1.02f;
        const string rope = "#2A1F45";
        foreach (var foot in (ReadOnlySpan<float>)[-length * 0.45f, -length * 0.3f, length * 0.42f]) canvas.DrawLine(foot, deck, x, top + 8, Line(0.9f, rope, 0.8f));
        canvas.DrawLine(x, deck + 6, x, top, Line(5, "#33244A"));
        canvas.DrawLine(x - 1.6f, deck, x - 1.6f, top, Line(0.8f, "#A86878", 0.6f));
        // The battens lie on one another.
        for (var i = 0; i < 5; i++)
            canvas.DrawPath(Path($"M{x - length * 0.3f} {deck - 27 - i * 6}Q{x} {deck - 20 - i * 6} {x + length * 0.2f} {deck - 29 - i * 6}"), Line(6.5f, i % 2 == 0 ? "#5C3A5E" : "#4C3054"));
        canvas.DrawPath(Path($"M{x - length * 0.3f} {deck - 55}Q{x} {deck - 48} {x + length * 0.2f} {deck - 57}"), Line(1, "#E79A80", 0.5f));
        canvas.DrawPath(Path($"M{x} {top}L{x - 34} {top + 6}L{x - 26} {top + 11}L{x} {top + 13}Z"), Fill("#B0586A"));
        Houses.Lantern(canvas, x + 9, top + 40, 5);
        canvas.DrawPath(Path($"M{-length * 0.34f} {deck + 4}V{deck - 20}Q{-length * 0.26f} {deck - 31} {-length * 0.16f} {deck - 20}V{deck + 4}Z"), Fill("#2C2148"));
        canvas.DrawRect(-length * 0.285f, deck - 17, 9, 9, Fill("#FFC46A"));
    }

    /// <summary>The feet stand 42 below the upper edge.</summary>
    static void DrawQuay(SKCanvas canvas)
    {
        // Face is the lower edge of the coping, which is 12 high and starts where the paving ends.
        const float face = Paving.Depth + 12, water = 190;
        new Paving("#382B4E", ["#5B4A6C", "#614F70", "#564569", "#665371", "#5A4766"], "#E8A48C").Draw(canvas, Quay, 1);
        // Light from the lanterns overhead.
        canvas.Save();
        canvas.Translate(0, 44);
        // Flattens the circles into pools of light lying on the ground, about 42 up and down from
        // y 44. Light that falls below the paving is covered by the wall, which is painted next.
        canvas.Scale(1, 0.16f);
        foreach (var x in (ReadOnlySpan<float>)[200, 400, 600, 800, 1000])
            canvas.DrawCircle(x, 0, 260, new SKPaint().Shining(x, 0, 260, (0, Color("#FFA060", 0.2f)), (0.5f, Color("#FFA060", 0.08f)), (1, Color("#FFA060", 0))));
        canvas.Restore();
        // The wall starts at Paving.Depth and ends 8 below the water line, where the water painted
        // later covers it, so no gap can show between them.
        canvas.DrawRect(0, face - 12, Quay, water - face + 20, new SKPaint().Falling(face, water, (0, Color("#352848")), (1, Color("#140F2C"))));
        for (var course = 0; course < 3; course++)
        {
            // Every second course is shifted by half a block, 40 of 80, so the upright joints
            // don't line up.
            float top = face + course * 26, offset = course % 2 * 40;
            canvas.Repeat(Quay, () =>
            {
                var chance = new Random(60 + course);
                // With 80 to a block, 15 blocks fill the width; in the shifted course the last one
                // reaches 40 past the right edge.
                for (float x = offset; x < Quay + offset; x += 80)
                {
                    var block = Round(x + 1, top + 1, 78, 24, 4);
                    canvas.DrawRoundRect(block, Fill(chance.OneOf("#6A5474", "#5A4668", "#54405E"), 0.3f - 0.1f * course));
                    canvas.DrawLine(x + 4, top + 1.6f, x + 76, top + 1.6f, Line(0.8f, "#D89A90", 0.12f - 0.04f * course));
                }
            });
        }
        // The coping, and its shadow.
        canvas.DrawRect(0, face, Quay, 14, new SKPaint().Falling(face, face + 14, (0, Color("#0E0A22", 0.75f)), (1, Color("#0E0A22", 0))));
        canvas.DrawRect(0, Paving.Depth, Quay, 12, new SKPaint().Falling(Paving.Depth, face, (0, Color("#8A6C84")), (0.2f, Color("#665070")), (1, Color("#463556"))));
        for (var x = 70; x < Quay; x += 150) canvas.DrawLine(x, Paving.Depth + 1, x, face, Line(1.2f, "#2A2042"));
        for (var x = 150; x < Quay; x += 300)
        {
            canvas.DrawCircle(x, face + 28, 8, Line(2.6f, "#120D28"));
            canvas.DrawCircle(x, face + 27, 8, Line(0.8f, "#A87C88", 0.6f));
            canvas.DrawCircle(x, face + 19, 3, Fill("#1A1332"));
        }
        canvas.DrawRect(0, water, Quay, 350 - water, new SKPaint().Falling(water, 350, (0, Color("#1B1538")), (0.3f, Color("#171338")), (1, Color("#0A0D26"))));
        canvas.Repeat(Quay, () =>
        {
            var chance = new Random(31);
            for (var i = 0; i < 260; i++)
            {
                var near = chance.NextSingle();
                canvas.DrawOval(Quay * chance.NextSingle(), water + 2 + near * 158, chance.Between(10, 30) + 40 * near, 0.7f + near, Fill(chance.OneOf("#5A4A90", "#0A0A20", "#8A6A9A"), 0.16f));
            }
        });
        canvas.DrawRect(0, water - 1, Quay, 2, Fill("#8C6A94", 0.4f));
        var glints = new Random(3);
        // The glints stand under the lanterns of DrawLine: 15 of them at 40 + 80 * number, the
        // same as Quay * (number + 0.5) / 15, give or take 16. A change to the count or to Quay
        // must be made in both places.
        for (var number = 0; number < 15; number++) Glint(canvas, glints, 40 + 80 * number + glints.Between(-16, 16), water + 4, glints.Between(60, 130), glints.Between(5, 11), 0.28f);
    }

    /// <summary>Carries the line of lanterns; its foot is at the lower edge.</summary>
    static void DrawPost(SKCanvas canvas)
    {
        canvas.DrawOval(30, 412, 20, 5, Fill("#120D28", 0.6f).Soft(3));
        canvas.DrawPath(Path("M25.5 413L27 20H33L34.5 413Z"), new SKPaint { IsAntialias = true }.Falling(0, 420, (0, Color("#3D2C50")), (1, Color("#2A1E40"))));
        canvas.DrawLine(27.6f, 24, 26.6f, 405, Line(0.9f, "#E0948A", 0.55f));
        canvas.DrawPath(Path("M20 414L22 398H38L40 414Z"), Fill("#3A2B4C"));
        canvas.DrawPath(Path("M30 8L37 20H23Z"), Fill("#4E3A5E"));
        // The post widens from 6 at the top to 9 at the base, so one band width of 8.8 covers it
        // at both heights.
        foreach (var band in (ReadOnlySpan<float>)[40, 300]) canvas.DrawRect(25.6f, band, 8.8f, 5, Fill("#B0586A"));
    }

    /// <summary>From post to post, a little below their tops.</summary>
    static void DrawLine(SKCanvas canvas)
    {
        const float sag = 68;
        const int count = 15;
        canvas.DrawPath(Path($"M0 3Q{Quay / 2} {3 + 2 * sag} {Quay} 3"), Line(1.6f, "#1C1434"));
        for (var number = 0; number < count; number++)
        {
            // The half step keeps the lanterns off the posts. Their height follows the rope
            // exactly, since a curve with its control point 2 * sag down is 4 * sag * along * (1 -
            // along): number 7 hangs at x 600 and y 71, the lowest point.
            float along = (number + 0.5f) / count;
            canvas.At(Quay * along, 3 + 4 * sag * along * (1 - along), 0.46f + 0.1f * (number % 3 % 2), () => Festival.Hanging(canvas, Festival.Papers[number % Festival.Papers.Length]));
        }
    }

    /// <summary>Twigs that hang in from above, close to the eye.</summary>
    static void DrawWillow(SKCanvas canvas)
    {
        var chance = new Random(17);
        for (var i = 0; i < 60; i++)
        {
            // Reach is 1 in the middle and about 0.09 at the sides, so the twigs there are the
            // longest, 390 at most, and stay inside the picture's 420.
            float x = chance.Between(20, 620), reach = 1 - MathF.Abs(x - 320) / 330;
            float length = 170 + 220 * reach * chance.Between(0.4f, 1), sway = chance.Between(-22, 22);
            // Later twigs cover earlier ones, so the darkest come last and seem nearest.
            var ink = i < 26 ? "#34305A" : i < 46 ? "#211F45" : "#121331";
            canvas.DrawPath(Path($"M{x} -4Q{x + sway * 0.1f} {length * 0.5f} {x + sway} {length}"), Line(1, ink));
            // Dividing by the length sets the leaves 7 apart on long and short twigs alike.
            for (float at = 0.05f; at < 1; at += 7f / length)
            {
                canvas.Save();
                // The sideways part is the same curve as the twig's, 0.2 * at * (1 - at) coming
                // from its control point at 0.1 of the sway. Moving before turning makes each leaf
                // turn about its own stem.
                canvas.Translate(x + sway * (0.2f * at * (1 - at) + at * at), length * at);
                canvas.RotateDegrees(chance.Between(-26, 26));
                canvas.DrawPath(Path("M0 0Q2.6 7 0.4 16Q-2.2 8 0 0Z"), Fill(ink));
                canvas.Restore();
            }
        }
    }

    /// <summary>What the waves leave of a light.</summary>
    static void Glint(SKCanvas canvas, Random chance, float x, float top, float length, float width, float opacity)
    {
        // Strips 2.6 apart grow fainter towards the lower end. Each takes three numbers from the
        // caller's source, so a glint of length 60 uses 24 * 3 = 72, and changing a length also
        // changes the glints after it.
        for (var y = 0f; y < length; y += 2.6f)
        {
            var left = 1 - y / length;
            canvas.DrawOval(x + chance.Between(-0.6f, 0.6f) * width, top + y, width * chance.Between(0.5f, 1.3f), 0.9f, Fill("#FFB468", opacity * left * chance.Between(0.3f, 1)));
        }
    }
}
