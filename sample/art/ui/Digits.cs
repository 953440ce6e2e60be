/*
 * Turns the ten digits, a plus and a minus into pictures by taking their outlines from a font file
 * and painting them with a dark rim and a gradient. All pictures have the same height and
 * baseline, while the width follows the sign, so they line up when set side by side.
 */
using System;
using System.Linq;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>Figures and signs in the title's letters, for numbers that are put together from pictures.</summary>
static class Digits
{
    const int Height = 64, Baseline = 50;

    /// <summary>Room for the rim on each side.</summary>
    const int Rim = 4;

    /// <summary>
    /// Must stay above All: static fields are set in the order of the text, and All needs the
    /// typeface.
    /// </summary>
    static readonly SKTypeface s_face = SKTypeface.FromFile(System.IO.Path.Combine(Sources.Art, "fonts", "Quattrocento.otf"));

    public static readonly Picture[] All =
    [
        .. Enumerable.Range(0, 10).Select(digit => Of($"{digit}", $"{digit}")),
        Of("Plus", "+"), Of("Minus", "\u2013"),
    ];

    static Picture Of(string name, string sign)
    {
        using var font = new SKFont(s_face, 56);
        var path = font.GetTextPath(sign, new SKPoint(0, 0));
        var bounds = path.TightBounds;
        // Puts the left edge of the ink at 4, whatever gap the font leaves there. Rim is the
        // number of this class, which hides the colour of that name in Brush.
        path.Offset(Rim - bounds.Left, Baseline);
        // Ink 27.3 wide gives 28 + 8 = 36. The path is kept by the action and must not be disposed
        // here.
        return new(name, (int)MathF.Ceiling(bounds.Width) + 2 * Rim, Height, 0, canvas =>
        {
            // Half of 6.5 lies outside the letter, 3.25, which fits into the room of 4.
            canvas.DrawPath(path, Line(6.5f, "#3A130C"));
            canvas.DrawPath(path, Line(2.2f, "#FFFFFF").Falling(10, Baseline, (0, Color("#FFFBE9")), (0.5f, Color("#FFE2A4")), (1, Color("#F6A552"))));
            canvas.DrawPath(path, Fill("#FFFFFF").Falling(10, Baseline, (0, Color("#FFFBE9")), (0.5f, Color("#FFE2A4")), (1, Color("#F6A552"))));
        });
    }
}
