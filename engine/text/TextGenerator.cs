using System;
using Engine.Rendering;

namespace Engine.UI;

/// <summary>
/// Lays a text out: breaks it into lines and gives each UTF-16 unit a quad of four vertices, markup included, plus one quad for
/// the end. All is in pixels, y up, the pivot at 0, 0. Corners are upper left, upper right, lower right, lower left.
/// </summary>
public sealed partial class TextGenerator
{
    static LineBreaker s_ruler = new();

    readonly LineBreaker _breaker = new();

    string? _text;
    TextSettings _settings;
    int _version;

    /// <summary>Caches the last preferred width and height.</summary>
    (string? Text, TextSettings Settings, float Size) _width, _height;

    static TextGenerator() => Game.Ended += static () => s_ruler = new();

    /// <summary>The size in use: with best fit the one that was found.</summary>
    public int FontSize { get; private set; }

    public ReadOnlySpan<UIVertex> Vertices => _vertices.AsSpan(0, Characters.Length * 4);

    /// <summary>The position of each unit, and last that of the text's end.</summary>
    public ReadOnlySpan<TextCharacter> Characters => _breaker.Characters;

    public ReadOnlySpan<TextLine> Lines => _breaker.Lines;

    public void Generate(string? text, in TextSettings settings)
    {
        text ??= "";
        if (_version == GlyphAtlas.Version && text == _text && settings == _settings) return;
        _text = text;
        _settings = settings;
        _version = GlyphAtlas.Version;
        _breaker.Read(text, settings);
        FontSize = settings.BestFit ? BestFit(_breaker, settings) : settings.FontSize;
        _breaker.Break(FontSize, settings.Vertical == Label.VerticalWrap.Cut);
        PlaceQuads();
    }

    /// <summary>The width of the longest line when none is wrapped.</summary>
    public float PreferredWidth(string? text, in TextSettings settings)
    {
        var asked = settings with { Horizontal = Label.HorizontalWrap.Overflow, Extents = default, Pivot = default, Color = default };
        if (text != _width.Text || asked != _width.Settings) _width = (text, asked, Measure(text, asked).Width * asked.Scale);
        return _width.Size;
    }

    /// <summary>The height of all lines in the width that the settings give.</summary>
    public float PreferredHeight(string? text, in TextSettings settings)
    {
        var width = settings.Horizontal == Label.HorizontalWrap.Wrap ? settings.Extents.x : 0;
        var asked = settings with { Extents = new(width, 0), Pivot = default, Color = default };
        if (text != _height.Text || asked != _height.Settings) _height = (text, asked, Measure(text, asked).Height * asked.Scale);
        return _height.Size;
    }

    static LineBreaker Measure(string? text, in TextSettings settings)
    {
        s_ruler.Read(text ?? "", settings);
        s_ruler.Break(settings.BestFit ? settings.LargestSize : settings.FontSize, false);
        return s_ruler;
    }

    static int BestFit(LineBreaker breaker, in TextSettings settings)
    {
        var (fits, tooLarge) = (settings.SmallestSize, settings.LargestSize + 1);
        while (tooLarge - fits > 1)
        {
            var size = (fits + tooLarge) / 2;
            breaker.Break(size, true);
            if (breaker.IsWhole && breaker.Width <= settings.Extents.x + LineBreaker.Tolerance) fits = size;
            else tooLarge = size;
        }
        return fits;
    }
}
