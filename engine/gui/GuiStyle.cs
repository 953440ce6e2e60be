namespace Engine;

/// <summary>
/// How a text looks. Take one of the <see cref="GuiSkin"/> and change what you need: <c>GuiSkin.Label with { FontSize = 20 }</c>.
/// </summary>
public sealed record GuiStyle
{
    /// <summary>In pixels.</summary>
    public int FontSize { get; init; }

    public Color Color { get; init; }
    public TextAnchor Anchor { get; init; }
}
