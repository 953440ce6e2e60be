/*
 * Holds two tables of pictures: panels, frames and white shapes, and the sockets and grounds of a
 * level. An entry only pairs a name, size and border with a drawing method, which runs when
 * Picture.WritePng hands it a canvas. That canvas is already scaled, so coordinates here are
 * screen units. Within a method the order of calls is the order of layers: what is drawn later
 * covers what came before.
 */
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>What things stand on.</summary>
static class Surfaces
{
    /// <summary>
    /// The number after the sizes is the border, which has to hold the whole rounded corner:
    /// Plate's corners end at 1 + 12 = 13, within its 14. Where it is 0, no border is noted.
    /// </summary>
    public static readonly Picture[] All =
    [
        new("Panel", 48, 48, 22, Panel),
        new("Frame", 48, 48, 22, Frame),
        new("InputFrame", 40, 40, 16, InputFrame),
        new("RoundMask", 64, 64, 0, canvas => canvas.DrawCircle(32, 32, 31.5f, Fill("#FFFFFF"))),

        // White, to be tinted where they are shown.
        new("Plate", 32, 32, 14, canvas => canvas.DrawRoundRect(Round(1, 1, 30, 30, 12), Fill("#FFFFFF"))),
        new("PlateRim", 32, 32, 14, canvas => canvas.DrawRoundRect(Round(1.5f, 1.5f, 29, 29, 11.5f), Line(2, "#FFFFFF"))),
        new("Ring", 96, 96, 0, canvas => canvas.DrawCircle(48, 48, 45.5f, Line(4, "#FFFFFF"))),
        new("Haze", 128, 128, 0, canvas => canvas.DrawCircle(64, 64, 34, Fill("#FFFFFF").Soft(11))) { Scale = 1 },
        new("Rule", 400, 14, 0, Rule),

        // Its edges are clear, so that a slanted line is smooth.
        new("Thread", 8, 6, 0, canvas => canvas.DrawRect(0, 1, 8, 4, Fill("#FFFFFF"))),
    ];

    public static readonly Picture[] InLevel =
    [
        new("Socket", 120, 120, 0, Socket),
        new("GroundFriend", 72, 72, 0, canvas => Ground(canvas, "#FFB65C", "#7A3A2C")),
        new("GroundEnemy", 72, 72, 0, canvas => Ground(canvas, "#63DDA6", "#17504C")),
    ];

    static void Panel(SKCanvas canvas)
    {
        var shape = Round(0.5f, 0.5f, 47, 47, 16);
        canvas.DrawRoundRect(shape, Fill(Night, 0.95f));
        var face = Round(1.5f, 1.5f, 45, 45, 15);
        // The stops at 0.42 and 0.58 have one colour, so the face is even from 20.3 to 27.7. The
        // strip that stretches, 22 to 26, lies within that and shows no bands.
        canvas.DrawRoundRect(face, new SKPaint { IsAntialias = true }.Falling(1, 47, (0, Color("#303A78", 0.97f)), (0.42f, Color(Blue, 0.97f)), (0.58f, Color(Blue, 0.97f)), (1, Color("#181D44", 0.97f))));
        // A light edge above, as from a lantern over it, that fades down the sides.
        canvas.DrawRoundRect(Round(2.25f, 2.25f, 43.5f, 43.5f, 14.2f), Line(1.5f, Rim).Falling(2, 46, (0, Color("#A9B8F5", 0.75f)), (0.42f, Color(Rim, 0.3f)), (0.58f, Color(Rim, 0.3f)), (1, Color(Rim, 0.16f))));
    }

