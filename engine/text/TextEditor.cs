using System;
using System.Globalization;

namespace Engine;

/// <summary>A text with a caret and a selection, which can be copied, cut and pasted over. Places are indices of UTF-16 units.</summary>
public sealed class TextEditor
{
    /// <summary>The filter gets a new copy of the whole text for each unit, so pasting a book would stall the game for minutes.</summary>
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

    /// <summary>The most units that can be entered. 0 is no limit, or 10,000 when there is a <see cref="Filter"/>.</summary>
    public int Limit { get; set; }

    /// <summary>Called with the text, the place and each entered unit. Returns the unit to enter instead, or '\0' to refuse it.</summary>
    public Func<string, int, char, char>? Filter { get; set; }

    int Room => Math.Max((Limit > 0 ? Limit : Filter is null ? int.MaxValue : MostFiltered) - Text.Length, 0);

    /// <summary>A place inside a surrogate pair becomes the one before it.</summary>
    public void Select(int anchor, int caret)
    {
        Anchor = Valid(anchor);
        Caret = Valid(caret);
    }

    public void SelectAll() => Select(0, Text.Length);

    /// <summary>Moves the caret, and either extends the selection or clears it.</summary>
    public void MoveTo(int place, bool selects) => Select(selects ? Anchor : place, place);

    /// <summary>Replaces the selection with a text, as far as limit and filter let it in. If nothing gets in, the selection stays.</summary>
    public void Enter(string text)
    {
        var (oldText, oldAnchor, oldCaret) = (Text, Anchor, Caret);
        Remove(SelectionStart, SelectionEnd);
        var start = Caret;
        text = text.ReplaceLineEndings(OneLine ? " " : "\n");
        if (Filter is null) Put(text[..Math.Min(text.Length, Room)]);
        else PutFiltered(text);
        // Either half of a surrogate pair may have been cut off or refused; remove the other half too.
        for (var i = Caret - 1; i >= start; i--)
            if (IsTorn(i)) Remove(i, i + 1);
        if (Caret > start) return;
        Text = oldText;
        Select(oldAnchor, oldCaret);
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

    /// <summary>
    /// The start of the grapheme at a place. Graphemes can only be parsed forwards, so it starts at the line's beginning.
    /// </summary>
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

    /// <summary>The line around a place, without its line breaks.</summary>
    public (int Start, int End) LineAt(int place)
    {
        var end = Text.IndexOf('\n', place);
        return (StartOfLine(place), end >= 0 ? end : Text.Length);
    }

    int Valid(int place)
    {
        place = Math.Clamp(place, 0, Text.Length);
        var isInside = place > 0 && place < Text.Length && char.IsSurrogatePair(Text[place - 1], Text[place]);
        return isInside ? place - 1 : place;
    }

    int StartOfLine(int place) => place == 0 ? 0 : Text.LastIndexOf('\n', place - 1) + 1;

    void PutFiltered(string text)
    {
        for (var i = 0; i < text.Length && Room > 0; i++)
        {
            var accepted = Filter!(Text, Caret, text[i]);
            if (accepted != '\0') Put(accepted.ToString());
        }
    }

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
