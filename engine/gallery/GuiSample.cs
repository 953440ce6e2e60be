using System;

namespace Engine;

/// <summary>Shows what the GUI can do: texts of several sizes, at each anchor, a button that counts and a window to be dragged.</summary>
public sealed class GuiSample : ScriptComponent, IGui
{
    static readonly Color s_field = new(0.12f, 0.15f, 0.21f, 0.9f);

    public string text = "";

    /// <summary>The font size of the texts in the fields.</summary>
    public int size = 16;

    /// <summary>In pixels from the screen's upper left.</summary>
    public Rect window;

    int _clicks;

    public void OnGui()
    {
        foreach (var anchor in Enum.GetValues<TextAnchor>())
        {
            var field = new Rect(60 + (int)anchor % 3 * 230, 130 + (int)anchor / 3 * 170, 220, 160);
            Gui.Draw(field, s_field);
            Gui.Label(field, text, GuiSkin.Label with { FontSize = size, Anchor = anchor });
        }
        window = Gui.Window(1, window, ShowWindow);
    }

    void ShowWindow()
    {
        Gui.Label("Drag me", GuiSkin.Label with { FontSize = 24 });
        using (Gui.Row())
        {
            if (Gui.Button("Count")) _clicks++;
            Gui.Label(_clicks.ToString());
        }
    }
}
