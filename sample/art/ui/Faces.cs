/*
 * Paints a lantern face in six moods, each as a short run of frames, and one sheet with four
 * cells. Every mood method gets a frame number counted from 0, calls Lantern first and then puts
 * eyes, mouth and extras on top. Lantern shifts the canvas and leaves it shifted, so the features
 * move along with the body. The eyes, brows, mouths and drops share the small helpers at the end.
 */
using System;
using System.Linq;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>A paper lantern with a face: the frames of the moving icons that texts can hold.</summary>
static class Faces
{
    /// <summary>
    /// Coordinates in the mood methods are written for this size, with the middle at 32; changing
    /// it alone would not scale the faces.
    /// </summary>
    const int Size = 64;

    /// <summary>Where the eyes are, from the left.</summary>
    static readonly float[] s_eyes = [22.5f, 41.5f];

    /// <summary>
    /// The number after a name is how many frames it has. It must match what the mood method
    /// handles, since the frame number picks its positions.
    /// </summary>
    public static readonly Picture[] All =
    [
        .. Frames("cry", 3, Weep), .. Frames("fan", 4, Frown), .. Frames("gui", 3, Haunt),
        .. Frames("han", 3, Sweat), .. Frames("kou", 4, Yawn), .. Frames("who", 5, Wonder),
    ];

    /// <summary>Four of them side by side, for texts that take their pictures out of one: a still face, then one that moves.</summary>
    public static readonly Picture Sheet = new("Faces", 4 * Size, Size, 0, canvas =>
    {
        // Frame 2 is the one in which the eyes look straight ahead.
        DrawCell(canvas, Wonder, 2);
        for (var frame = 0; frame < 3; frame++) DrawCell(canvas, Haunt, frame);
    }) { Scale = 1 };

    static void DrawCell(SKCanvas canvas, Action<SKCanvas, int> draw, int frame)
    {
        // Saving is needed because the mood methods leave the canvas shifted; without it the cells
        // would drift.
        canvas.Save();
        canvas.ClipRect(new(0, 0, Size, Size));
        draw(canvas, frame);
        canvas.Restore();
        // Comes after the restore on purpose, so that the move to the next cell lasts.
        canvas.Translate(Size, 0);
    }

    /// <summary>
    /// Names count from 1 and frames from 0: "cry" with 3 frames gives cry1 to cry3, painted with 0
    /// to 2.
    /// </summary>
    static Picture[] Frames(string name, int count, Action<SKCanvas, int> draw) =>
        [.. Enumerable.Range(0, count).Select(frame => new Picture(name + (frame + 1), Size, Size, 0, canvas => draw(canvas, frame)) { Scale = 1 })];

    static void Weep(SKCanvas canvas, int frame)
    {
        Lantern(canvas, frame == 1 ? 1 : 0);
        foreach (var x in s_eyes)
        {
            Stroke(canvas, $"M{x - 5.5f} 30 Q{x} 35.5 {x + 5.5f} 30");
            // The turn is clockwise when positive, so the inner ends of both brows go up, which
            // looks sad. Comparing x with 32 tells the left eye from the right.
            Stroke(canvas, $"M{x - 6} 23.5 L{x + 6} 23.5", 2.2f, tilt: x < 32 ? -16 : 16, x, 23.5f);
            var stream = Round(x - 3, 35, 6, 16, 3);
            canvas.DrawRoundRect(stream, new SKPaint { IsAntialias = true }.Falling(35, 51, (0, Color("#BFE4FF", 0.85f)), (1, Color("#5FA8F5"))));
            // The tear falls from 49 over 53.5 to 58 and lies slightly outwards of its stream.
            Drop(canvas, x + (x < 32 ? -1.5f : 1.5f), 49 + frame * 4.5f, 4.2f);
        }
        Stroke(canvas, "M27 45 Q32 39.5 37 45", 2.8f);
    }

    static void Frown(SKCanvas canvas, int frame)
    {
        // The eyes go left, right, right, left, while mouth and vein change with every frame, so
        // that no two of the four frames are alike.
        var aside = frame is 1 or 2 ? 2.5f : -2.5f;
        Lantern(canvas, 0);
        foreach (var x in s_eyes)
        {
            Eye(canvas, x, 33, aside, 0.5f);
            // The signs are the reverse of those in Weep: the inner ends go down, which looks
            // angry.
            Stroke(canvas, $"M{x - 6.5f} 27 L{x + 6.5f} 27", 3.2f, x < 32 ? 15 : -15, x, 27);
        }
        Stroke(canvas, frame % 2 == 0 ? "M26 46 L38 46" : "M26 47 Q32 43 38 47", 2.8f);
        // The cross of an angry vein beats.
        var beat = frame % 2 == 0 ? 1 : 1.25f;
        canvas.Save();
        // Moving before scaling lets the vein grow around its own middle at 51, 15.
        canvas.Translate(51, 15);
        canvas.Scale(beat);
        using var vein = Path("M-6 -2 Q-2 -2 -2 -6 M2 -6 Q2 -2 6 -2 M6 2 Q2 2 2 6 M-2 6 Q-2 2 -6 2");
        // The light line is wider by 2 and sets the red one off from the lantern.
        canvas.DrawPath(vein, Line(4.6f, "#FFF3DC"));
        canvas.DrawPath(vein, Line(2.6f, "#D8261C"));
        canvas.Restore();
    }

