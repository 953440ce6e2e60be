using System;
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.UI;
using SkiaSharp;

namespace Engine;

/// <summary>The letters of a font in one size and style, drawn when they are first needed.</summary>
sealed class GlyphSet(Font font, float pixels, Label.Style style)
{
    const float Slant = 0.2f;

    /// <summary>The paint's colour decides on the contrast of letters' edges. Grey suits both light and dark text.</summary>
    static readonly SKColor s_ink = new(0xA0, 0xA0, 0xA0);

    Glyph[] _glyphs = [];

    /// <summary>By glyph number. One that isn't <see cref="Glyph.IsKnown"/> needs <see cref="Draw"/> first.</summary>
    public ReadOnlySpan<Glyph> Glyphs => _glyphs;

    public unsafe void Draw(int number)
    {
        if (number >= _glyphs.Length) Array.Resize(ref _glyphs, (int)BitOperations.RoundUpToPowerOf2((uint)number + 1));
        var letter = font.Pictures[number];
        using var pen = letter.Typeface is null ? null : new SKFont(letter.Typeface, pixels)
        {
            Hinting = SKFontHinting.Slight,
            Subpixel = true,
            Embolden = (style & Label.Style.Bold) != 0,
            SkewX = (style & Label.Style.Italic) != 0 ? -Slant : 0,
        };
        var box = pen is null ? Hollow(letter.Width) : BoxOf(letter, pen);
        _glyphs[number] = new(0, 0);
        if (box.Width <= 0 || box.Height <= 0 || !GlyphAtlas.Place(box.Width, box.Height, out var place)) return;
        _glyphs[number] = new(box, place);
        var page = GlyphAtlas.Page(place.Page);
        fixed (byte* corner = &page.Bytes[place.Y * page.Width + place.X])
        {
            using var surface = SKSurface.Create(new SKImageInfo(box.Width, box.Height, SKColorType.Alpha8), (nint)corner, page.Width);
            surface.Canvas.Translate(-box.Left, -box.Top);
            using var paint = new SKPaint { IsAntialias = true, Color = s_ink };
            if (pen is null) DrawHollow(surface.Canvas, box, paint);
            else DrawLetter(surface.Canvas, letter, pen, paint);
        }
        page.Apply(place.X, place.Y, box.Width, box.Height);
    }

    static SKRectI BoxOf(in LetterPicture letter, SKFont pen)
    {
        Span<SKRect> box = [default];
        pen.GetGlyphWidths([letter.Glyph], [0], box);
        box[0].Offset(letter.Shift, 0);
        return SKRectI.Ceiling(box[0], true);
    }

    static void DrawLetter(SKCanvas canvas, in LetterPicture letter, SKFont pen, SKPaint paint)
    {
        using var text = SKTextBlob.Create(MemoryMarshal.AsBytes([letter.Glyph]), SKTextEncoding.GlyphId, pen);
        canvas.DrawText(text, letter.Shift, 0, paint);
    }

    /// <summary>The bounds of the hollow box that stands for a character missing from the fonts.</summary>
    SKRectI Hollow(float width)
    {
        var side = (int)(pixels * 0.1f);
        return new(side, -(int)(pixels * 0.75f), (int)(pixels * width) - side, 0);
    }

    void DrawHollow(SKCanvas canvas, SKRectI box, SKPaint paint)
    {
        var line = MathF.Ceiling(pixels / 20);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = line;
        canvas.DrawRect(SKRect.Inflate(box, -line / 2, -line / 2), paint);
    }
}
