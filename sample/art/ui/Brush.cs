/*
 * Turns colour strings and SVG path commands into SkiaSharp objects for the drawing classes. Fill
 * and Line make a fresh paint, while the gradient and blur helpers change the paint they are given
 * and return it, so that calls can be chained. Inside wraps a drawing action in a clip that ends
 * with it.
 */
using System.Linq;
using SkiaSharp;

namespace Drawing;

/// <summary>What all pictures are painted with.</summary>
static class Brush
{
    /// <summary>The colours of the set: night blue to stand on, lantern orange for what can be pressed, warm white for what is to be read.</summary>
    public const string Night = "#0B0F26", Deep = "#151A3C", Blue = "#222A5A", Rim = "#6C7EC8", Glow = "#FFD98A", Lantern = "#F79A3C", Ember = "#C9521F", Bark = "#4A1E12", Letters = "#FFF3DC";

    /// <summary>
    /// The opacity replaces any alpha in the string and must lie between 0 and 1, since it is cut
    /// down to a byte: 0.5 gives 127.
    /// </summary>
    public static SKColor Color(string color, float opacity = 1) => SKColor.Parse(color).WithAlpha((byte)(opacity * 255));

    public static SKPaint Fill(string color, float opacity = 1) => new() { Color = Color(color, opacity), IsAntialias = true };

    public static SKPaint Line(float width, string color, float opacity = 1) =>
        new() { Color = Color(color, opacity), IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };

    public static SKPath Path(string commands) => SKPath.ParseSvgPathData(commands);

    /// <summary>From top to bottom.</summary>
    public static SKPaint Falling(this SKPaint paint, float top, float bottom, params (float At, SKColor Color)[] stops)
    {
        // A paint's alpha also dims its shader. Opaque white drops the colour and opacity that
        // Fill or Line set, so that the stops alone decide.
        paint.Color = SKColors.White;
        paint.Shader = SKShader.CreateLinearGradient(new(0, top), new(0, bottom), [.. stops.Select(s => s.Color)], [.. stops.Select(s => s.At)], SKShaderTileMode.Clamp);
        return paint;
    }

    /// <summary>From the middle outwards.</summary>
    public static SKPaint Shining(this SKPaint paint, float x, float y, float radius, params (float At, SKColor Color)[] stops)
    {
        paint.Color = SKColors.White;
        paint.Shader = SKShader.CreateRadialGradient(new(x, y), radius, [.. stops.Select(s => s.Color)], [.. stops.Select(s => s.At)], SKShaderTileMode.Clamp);
        return paint;
    }

    public static SKPaint Soft(this SKPaint paint, float radius)
    {
        // Skia takes this number as the sigma of the blur, so the soft edge reaches farther than
        // the number says.
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, radius);
        return paint;
    }

    /// <summary>
    /// Skia shrinks a radius that doesn't fit: 30 on a height of 57 becomes 28.5.
    /// </summary>
    public static SKRoundRect Round(float x, float y, float width, float height, float radius) => new(new(x, y, x + width, y + height), radius);

    /// <summary>Paints only inside of a shape.</summary>
    public static void Inside(this SKCanvas canvas, SKRoundRect shape, System.Action draw)
    {
        canvas.Save();
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, true);
        draw();
        // This also undoes moves and clips that the action leaves behind.
        canvas.Restore();
    }
}
