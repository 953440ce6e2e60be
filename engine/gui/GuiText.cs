/*
 * Turns strings into cached textures. Of looks a text up by string and size, rasterises it on a
 * miss and stamps it with the current frame; ForgetUnseen, run after the components have drawn,
 * destroys those without this frame's stamp. The constructor measures all lines first, because the
 * picture needs its size before Draw can write letters into its bytes.
 */
using System;
using System.Collections.Generic;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A text rasterised as a white texture, cached while it is shown. Its lines are left-aligned; the code that draws it shifts each one.
/// </summary>
sealed class GuiText
{
    /// <summary>Padding in pixels, because letters may reach a little beyond their advance.</summary>
    public const int Border = 1;

    /// <summary>The limit for the texture's sides; no screen shows more.</summary>
    const int MostPixels = 4096;

    /// <summary>
    /// Colour and anchor are not in the key: they are applied when drawing, so styles that differ
    /// only there share a picture.
    /// </summary>
    static readonly Dictionary<(string, int), GuiText> s_known = [];

    readonly List<int> _widths = [];
    int _shown;

    static GuiText() => Game.Ended += s_known.Clear;

    GuiText(string text, int size)
    {
        using var font = FontOf(size);
        // Skia gives the ascent as a negative number, upwards from the baseline. Negated, it is
        // also the first line's baseline in Draw.
        var ascent = (int)MathF.Ceiling(-font.Metrics.Ascent);
        LineHeight = ascent + (int)MathF.Ceiling(font.Metrics.Descent);
        var width = 0;
        foreach (var line in text.AsSpan().EnumerateLines())
        {
            _widths.Add(Math.Min((int)MathF.Ceiling(font.MeasureText(line)), MostPixels));
            width = Math.Max(width, _widths[^1]);
        }
        Size = new(width, _widths.Count * LineHeight);
        var height = Math.Clamp(_widths.Count * LineHeight, 1, MostPixels);
        Picture = new(width + 2 * Border, height, TextureFormat.Alpha8, false) { Wrap = TextureWrap.Clamp };
        Draw(text, font, ascent);
    }

    /// <summary>Its highest row comes first.</summary>
    public Texture2D Picture { get; }

    public IReadOnlyList<int> Widths => _widths;
    public int LineHeight { get; }
    public Vector2 Size { get; }

    public static GuiText Of(string text, int size)
    {
        if (!s_known.TryGetValue((text, size), out var known)) s_known.Add((text, size), known = new(text, size));
        known._shown = Time.Frame;
        return known;
    }

    public static int Fit(ReadOnlySpan<char> line, float width, int size)
    {
        using var font = FontOf(size);
        return font.BreakText(line, width);
    }

    public static void ForgetUnseen()
    {
        // A Dictionary allows removal while it is enumerated; adding here would throw.
        foreach (var (key, text) in s_known)
        {
            if (text._shown == Time.Frame) continue;
            SceneObject.DestroyNow(text.Picture);
            s_known.Remove(key);
        }
    }

    static SKFont FontOf(int size) => new(Font.Default.Typeface, size) { Hinting = SKFontHinting.Slight };

    unsafe void Draw(string text, SKFont font, int y)
    {
        using var paint = new SKPaint { IsAntialias = true };
        fixed (byte* pixels = Picture.Bytes)
        {
            var layout = new SKImageInfo(Picture.Width, Picture.Height, SKColorType.Alpha8);
            using var surface = SKSurface.Create(layout, (nint)pixels, Picture.Width);
            foreach (var line in text.AsSpan().EnumerateLines())
            {
                using var letters = SKTextBlob.Create(line, font);
                // The blob is null for a line without glyphs, such as an empty one. The baseline
                // still advances, so line i stays at i * LineHeight, where Gui.DrawText looks for
                // it.
                if (letters is not null) surface.Canvas.DrawText(letters, Border, y, paint);
                y += LineHeight;
            }
        }
    }
}
