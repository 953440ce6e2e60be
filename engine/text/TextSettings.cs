namespace Engine.UI;

/// <summary>How a text is laid out. Sizes are in the units of its label; <see cref="Scale"/> is the pixels per unit.</summary>
public record struct TextSettings()
{
    /// <summary>Null means the default font.</summary>
    public Font? Font;

    public int FontSize = Label.DefaultFontSize;
    public Label.Style Style;
    public Color32 Color = new(255, 255, 255);

    /// <summary>From line to line, in line heights.</summary>
    public float LineSpacing = 1;

    public TextAnchor Alignment;

    /// <summary>Aligns by the glyphs' visible bounds, not by the font's metrics.</summary>
    public bool AlignsGlyphs;

    public Vector2 Extents, Pivot;
    public Label.HorizontalWrap Horizontal;
    public Label.VerticalWrap Vertical;

    /// <summary>Whether markup tags are interpreted; otherwise they are shown as text.</summary>
    public bool Markup;

    /// <summary>Takes the largest size between the limits at which all of the text fits.</summary>
    public bool BestFit;
    public int SmallestSize, LargestSize;

    public float Scale = 1;
}