    static void Haunt(SKCanvas canvas, int frame)
    {
        // In the middle frame the whole face jumps up by 2.5, from 1 to -1.5, and the eyes grow
        // taller with it.
        Lantern(canvas, frame == 1 ? -1.5f : 1, "#F2FFF6", "#B4F5CE", "#63DDA6", "#1E7C62", "#0D3A38");
        foreach (var x in s_eyes)
        {
            canvas.DrawOval(x, 31, 5.5f, frame == 1 ? 7.5f : 6.5f, Fill("#0B2A2C"));
            canvas.DrawCircle(x, 32, 1.8f, Fill("#D4FFE6"));
        }
        using var mouth = Path("M22 42 Q32 47 42 42 Q41 52 32 52 Q23 52 22 42Z");
        canvas.DrawPath(mouth, Fill("#0B2A2C"));
        // The tongue gets longer by 2.5 with each frame; its tip reaches 61.5 in the last one,
        // close to the edge of the picture.
        var tongue = frame * 2.5f;
        using var lolling = Path($"M28 47 L36 47 L36 {54 + tongue} Q32 {59 + tongue} 28 {54 + tongue}Z");
        canvas.DrawPath(lolling, Fill("#E2557A"));
        canvas.DrawPath(lolling, Line(1.3f, "#7A1E40"));
    }

    static void Sweat(SKCanvas canvas, int frame)
    {
        Lantern(canvas, 0);
        foreach (var x in s_eyes)
        {
            canvas.DrawCircle(x, 32, 3.4f, Fill(Bark));
            Stroke(canvas, $"M{x - 5} 24 Q{x} 21 {x + 5} 24", 2.2f);
        }
        Stroke(canvas, "M24 45 Q27 41.5 30 45 T36 45 T41 44", 2.6f);
        // The drop runs down the side, at 18, 26 and 34.
        Drop(canvas, 53, 18 + frame * 8, 6.2f);
    }

    static void Yawn(SKCanvas canvas, int frame)
    {
        // Half the height of the mouth: it opens over three frames and is partly closed again in
        // the last, which leads back to the first.
        var open = frame switch { 0 => 2.5f, 1 => 6, 2 => 9.5f, _ => 6.5f };
        // The minus binds first, so the frames give 0, -0.5, -1 and 0: the lantern rises with the
        // breath and is down again at the end.
        Lantern(canvas, -frame % 3 * 0.5f);
        foreach (var x in s_eyes)
        {
            if (frame == 0) Eye(canvas, x, 31, 0, 0.45f);
            else Stroke(canvas, $"M{x - 5.5f} 30 Q{x} {30 + open * 0.4f} {x + 5.5f} 30");
        }
        canvas.DrawOval(32, 44, 3 + open * 0.5f, open, Fill("#5A1611"));
        canvas.Save();
        // The clip cuts a little off the top of the tongue, which makes it look flat. It follows
        // the opening, so it fits all frames.
        canvas.ClipRect(new(0, 44 + open * 0.25f, Size, Size));
        canvas.DrawOval(32, 44 + open * 0.7f, 2 + open * 0.35f, open * 0.5f, Fill("#E8695A"));
        canvas.Restore();
        if (frame >= 2) Drop(canvas, 49.5f, 35, 3.4f);
    }

    static void Wonder(SKCanvas canvas, int frame)
    {
        // The eyes wander from left to right in even steps of 1.5.
        var aside = frame switch { 0 => -3, 1 => -1.5f, 2 => 0, 3 => 1.5f, _ => 3 };
        Lantern(canvas, 0);
        foreach (var x in s_eyes) Eye(canvas, x, 32, aside, 1);
        Stroke(canvas, "M17 23.5 Q22 21 28 23.5", 2.4f);
        Stroke(canvas, "M36 20 Q42 15.5 47 20", 2.4f);
        canvas.DrawOval(32, 46, 3, 2.4f, Fill("#5A1611"));
        // The question mark rises and grows.
        canvas.Save();
        // The origin moves from 17 up to 13 while the scale grows from 0.55 to 0.83.
        canvas.Translate(54, 17 - frame);
        canvas.Scale(0.55f + frame * 0.07f);
        using var mark = Path("M-5 -6 Q-4 -12 1 -12 Q7 -11.5 6 -6 Q5 -2.5 1 -1 L1 2");
        // The wide dark pass must come first, as the rim of the bright one. The dot takes its
        // radius from the line width and so gets the same rim.
        foreach (var (width, color) in ((float, string)[])[(6.4f, Night), (3.4f, Glow)])
        {
            canvas.DrawPath(mark, Line(width, color));
            canvas.DrawCircle(1, 7.4f, width / 2 + 0.3f, Fill(color));
        }
        canvas.Restore();
    }

