using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>A boat of the harbour by moonlight, for the water that rises over a picture.</summary>
static class GhostShip
{
    const int Width = 570, Height = 330;

    public static Picture Picture => new("GhostShip", Width, Height, 0, Draw) { Scale = 1 };

    static void Draw(SKCanvas canvas)
    {
        canvas.DrawRect(0, 0, Width, Height, Fill(Night).Falling(0, Height, (0, Color("#1B2250")), (0.7f, Color("#4C5A96")), (1, Color("#8FA0C8"))));
        canvas.DrawCircle(440, 90, 90, Fill(Glow).Shining(440, 90, 90, (0, Color("#E8F0FF", 0.5f)), (1, Color("#E8F0FF", 0))));
        canvas.DrawCircle(440, 90, 30, Fill("#E8F0FF"));
        Harbour.Boat(canvas, 250, 250, 1);
    }
}
