using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>A line of the log as the viewer keeps it: without markup, and cut to a length that can be shown.</summary>
sealed class LogEntry(string text, string stack, LogKind kind)
{
    const int MostCharacters = 5000;

    readonly string _text = Log.WithoutMarkup(Shorten(text));
    readonly string _stack = Shorten(stack);
    string? _head;
    float _headWidth;

    public LogKind Kind { get; } = kind;

    public bool IsError => Kind is LogKind.Error or LogKind.Exception or LogKind.Assert;

    /// <summary>As much of its first line as fits into the width.</summary>
    public string Head(float width)
    {
        if (_head is not null && _headWidth == width) return _head;
        int end = _text.IndexOfAny(['\r', '\n']);
        string line = end < 0 ? _text : _text[..end];
        _headWidth = width;
        return _head = line[..Gui.Fit(line, width)];
    }

    /// <summary>The whole text and the stack, wrapped to the width.</summary>
    public IEnumerable<string> Details(float width)
    {
        foreach (string line in $"{_text}\n{_stack}".ReplaceLineEndings("\n").Split('\n'))
        {
            for (int start = 0; start < line.Length;)
            {
                // At least one character, so that a narrow window doesn't wrap forever.
                int length = Math.Max(Gui.Fit(line.AsSpan(start), width), 1);
                yield return line.Substring(start, length);
                start += length;
            }
        }
    }

    /// <summary>The GUI's font has no tabs.</summary>
    static string Shorten(string text)
    {
        if (text.Length > MostCharacters) text = text[..MostCharacters] + " …";
        return text.Replace('\t', ' ');
    }
}
