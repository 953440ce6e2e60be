using System;
using System.Globalization;

namespace Engine;

/// <summary>A text with a caret and a selection, which can be copied, cut and pasted over. Places count UTF-16 units from the start.</summary>
public sealed class TextEditor
{
    /// <summary>A filter sees the whole text again for each unit: a book from the clipboard would stop the game for minutes.</summary>
    const int MostFiltered = 10_000;

    public string Text
    {
        get;
        set
        {
            field = value ?? "";
            Select(Anchor, Caret);
        }
    } = "";

    public int Caret { get; private set; }

    /// <summary>The other end of the selection; without one, the caret.</summary>
    public int Anchor { get; private set; }

    public int SelectionStart => Math.Min(Anchor, Caret);
    public int SelectionEnd => Math.Max(Anchor, Caret);
    public bool HasSelection => Anchor != Caret;
    public string Selection => Text[SelectionStart..SelectionEnd];

    /// <summary>Line breaks are entered as spaces.</summary>
    public bool OneLine { get; set; }

    /// <summary>The most units that can be entered; 0 for any number, or with a filter for 10,000.</summary>
    public int Limit { get; set; }

    /// <summary>Asked for each unit that is entered, with the text and its place there: what it answers is entered instead, 0 for nothing.</summary>
    public Func<string, int, char, char>? Filter { get; set; }

    int Room => Math.Max((Limit > 0 ? Limit : Filter is null ? int.MaxValue : MostFiltered) - Text.Length, 0);

    public void Select(int anchor, int caret) => (Anchor, Caret) = (Math.Clamp(anchor, 0, Text.Length), Math.Clamp(caret, 0, Text.Length));

    public void SelectAll() => Select(0, Text.Length);

    /// <summary>Takes the selection along or leaves it.</summary>
    public void MoveTo(int place, bool selects) => Select(selects ? Anchor : place, place);

    /// <summary>Puts a text in the place of the selection, as far as limit and filter let it in.</summary>
    public void Enter(string text)
    {
        Remove(SelectionStart, SelectionEnd);
        var start = Caret;
        text = text.ReplaceLineEndings(OneLine ? " " : "\n");
        if (Filter is null) Put(text[..Math.Min(text.Length, Room)]);
        else
            for (var i = 0; i < text.Length && Room > 0; i++)
                if (Filter(Text, Caret, text[i]) is not '\0' and var accepted) Put(accepted.ToString());
        // Of a character of two units either half may have been cut off or refused.
        for (var i = Caret - 1; i >= start; i--)
            if (IsTorn(i)) Remove(i, i + 1);
    }

    /// <summary>Removes the selection or, without one, all between the caret and a place.</summary>
    public void Delete(int until)
    {
        if (!HasSelection) Select(until, Caret);
        Remove(SelectionStart, SelectionEnd);
    }

    public void Copy()
    {
        if (HasSelection) Application.Clipboard = Selection;
    }

    public void Cut()
    {
        Copy();
        Remove(SelectionStart, SelectionEnd);
    }

    public void Paste() => Enter(Application.Clipboard);

    /// <summary>The end of the character or word that follows a place.</summary>
    public int After(int place, bool word = false)
    {
        if (!word) return place < Text.Length ? place + StringInfo.GetNextTextElementLength(Text, place) : place;
        while (place < Text.Length && !char.IsLetterOrDigit(Text[place])) place++;
        while (place < Text.Length && char.IsLetterOrDigit(Text[place])) place++;
        return place;
    }

    /// <summary>The start of the character or word before a place.</summary>
    public int Before(int place, bool word = false)
    {
        if (!word) return place == 0 ? 0 : StartOfCharacter(place - 1);
        while (place > 0 && !char.IsLetterOrDigit(Text[place - 1])) place--;
        while (place > 0 && char.IsLetterOrDigit(Text[place - 1])) place--;
        return place;
    }

    /// <summary>What a reader takes for one character may be many units; they can be told apart only from the front.</summary>
    public int StartOfCharacter(int place)
    {
        if (place >= Text.Length) return Text.Length;
        var start = StartOfLine(place);
        for (var next = After(start); next <= place; next = After(start)) start = next;
        return start;
    }

    /// <summary>The word, or the row of other characters, around a place.</summary>
    public (int Start, int End) WordAt(int place)
    {
        var (start, end) = (place, place);
        var isWord = place < Text.Length && char.IsLetterOrDigit(Text[place]) || place > 0 && char.IsLetterOrDigit(Text[place - 1]);
        while (start > 0 && char.IsLetterOrDigit(Text[start - 1]) == isWord) start--;
        while (end < Text.Length && char.IsLetterOrDigit(Text[end]) == isWord) end++;
        return (start, end);
    }

    /// <summary>What stands around a place from one line break to the next.</summary>
    public (int Start, int End) LineAt(int place) => (StartOfLine(place), Text.IndexOf('\n', place) is >= 0 and var end ? end : Text.Length);

    int StartOfLine(int place) => place == 0 ? 0 : Text.LastIndexOf('\n', place - 1) + 1;

    void Put(string text)
    {
        var caret = Caret;
        Text = Text.Insert(caret, text);
        Select(caret + text.Length, caret + text.Length);
    }

    void Remove(int start, int end)
    {
        var caret = Caret >= end ? Caret - (end - start) : Math.Min(Caret, start);
        Text = Text.Remove(start, end - start);
        Select(caret, caret);
    }

    bool IsTorn(int place) =>
        char.IsHighSurrogate(Text[place]) ? place + 1 == Text.Length || !char.IsLowSurrogate(Text[place + 1])
        : char.IsLowSurrogate(Text[place]) && (place == 0 || !char.IsHighSurrogate(Text[place - 1]));
}
