using System;
using System.Collections.Generic;
using System.Text;

namespace KZ;

/// <summary>
/// A text with markup that can be shown from its start up to any character. Tags that are open there are closed behind it.
/// </summary>
sealed class TypewriterText
{
    enum Kind { Plain, Opening, Closing }

    /// <param name="Partner">For an opening tag the number of the one that closes it, or -1.</param>
    readonly record struct Piece(Kind Kind, Range Place, int Partner = -1);

    readonly string _text;
    readonly List<Piece> _pieces = [];

    /// <summary>The numbers of the tags that are open.</summary>
    readonly Stack<int> _open = [];

    readonly StringBuilder _builder = new();

    public TypewriterText(string text)
    {
        _text = text;
        var at = 0;
        while (at < text.Length)
        {
            var bracket = text[at] == '<' ? text.IndexOf('>', at) : -1;
            var end = bracket < 0 ? EndOfRun(at) : bracket + 1;
            if (bracket < 0) Add(Kind.Plain, at..end);
            else AddTag(at..end);
            at = end;
        }
        _open.Clear();
    }

    /// <summary>The number of characters without the tags.</summary>
    public int Length { get; private set; }

    /// <summary>The text with its first characters.</summary>
    public string First(int count)
    {
        _builder.Clear();
        _open.Clear();
        foreach (var (kind, place, partner) in _pieces)
        {
            if (count <= 0) break;
            var piece = _text.AsSpan(place);
            if (kind == Kind.Plain)
            {
                if (piece.Length > count) piece = piece[..count];
                count -= piece.Length;
            }
            else if (kind == Kind.Closing) _open.Pop();
            else if (partner >= 0) _open.Push(partner);
            _builder.Append(piece);
        }
        while (_open.TryPop(out var closing)) _builder.Append(_text.AsSpan(_pieces[closing].Place));
        return _builder.ToString();
    }

    /// <summary>A '&lt;' within a run of characters begins a tag only when its '>' comes before the next '&lt;'.</summary>
    int EndOfRun(int from)
    {
        for (var at = _text.IndexOf('<', from); at >= 0; at = _text.IndexOf('<', at + 1))
        {
            var next = _text.AsSpan(at + 1).IndexOfAny('<', '>');
            if (next >= 0 && _text[at + 1 + next] == '>') return at;
        }
        return _text.Length;
    }

    void AddTag(Range place)
    {
        if (_text[place.Start.Value + 1] != '/')
        {
            _open.Push(_pieces.Count);
            Add(Kind.Opening, place);
        }
        // A label shows a closing tag that closes nothing as it is written.
        else if (!_open.TryPop(out var opening)) Add(Kind.Plain, place);
        else
        {
            _pieces[opening] = _pieces[opening] with { Partner = _pieces.Count };
            Add(Kind.Closing, place);
        }
    }

    void Add(Kind kind, Range place)
    {
        _pieces.Add(new(kind, place));
        if (kind == Kind.Plain) Length += place.End.Value - place.Start.Value;
    }
}
