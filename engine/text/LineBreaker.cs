using System;
using System.Runtime.CompilerServices;

namespace Engine.UI;

/// <summary>Breaks a text into lines, in the units of its label, y down from its upper edge.</summary>
sealed class LineBreaker
{
    /// <summary>Keeps the rounding errors in a rectangle's size from breaking a line.</summary>
    public const float Tolerance = 0.01f;

    /// <summary>The line that is being filled.</summary>
    struct Line
    {
        public int First;
        public float Pen;

        /// <summary>The kind of the last character and, if it was a space, the pen position at which the trailing spaces begin.</summary>
        public LetterKind Last;
        public float Spaces;

        /// <summary>
        /// The last character before which the line may be broken, the pen position there, and the line's width up to it.
        /// </summary>
        public int Break;
        public float BreakPen, BreakWidth;

        /// <summary>Without the spaces at its end.</summary>
        public readonly float Width => (Last & LetterKind.Space) != 0 ? Spaces : Pen;

        /// <summary>False when there is no room. A line holds at least one character, however narrow it is.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public bool Add(int character, float advance, LetterKind kind, float widest)
        {
            if ((kind & LetterKind.Space) != 0) Spaces = Width;
            else
            {
                if (((kind | Last) & (LetterKind.Space | LetterKind.Wide)) != 0)
                {
                    Break = character;
                    BreakPen = Pen;
                    BreakWidth = Width;
                }
                if (Pen + advance > widest && Pen > 0) return false;
            }
            Pen += advance;
            Last = kind;
            return true;
        }
    }

    readonly Markup _markup = new();

    string _text = "";
    float _size, _spacing, _highest;
    float _widest;
    bool _cuts;
    Line _line;

    /// <summary>The run at which the search for the current line's height starts.</summary>
    int _run;

    TextCharacter[] _characters = new TextCharacter[1];
    TextLine[] _lines = [];

    public Font Font { get; private set; } = null!;
    public ReadOnlySpan<TextRun> Runs => _markup.Runs;

    /// <summary>The characters that are shown, and one more for the end of the text.</summary>
    public Span<TextCharacter> Characters => _characters.AsSpan(0, End + 1);

    public Span<TextLine> Lines => _lines.AsSpan(0, LineCount);
    public int LineCount { get; private set; }

    /// <summary>The first character that is not shown.</summary>
    public int End { get; private set; }

    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>Whether no line is cut off and no word is split.</summary>
    public bool IsWhole { get; private set; }

    public void Read(string text, in TextSettings settings)
    {
        _text = text;
        Font = settings.Font ? settings.Font : Font.Default;
        _markup.Split(text, settings);
        _widest = settings.Horizontal == Label.HorizontalWrap.Wrap ? settings.Extents.x + Tolerance : float.PositiveInfinity;
        _spacing = settings.LineSpacing;
        _highest = settings.Extents.y + Tolerance;
        if (_characters.Length <= text.Length) _characters = new TextCharacter[Math.Max(text.Length + 1, _characters.Length * 2)];
    }

    /// <param name="cuts">Leaves out the lines that reach below the lower edge, but never the first.</param>
    public void Break(float size, bool cuts)
    {
        _size = size;
        _cuts = cuts;
        _line = default;
        _run = 0;
        LineCount = 0;
        End = _text.Length;
        Width = 0;
        Height = 0;
        IsWhole = true;
        foreach (ref readonly var run in Runs)
        {
            if (run.Kind == RunKind.Text) AddText(run);
            else AddTag(run);
            if (End < run.End) break;
        }
        if (End == _text.Length) EndParagraph(End);
        _characters[End] = new() { Glyph = -1 };
    }

    public float SizeOf(in TextRun run) => run.Size < 0 ? _size : run.Size;

