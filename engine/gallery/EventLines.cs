using System.Collections.Generic;
using System.Linq;
using Engine.Pointers;
using Engine.UI;

namespace Engine;

/// <summary>Lists the latest events of some triggers in the label beside it. A repeated event takes one line with a count.</summary>
public sealed class EventLines : UIComponent
{
    const int Most = 10;

    public EventTrigger[] triggers = [];

    readonly List<(string Text, int Times)> _lines = [];

    protected override void CreateStep()
    {
        foreach (var trigger in triggers)
            foreach (var entry in trigger.Entries) entry.Event.Add(data => Note($"{trigger.Name} {data.Kind}"));
    }

    void Note(string text)
    {
        if (_lines.Count > 0 && _lines[^1].Text == text) _lines[^1] = (text, _lines[^1].Times + 1);
        else _lines.Add((text, 1));
        if (_lines.Count > Most) _lines.RemoveAt(0);
        Get<Label>()!.Text = string.Join("\n", _lines.Select(line => line.Times > 1 ? $"{line.Text} × {line.Times}" : line.Text));
    }
}
