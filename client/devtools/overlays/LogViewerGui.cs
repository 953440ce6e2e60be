/*
 * Draws the open log window from rows made out of a copy of the LogViewer's entries. In each GUI
 * pass, Draw first lets the toolbar and the wheel change the filters or the scroll position, then
 * remakes the rows if the log's version, the width or a filter has changed, and last draws the
 * rows in view. Entries are compared by reference, so the selection and the scroll position
 * survive a remake as long as their entry is kept.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>The open log viewer: a window with a row for each line of the log, the newest last.</summary>
public sealed class LogViewerGui : ScriptComponent, IGui
{
    const float Top = 46, RowHeight = 21, Padding = 10;
    const int RowsPerNotch = 3;

    /// <summary>A row of the window: the head of an entry or, with a text, a line of the selected entry's details.</summary>
    readonly record struct Row(LogEntry Entry, string? Detail);

    static readonly GuiStyle s_line = GuiSkin.Label with { Color = Color.White };
    static readonly GuiStyle s_detail = GuiSkin.Label with { Color = new(0.72f, 0.76f, 0.82f) };
    static readonly GuiStyle s_warning = GuiSkin.Label with { Color = new Color32(0xff, 0xcf, 0x7a) };
    static readonly GuiStyle s_error = GuiSkin.Label with { Color = new Color32(0xff, 0x7a, 0x6b) };

    readonly List<LogEntry> _entries = [];
    readonly List<Row> _rows = [];
    readonly Action _content;
    readonly ReporterExtension _extension = new();

    LogViewer _viewer = null!;
    LogEntry? _selected;
    bool _showsLines = true, _showsWarnings = true, _showsErrors = true;

    /// <summary>What the rows were made for.</summary>
    (int Version, float Width)? _made;

    /// <summary>The first row in view. While <see cref="_follows"/> is on, the newest rows stay in view.</summary>
    int _first;
    bool _follows = true;

    public LogViewerGui() => _content = Draw;

    static float Width => Screen.Width - 2 * Padding;
    static float Height => Screen.Height * 2 / 3;
    /// <summary>
    /// Rounded down, so that only whole rows count: a height of 480 gives (480 - 46 - 10) / 21, so
    /// 20 rows. Never below 1, however small the screen.
    /// </summary>
    static int VisibleRows => Math.Max((int)((Height - Top - Padding) / RowHeight), 1);

    void IGui.OnGui()
    {
        Gui.Window(0, new(0, 0, Screen.Width, Height), _content);
        _extension.OnGUIDraw();
    }

    protected override void CreateStep()
    {
        // LogViewer adds this component to its own object, which is why the lookup finds it.
        _viewer = Get<LogViewer>()!;
        _extension.agent = _viewer;
    }

    void Draw()
    {
        using (Gui.Row())
        {
            if (Gui.Button("Close")) _viewer.OnHideReporter();
            if (Gui.Button("Clear")) _viewer.Clear();
            Gui.Space(20);
            Switch("Lines", ref _showsLines);
            Switch("Warnings", ref _showsWarnings);
            Switch("Errors", ref _showsErrors);
            Gui.Space(20);
            if (Gui.Button("Up")) Scroll(-VisibleRows);
            if (Gui.Button("Down")) Scroll(VisibleRows);
        }
        bool isPointedAt = Input.Position.y >= Screen.Height - Height;
        if (Input.Wheel.y != 0 && isPointedAt) Scroll((int)MathF.Round(-Input.Wheel.y * RowsPerNotch));
        if (_made != (_viewer.Version, Width)) MakeRows();
        DrawRows();
    }

    void Switch(string text, ref bool isOn)
    {
        Gui.Color = Color.White with { a = isOn ? 1 : 0.45f };
        if (Gui.Button(text))
        {
            isOn = !isOn;
            // Draw checks this after the toolbar, so the rows are remade in the same pass.
            _made = null;
        }
        Gui.Color = Color.White;
    }

    void DrawRows()
    {
        // While following, int.MaxValue is clamped to the last page: 100 rows with 20 in view
        // start at 80.
        _first = Math.Clamp(_follows ? int.MaxValue : _first, 0, Math.Max(_rows.Count - VisibleRows, 0));
        int end = Math.Min(_first + VisibleRows, _rows.Count);
        // Select remakes the rows, so it has to wait until the loop over them is done.
        LogEntry? pressed = null;
        for (int i = _first; i < end; i++)
        {
            var (entry, detail) = _rows[i];
            var place = new Rect(Padding, Top + (i - _first) * RowHeight, Width, RowHeight);
            // The button is invisible and only takes the press; the label drawn after it is what
            // shows.
            Gui.Color = Color.Clear;
            if (Gui.Button(place, "")) pressed = entry;
            Gui.Color = Color.White;
            if (detail is null) Gui.Label(place, entry.Head(Width), StyleOf(entry));
            else Gui.Label(place, detail, s_detail);
        }
        if (pressed is not null) Select(pressed);
    }

    static GuiStyle StyleOf(LogEntry entry) =>
        entry.IsError ? s_error : entry.Kind == LogKind.Warning ? s_warning : s_line;

    /// <summary>Shows the details of an entry below its row, or hides them again.</summary>
    void Select(LogEntry entry)
    {
        _selected = _selected == entry ? null : entry;
        _follows = false;
        MakeRows();
        int row = _rows.FindIndex(row => row.Entry == entry);
        // Scrolls down only if the row is below the middle, to leave room for its details: row 50
        // with 20 in view gives at least 40.
        _first = Math.Max(_first, row - VisibleRows / 2);
    }

    void Scroll(int rows)
    {
        _first = Math.Max(_first + rows, 0);
        // Reaching the end turns following on again. DrawRows clamps a position beyond it.
        _follows = _first + VisibleRows >= _rows.Count;
    }

    void MakeRows()
    {
        // The oldest entries may have been dropped: the rows in view stay where they are.
        var seen = _first < _rows.Count ? _rows[_first].Entry : null;
        // How far the top row is below its entry's head: with the head at 12 and the top at 15 it
        // is 3. If the head moves to 7, the top becomes 10.
        int offset = _first - _rows.FindIndex(row => row.Entry == seen);
        // Read before the copy, so that a line logged in between leads to another remake instead
        // of being missed.
        _made = (_viewer.Version, Width);
        _viewer.CopyTo(_entries);
        _rows.Clear();
        foreach (var entry in _entries)
        {
            if (!IsShown(entry)) continue;
            _rows.Add(new(entry, null));
            if (entry != _selected) continue;
            foreach (string line in entry.Details(Width)) _rows.Add(new(entry, line));
        }
        int now = _rows.FindIndex(row => row.Entry == seen);
        if (now >= 0) _first = now + offset;
    }

    bool IsShown(LogEntry entry) => entry.IsError ? _showsErrors : entry.Kind == LogKind.Warning ? _showsWarnings : _showsLines;
}