    void AddText(in TextRun run)
    {
        var size = SizeOf(run);
        for (var i = AddLetters(run.First, run.End, size); i < run.End && i < End; i = AddLetters(i + 1, run.End, size))
        {
            var isPair = i + 1 < run.End && char.IsSurrogatePair(_text[i], _text[i + 1]);
            ref readonly var letter = ref Font.Find(isPair ? char.ConvertToUtf32(_text[i], _text[i + 1]) : _text[i]);
            var advance = letter.Advance * size;
            _characters[i] = new(letter, advance);
            if ((letter.Kind & LetterKind.LineBreak) != 0) EndParagraph(i + 1);
            else if (!_line.Add(i, advance, letter.Kind, _widest)) MakeRoom(i, advance, letter.Kind);
            // No line may be broken before the second half of a surrogate pair.
            if (isPair) _characters[++i] = new() { Glyph = -1 };
        }
    }

    /// <summary>The fast path, without calls: fills the line and returns the index of the first character that needs more care.</summary>
    int AddLetters(int first, int end, float size)
    {
        var font = Font;
        var line = _line;
        var widest = _widest;
        var text = _text.AsSpan(0, end);
        var characters = _characters.AsSpan(0, end);
        var i = first;
        for (; i < text.Length; i++)
        {
            ref readonly var letter = ref font.Peek(text[i]);
            var advance = letter.Advance * size;
            if ((letter.Kind & LetterKind.Plain) == 0 || !line.Add(i, advance, letter.Kind, widest)) break;
            characters[i] = new(letter, advance);
        }
        _line = line;
        return i;
    }

    void AddTag(in TextRun run)
    {
        _characters.AsSpan(run.First, run.End - run.First).Fill(new() { Glyph = -1 });
        if (run.Kind != RunKind.Box) return;
        var width = Math.Min(SizeOf(run) * run.Width, Markup.LargestSize);
        _characters[run.First].Advance = width;
        if (!_line.Add(run.First, width, LetterKind.Wide, _widest)) MakeRoom(run.First, width, LetterKind.Wide);
    }

    /// <summary>
    /// Ends the line at its last break opportunity, or else before this character, and adds the character to the next line.
    /// </summary>
    void MakeRoom(int character, float advance, LetterKind kind)
    {
        if (_line.BreakPen > 0)
        {
            if (!EndLine(_line.Break, _line.BreakWidth, _line.Pen - _line.BreakPen)) return;
            if (_line.Add(character, advance, kind, _widest)) return;
        }
        IsWhole = false;
        if (EndLine(character, _line.Pen, 0)) _line.Add(character, advance, kind, _widest);
    }

    /// <summary>Ends a paragraph's last line. Trailing spaces count towards its width as far as there is room.</summary>
    void EndParagraph(int end) => EndLine(end, Math.Max(_line.Width, Math.Min(_line.Pen, _widest)), 0);

    /// <param name="pen">The pen position at which the next line continues.</param>
    /// <returns>False when the line is below the cut, and with it all that follows.</returns>
    bool EndLine(int end, float width, float pen)
    {
        var height = TallestBefore(end) * (Font.Ascent + Font.Descent);
        var top = LineCount == 0 ? 0 : _lines[LineCount - 1].Top + _lines[LineCount - 1].Height * _spacing;
        if (_cuts && LineCount > 0 && top + height > _highest)
        {
            End = _line.First;
            IsWhole = false;
            return false;
        }
        if (LineCount == _lines.Length) Array.Resize(ref _lines, Math.Max(LineCount * 2, 2));
        _lines[LineCount++] = new() { First = _line.First, Top = top, Height = height, Width = width };
        Width = Math.Max(Width, width);
        Height = top + height;
        _line = new() { First = end, Pen = pen };
        return true;
    }

    /// <summary>The largest size in the current line.</summary>
    float TallestBefore(int end)
    {
        var runs = Runs;
        while (_run < runs.Length - 1 && runs[_run].End <= _line.First) _run++;
        var tallest = SizeOf(runs[_run]);
        while (_run < runs.Length - 1 && runs[_run].End < end) tallest = Math.Max(tallest, SizeOf(runs[++_run]));
        return tallest > 0 ? tallest : _size;
    }
}
