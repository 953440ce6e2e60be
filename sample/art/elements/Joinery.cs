using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>The materials of everything that the hero can touch. They are lighter than the scenery behind them, so that they stand out.</summary>
static class Joinery
{
    /// <summary>Light, middle and dark.</summary>
    public static readonly (string Light, string Face, string Dark)
        Wood = ("#F2BE94", "#8C5E5C", "#3E2846"),
        Stone = ("#E6ECFF", "#7C8AB4", "#343E6A"),
        Iron = ("#B8C4E8", "#4C5480", "#20244A"),
        Bronze = ("#FFE9AE", "#D0923E", "#6A3A2C"),
        Lacquer = ("#FFB6A0", "#B23C4C", "#521C3C");

    /// <summary>A solid piece: lit from above and from the left, dark below.</summary>
    public static void Piece(this SKCanvas canvas, (string Light, string Face, string Dark) material, string outline)
    {
        using var shape = Path(outline);
        var bounds = shape.Bounds;
        canvas.DrawPath(shape, new SKPaint { IsAntialias = true }.Falling(bounds.Top, bounds.Bottom, (0, Color(material.Face)), (0.45f, Color(material.Face)), (1, Color(material.Dark))));
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Intersect, true);
        canvas.DrawRect(bounds.MidX + bounds.Width * 0.12f, bounds.Top, bounds.Width, bounds.Height, Fill(material.Dark, 0.42f).Soft(MathF.Max(bounds.Width * 0.08f, 0.5f)));
        canvas.Translate(1.1f, 1.1f);
        canvas.DrawPath(shape, Line(1.5f, material.Light, 0.75f));
        canvas.Restore();
        canvas.DrawPath(shape, Line(1.2f, "#170F2C", 0.85f));
    }

    /// <summary>Where a thing touches the ground.</summary>
    public static void Shade(this SKCanvas canvas, float x, float y, float half) =>
        canvas.DrawOval(x, y, half, half * 0.16f + 2, Fill("#0C0A22", 0.55f).Soft(3.5f));

    /// <summary>The figures' camera looks down a little: what lies deeper is higher up and further to the right.</summary>
    public static (float X, float Y) Deep(float x, float depth) => (x + depth * 0.55f, -depth);

    public static void Rope(this SKCanvas canvas, string way, float width = 3)
    {
        canvas.DrawPath(Path(way), Line(width + 1.4f, "#2A1B30"));
        canvas.DrawPath(Path(way), Line(width, "#C8A074"));
        canvas.DrawPath(Path(way), new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width * 0.8f, Color = Color("#7A5846"), PathEffect = SKPathEffect.CreateDash([1.4f, 2.6f], 0) });
    }
}
