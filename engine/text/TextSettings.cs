namespace Engine.UI;

/// <summary>How a text is to be set. Sizes are in the units of its label, <see cref="Scale"/> tells how many pixels one is.</summary>
public record struct TextSettings()
{
    /// <summary>None is the default font.</summary>
    public Font? Font;

    public int FontSize = Label.DefaultFontSize;
    public Label.Style Style;
    public Color32 Color = new(255, 255, 255);

    /// <summary>From line to line, in line heights.</summary>
    public float LineSpacing = 1;

    public TextAnchor Alignment;

    /// <summary>Places what is seen, not the room that the font gives it.</summary>
    public bool AlignsGlyphs;

    public Vector2 Extents, Pivot;
    public Label.HorizontalWrap Horizontal;
    public Label.VerticalWrap Vertical;

    /// <summary>Whether tags are followed; else they are text.</summary>
    public bool Markup;

    /// <summary>Takes the largest size between the limits at which all of the text fits.</summary>
    public bool BestFit;
    public int SmallestSize, LargestSize;

    public float Scale = 1;
}
