using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>
/// What the light of the hour leaves of the colours, for 12 by 7 units of a road, which is as far as from one lamp to the next. The lamp
/// stands in the middle.
/// </summary>
static class LightMaps
{
    const int Width = 192, Height = 112;

    public static readonly Picture[] All =
    [
        new("Lightmap_normal_0", Width, Height, 0, canvas => canvas.Clear(Color("#FFFFFF"))) { Scale = 1 },
        new("Lightmap_bright_0", Width, Height, 0, DrawDusk) { Scale = 1 },
        new("Lightmap_dark_0", Width, Height, 0, DrawNight) { Scale = 1 },
    ];

    /// <summary>For one face of a crate, by day and beside a lamp.</summary>
    public static readonly Picture[] Crate =
    [
        new("CrateDay", 32, 32, 0, canvas => canvas.DrawPaint(new SKPaint().Falling(0, 32, (0, Color("#FFFFFF")), (1, Color("#B0B8C8"))))) { Scale = 1 },
        new("CrateNight", 32, 32, 0, canvas => canvas.DrawPaint(new SKPaint().Shining(26, 2, 34, (0, Color("#FFD294")), (1, Color("#303C78"))))) { Scale = 1 },
    ];

    static void DrawDusk(SKCanvas canvas) =>
        canvas.DrawPaint(new SKPaint().Falling(0, Height, (0, Color("#FFDCC0")), (0.6f, Color("#FFE8C4")), (1, Color("#FFCE94"))));

    static void DrawNight(SKCanvas canvas)
    {
        canvas.DrawPaint(new SKPaint().Falling(0, Height, (0, Color("#3C4A8C")), (0.7f, Color("#50609C")), (1, Color("#38447C"))));
        canvas.DrawPaint(new SKPaint().Shining(Width / 2, Height * 0.72f, Width * 0.36f, (0, Color("#FFDCA4")), (0.4f, Color("#F0B47C", 0.6f)), (1, Color("#A87878", 0))));
    }
}