    static void Lantern(SKCanvas canvas, float sway, string heart = "#FFF6CF", string inner = "#FFD98A", string outer = "#F79A3C", string rim = "#D4552A", string edge = Bark)
    {
        // Not undone here: what the caller paints afterwards moves too. A caller that goes on with
        // other things has to save the canvas before.
        canvas.Translate(0, sway);
        using var paper = Path("M21 11 C1 17 1 51 21 57 L43 57 C63 51 63 17 43 11 Z");
        canvas.DrawPath(paper, new SKPaint { IsAntialias = true }.Shining(32, 37, 31, (0, Color(heart)), (0.45f, Color(inner)), (0.85f, Color(outer)), (1, Color(rim))));
        canvas.Save();
        // The ribs are drawn from 4 to 60, wider than the paper, and cut at its outline.
        canvas.ClipPath(paper, SKClipOperation.Intersect, true);
        foreach (var y in (ReadOnlySpan<float>)[18, 50])
        {
            // Ribs above 34 arch upwards and those below sag: at 18 the bend is -3.2, so the ends
            // lie at 21.2 and the control point at 14.8.
            var bend = (y - 34) * 0.2f;
            using var rib = Path($"M4 {y - bend} Q32 {y + bend} 60 {y - bend}");
            canvas.DrawPath(rib, Line(1.2f, rim, 0.55f));
        }
        canvas.Restore();
        canvas.DrawPath(paper, Line(2.2f, edge));
        // Both caps come after the paper and hide its straight ends at 11 and 57.
        foreach (var (y, height) in (ReadOnlySpan<(float, float)>)[(6, 6), (55.5f, 5.5f)])
        {
            canvas.DrawRoundRect(Round(19.5f, y, 25, height, 2.4f), new SKPaint { IsAntialias = true }.Falling(y, y + height, (0, Color(rim)), (1, Color(edge))));
            canvas.DrawRoundRect(Round(19.5f, y, 25, height, 2.4f), Line(1.6f, edge));
        }
        canvas.DrawLine(32, 1.5f, 32, 6, Line(2, edge));
    }

    /// <param name="aside">How far it looks to the right.</param>
    /// <param name="open">1 when wide open.</param>
    static void Eye(SKCanvas canvas, float x, float y, float aside, float open)
    {
        canvas.Save();
        // The clip cuts away what the lid covers. With 1 it starts at the top of the eye, with 0.5
        // it starts 4.2 lower.
        canvas.ClipRect(new(0, y - 7 + 14 * (1 - open) * 0.6f, Size, Size));
        canvas.DrawOval(x, y, 6.2f, 7, Fill("#FFFDF4"));
        canvas.DrawOval(x, y, 6.2f, 7, Line(1.6f, Bark));
        // On a half-closed eye the pupil sits lower, so that its top, 1.8 above the middle, stays
        // below the lid.
        canvas.DrawCircle(x + aside, y + (open < 1 ? 1.5f : -0.5f), 3.3f, Fill(Bark));
        canvas.Restore();
        // Draws the lid at the height of the clip; both formulas have to change together.
        if (open < 1) Stroke(canvas, $"M{x - 6.2f} {y - 7 + 14 * (1 - open) * 0.6f} L{x + 6.2f} {y - 7 + 14 * (1 - open) * 0.6f}", 2);
    }

    static void Drop(SKCanvas canvas, float x, float y, float size)
    {
        // The point is 1.5 sizes above y and the round foot 1.1 below it, so y is not the middle
        // of the drop.
        using var drop = Path($"M{x} {y - size * 1.5f} Q{x + size} {y - size * 0.2f} {x + size * 0.8f} {y + size * 0.3f} A{size * 0.8f} {size * 0.8f} 0 0 1 {x - size * 0.8f} {y + size * 0.3f} Q{x - size} {y - size * 0.2f} {x} {y - size * 1.5f}Z");
        canvas.DrawPath(drop, new SKPaint { IsAntialias = true }.Falling(y - size * 1.5f, y + size, (0, Color("#E4F5FF")), (1, Color("#4E9BF0"))));
        canvas.DrawPath(drop, Line(1.3f, "#1F4C9A"));
    }

    static void Stroke(SKCanvas canvas, string line, float width = 3, float tilt = 0, float x = 0, float y = 0)
    {
        canvas.Save();
        // Turns around the given point, which callers set to the middle of the stroke. With a tilt
        // of 0 the point doesn't matter.
        canvas.RotateDegrees(tilt, x, y);
        using var path = Path(line);
        canvas.DrawPath(path, Line(width, Bark));
        canvas.Restore();
    }
}
