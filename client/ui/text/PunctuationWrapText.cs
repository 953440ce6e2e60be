using Engine.UI;

/// <summary>A label whose lines never begin with punctuation: the last character of the line before moves down with it.</summary>
public sealed class PunctuationWrapText : Label
{
    /// <summary>The text with its further line breaks, while it is measured or the mesh is built.</summary>
    string? _wrapped;

    public override float PreferredHeight
    {
        get
        {
            // All lines are measured, also those for which there is no room yet.
            _wrapped = Wrap(Text, SettingsFor(new(RectTransform.Rect.width, 0)) with { Vertical = VerticalWrap.Overflow });
            try { return base.PreferredHeight; }
            finally { _wrapped = null; }
        }
    }

    protected override string ShownText => _wrapped ?? Text;

    protected override void FillMesh(MeshBuilder mesh)
    {
        _wrapped = Wrap(Text, SettingsFor(RectTransform.Rect.Size));
        try { base.FillMesh(mesh); }
        finally { _wrapped = null; }
    }

    string Wrap(string text, in TextSettings settings)
    {
        LayoutGenerator.Generate(text, settings);
        for (var line = 1; line < LayoutGenerator.Lines.Length; line++)
        {
            var place = FindBreak(text, line);
            if (place < 0) continue;
            text = text.Insert(place, "\n");
            LayoutGenerator.Generate(text, settings);
            // This line has changed, and may need a look again.
            line--;
        }
        return text;
    }

    /// <summary>Where a line must break earlier than it does, or -1.</summary>
    int FindBreak(string text, int line)
    {
        var (before, start) = (LayoutGenerator.Lines[line - 1].First, LayoutGenerator.Lines[line].First);
        if (start >= text.Length || !char.IsPunctuation(text[start])) return -1;
        for (var at = start - 1; at > before; at--)
        {
            if (text[at] is '\n' or ' ' || char.IsPunctuation(text[at]) && text[at] != '/') return -1;
            if (LayoutGenerator.Characters[at].Advance > 0) return at;
        }
        return -1;
    }
}
