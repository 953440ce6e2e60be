using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>The game's name on the title: as the app package has it, and as the first update lights it.</summary>
static class Title
{
    const int Width = 1040, Height = 240, Baseline = 158, Top = -76;

    public static readonly Picture Unlit = new("Letters", Width, Height, 0, canvas => Draw(canvas, 0, "#A9B3D6", "#8791BC", "#5F6896", "#14173A"));
    public static readonly Picture Lit = new("Letters", Width, Height, 0, canvas => Draw(canvas, 1, "#FFFBE9", "#FFE2A4", "#F6A552", "#7A2E14"));

    static void Draw(SKCanvas canvas, float glow, string top, string middle, string foot, string edge)
    {
        using var letters = Lettering.Of("LANTERNFALL", 10);
        canvas.Translate(Width / 2, Baseline);
        canvas.DrawPath(letters, Line(10, Night, 0.4f).Soft(12));
        canvas.DrawPath(letters, Line(12, "#FF7A28", 0.6f * glow).Soft(24));
        canvas.DrawPath(letters, Line(4, "#FF9A3C", 0.75f * glow).Soft(6));

        canvas.Translate(0, 2);
        canvas.DrawPath(letters, Line(1.6f, edge, 0.85f));
        canvas.DrawPath(letters, Fill(edge, 0.85f));
        canvas.Translate(0, -2);

        // The font's hairlines would vanish in a small window.
        var face = Line(1.2f, top).Falling(Top, 0, (0, Color(top)), (0.5f, Color(middle)), (1, Color(foot)));
        canvas.DrawPath(letters, face);
        face.Style = SKPaintStyle.Fill;
        canvas.DrawPath(letters, face);
    }
}
