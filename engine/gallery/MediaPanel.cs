using System;

namespace Engine;

/// <summary>Shows the <see cref="MediaRow"/>s on its object, one below the other, to be tried out by hand.</summary>
public sealed class MediaPanel : ScriptComponent, IGui
{
    const float Edge = 20, Titles = 120;

    static readonly GuiStyle s_title = GuiSkin.Label with { FontSize = 18, Color = new(0.98f, 0.76f, 0.42f) };
    static readonly Color s_line = new(1, 1, 1, 0.12f);

    /// <summary>In pixels from the screen's upper left.</summary>
    public Rect place;

    MediaRow[] _rows = [];

    protected override void CreateStep() => _rows = Object.GetAll<MediaRow>();

    public void OnGui() => place = Gui.Window(1, place, ShowRows);

    void ShowRows()
    {
        var top = 8f;
        foreach (var row in _rows)
        {
            if (row != _rows[0]) Gui.Draw(new(Edge, top, place.width - 2 * Edge, 1), s_line);
            Gui.Label(new(Edge, top + 16, Titles, 24), row.title, s_title);
            using (Gui.Area(new(Edge + Titles, top + 12, place.width - 2 * Edge - Titles, row.height))) row.Draw();
            top += row.height;
        }
    }
}
