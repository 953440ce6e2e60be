using SkiaSharp;

namespace Engine;

/// <summary>The picture of one letter.</summary>
readonly struct Glyph
{
    /// <summary>Its box in pixels from the pen, y up.</summary>
    public readonly float Left, Top, Right, Bottom;

    /// <summary>Its upper left and lower right in the atlas. The integer part of x is the index of the page.</summary>
    public readonly Vector2 From, To;

    public readonly bool IsKnown = true;

    public Glyph(SKRectI box, (int Page, int X, int Y) place)
    {
        Left = box.Left;
        Top = -box.Top;
        Right = box.Right;
        Bottom = -box.Bottom;
        From = new(place.Page + (float)place.X / GlyphAtlas.Side, (float)place.Y / GlyphAtlas.Side);
        To = new(place.Page + (float)(place.X + box.Width) / GlyphAtlas.Side, (float)(place.Y + box.Height) / GlyphAtlas.Side);
    }

    /// <summary>A blank glyph: it has a box but no picture.</summary>
    public Glyph(float width, float height) => (Right, Top) = (width, height);
}
