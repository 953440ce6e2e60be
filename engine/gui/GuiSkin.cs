namespace Engine;

/// <summary>The look of the GUI: quiet and dark, so that the game stays in front.</summary>
public static class GuiSkin
{
    public static GuiStyle Label { get; } = new() { FontSize = 16, Color = new(0.88f, 0.9f, 0.93f) };
    public static GuiStyle Button { get; } = Label with { Anchor = TextAnchor.MiddleCenter };

    /// <summary>Round each letter, so that it can be read on any picture.</summary>
    internal static readonly Color Outline = new(0, 0, 0, 0.4f);

    internal static readonly Color Panel = new(0.09f, 0.1f, 0.12f, 0.88f), Edge = new(1, 1, 1, 0.1f);
    internal static readonly Color Resting = new(0.2f, 0.22f, 0.26f, 0.95f);
    internal static readonly Color Hovered = new(0.26f, 0.3f, 0.37f, 0.95f);
    internal static readonly Color Pressed = new(0.2f, 0.42f, 0.64f, 0.95f);

    /// <summary>The space around each control of the automatic layout, between a button's text and its edge, and inside a window.</summary>
    internal static readonly Vector2 Margin = new(2, 2), ButtonPadding = new(12, 5), WindowPadding = new(8, 8);
}