    static void Frame(SKCanvas canvas)
    {
        canvas.DrawRoundRect(Round(3, 3, 42, 42, 13), Line(4.5f, Night, 0.55f));
        canvas.DrawRoundRect(Round(3, 3, 42, 42, 13), Line(2.5f, Lantern).Falling(2, 46, (0, Color("#FFE3A0")), (0.42f, Color("#F0A550")), (0.58f, Color("#F0A550")), (1, Color("#B5622C"))));
        // The studs sit on the middle of each corner's arc: 16 - 13 * 0.707 is about 6.8, and 48 -
        // 6.8 is 41.2.
        foreach (var (x, y) in (System.ReadOnlySpan<(float, float)>)[(6.8f, 6.8f), (41.2f, 6.8f), (6.8f, 41.2f), (41.2f, 41.2f)])
        {
            canvas.DrawCircle(x, y, 4.6f, Fill(Night, 0.55f));
            canvas.DrawCircle(x, y, 3.7f, new SKPaint { IsAntialias = true }.Shining(x - 1, y - 1.2f, 5, (0, Color("#FFF3CF")), (0.4f, Color("#F7B35A")), (1, Color("#A9521F"))));
        }
    }

    /// <summary>Below a heading: a diamond between two lines that run out.</summary>
    static void Rule(SKCanvas canvas)
    {
        canvas.DrawPath(Path("M200 1.5L205.5 7L200 12.5L194.5 7Z"), Fill("#FFFFFF"));
        // One radial gradient serves both lines: with its centre at 200 and a radius of 200, it is
        // fully clear just at 0 and 400.
        canvas.DrawPath(Path("M0 6.8L186 6V8L0 7.2ZM400 6.8L214 6V8L400 7.2Z"), new SKPaint { IsAntialias = true }.Shining(200, 7, 200, (0, Color("#FFFFFF")), (1, Color("#FFFFFF", 0))));
    }

    static void InputFrame(SKCanvas canvas)
    {
        var shape = Round(0.5f, 0.5f, 39, 39, 12);
        canvas.DrawRoundRect(shape, new SKPaint { IsAntialias = true }.Falling(0, 40, (0, Color(Night)), (0.45f, Color("#1A2148")), (1, Color("#8492D8", 0.5f))));
        var hollow = Round(1.5f, 1.5f, 37, 37, 11);
        canvas.DrawRoundRect(hollow, Fill("#10142F"));
        // The line lies off centre, so that its shade falls from above: its top reaches down to
        // 2.5, inside the hollow that starts at 1.5, while its bottom stays well below the
        // hollow's end at 38.5.
        canvas.Inside(hollow, () => canvas.DrawRoundRect(Round(-1, 0, 42, 46, 14), Line(5, "#05071A", 0.7f).Soft(2)));
    }

    /// <summary>A hollow for a stone, worn into a ring of rock.</summary>
    static void Socket(SKCanvas canvas)
    {
        canvas.DrawCircle(60, 60, 59, Fill(Night, 0.7f));
        canvas.DrawCircle(60, 60, 57, new SKPaint { IsAntialias = true }.Falling(3, 117, (0, Color("#A9B4DC")), (0.5f, Color("#66719F")), (1, Color("#343C68"))));
        foreach (float turn in (System.ReadOnlySpan<float>)[20, 74, 131, 196, 248, 305])
        {
            // Without Save and Restore the turns would add up: the second crack would stand at 94,
            // not 74.
            canvas.Save();
            canvas.RotateDegrees(turn, 60, 60);
            using var crack = Path("M60 4 L62 9 L59 13");
            canvas.DrawPath(crack, Line(1.6f, "#252C54", 0.8f));
            canvas.Restore();
        }
        // Dark above and light below, the reverse of the ring, makes the hollow look sunk. The
        // next circle leaves two units of this one as a lip.
        canvas.DrawCircle(60, 60, 46, new SKPaint { IsAntialias = true }.Falling(12, 108, (0, Color("#10143A")), (1, Color("#8FA0E0"))));
        canvas.DrawCircle(60, 60, 44, new SKPaint { IsAntialias = true }.Shining(60, 72, 48, (0, Color("#262E66")), (1, Color("#070A20"))));
    }

    /// <summary>What is behind a portrait, in the colour of its side.</summary>
    static void Ground(SKCanvas canvas, string light, string dark)
    {
        canvas.DrawRoundRect(Round(0.5f, 0.5f, 71, 71, 14), Fill(Night));
        canvas.DrawRoundRect(Round(2, 2, 68, 68, 12.5f), new SKPaint { IsAntialias = true }.Shining(36, 22, 58, (0, Color(light)), (1, Color(dark))));
    }
}
