namespace Engine;

/// <summary>A row of a <see cref="MediaPanel"/>.</summary>
public abstract class MediaRow : ScriptComponent
{
    static readonly GuiStyle s_report = GuiSkin.Label with { Color = new(0.62f, 0.72f, 0.78f), Anchor = TextAnchor.MiddleLeft };

    public string title = "";

    /// <summary>In pixels.</summary>
    public int height;

    /// <summary>Draws the row. Coordinates count from the upper left of the row's own area.</summary>
    public abstract void Draw();

    /// <summary>Draws a label that is as high as a button.</summary>
    protected static void Say(string text, float width = 0) => Gui.Label(text, s_report, width, 29);

    /// <summary>Draws a progress bar that is filled to a fraction from 0 to 1.</summary>
    protected static void DrawBar(Rect place, float part, Color color)
    {
        Gui.Draw(place, new(0, 0, 0, 0.45f));
        Gui.Draw(new(place.Position, new(place.width * Maths.Clamp01(part), place.height)), color);
    }
}
