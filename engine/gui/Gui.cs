using System;

namespace Engine;

/// <summary>
/// A small GUI for tools and tests, to be called from <see cref="IGui.OnGui"/>. There are no objects: what is called is
/// there in this frame. Places are pixels from the screen's upper left; things without a place follow one another.
/// </summary>
public static partial class Gui
{
    static int s_owner, s_buttons;

    /// <summary>Tints all that is drawn after it; white again for each component.</summary>
    public static Color Color { get; set; } = Color.White;

    public static void Label(Rect place, string text, GuiStyle? style = null)
    {
        style ??= GuiSkin.Label;
        DrawText(Absolute(place), GuiText.Of(text, style.FontSize), style);
    }

    /// <summary>A side that is left at 0 is as long as the text.</summary>
    public static void Label(string text, GuiStyle? style = null, float width = 0, float height = 0)
    {
        style ??= GuiSkin.Label;
        var letters = GuiText.Of(text, style.FontSize);
        DrawText(Next(letters.Size, width, height), letters, style);
    }

    /// <summary>How many characters of a line fit into a width. Labels neither wrap nor cut their text.</summary>
    public static int Fit(ReadOnlySpan<char> line, float width, GuiStyle? style = null) =>
        GuiText.Fit(line, width, (style ?? GuiSkin.Label).FontSize);

    /// <summary>True in the frame in which it is released after it was pressed.</summary>
    public static bool Button(Rect place, string text) => DrawButton(Absolute(place), GuiText.Of(text, GuiSkin.Button.FontSize));

    public static bool Button(string text, float width = 0, float height = 0)
    {
        var letters = GuiText.Of(text, GuiSkin.Button.FontSize);
        return DrawButton(Next(letters.Size + 2 * GuiSkin.ButtonPadding, width, height), letters);
    }

    /// <summary>Fills a rectangle with a colour or a tinted texture.</summary>
    public static void Draw(Rect place, Color color, Texture? texture = null) =>
        DrawQuad(Absolute(place), s_whole, texture ? texture : Texture2D.White, color);

    /// <summary>
    /// A window that can be dragged. It stays where it is only if the caller keeps the returned place for the next frame.
    /// </summary>
    /// <param name="id">Distinguishes it from the component's other windows.</param>
    /// <param name="content">Places named in it are counted from the window's corner.</param>
    public static Rect Window(int id, Rect place, Action content)
    {
        var part = new Part(s_owner, true, id);
        if (part == s_pressed) place.Position = s_dragged - s_flow.Corner;
        var whole = Absolute(place);
        s_parts.Add((part, whole));
        DrawPanel(whole, GuiSkin.Panel);
        using (Area(whole, GuiSkin.WindowPadding)) content();
        return place;
    }

    static bool DrawButton(Rect place, GuiText text)
    {
        var part = new Part(s_owner, false, s_buttons++);
        s_parts.Add((part, place));
        var isPressed = part == s_pressed && s_held;
        DrawPanel(place, part != s_hovered ? GuiSkin.Resting : isPressed ? GuiSkin.Pressed : GuiSkin.Hovered);
        DrawText(place, text, GuiSkin.Button);
        return part == s_clicked;
    }
}
