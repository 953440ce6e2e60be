using System;

namespace Engine.UI;

public partial class InputField
{
    const float CaretWidth = 2;

    readonly TextGenerator _layout = new();
    InputCaret? _caret;

    /// <summary>Where the label stands while the start of the text is seen.</summary>
    Vector2 _home, _shift;

    /// <summary>The caret stands where the text wraps, and is seen at the end of the upper line.</summary>
    bool _atEnd;

    /// <summary>How far to the right the moves up and down go on; no number until there is one.</summary>
    float _column = float.NaN;

    float _pixelsPerUnit = 1;

    /// <summary>Its label may be gone, or have nothing around it yet.</summary>
    bool HasLabel => IsCreated && Label && Label.Transform.Parent is RectTransform;

    RectTransform View => (RectTransform)Label!.Transform.Parent!;

    int LineOfCaret => LineOf(Editor.Caret) is > 0 and var line && _atEnd && StartOfLine(line) == Editor.Caret ? line - 1 : LineOf(Editor.Caret);

    int LinesInView => Math.Max(1, (int)(View.Rect.height * _pixelsPerUnit / _layout.Lines[0].Height) - 1);

    /// <summary>In the label's own space.</summary>
    Rect CaretArea => AreaOf(LineOfCaret, PlaceOf(Editor.Caret, LineOfCaret), CaretWidth * _pixelsPerUnit);

    void TakeLabel()
    {
        if (!HasLabel) return;
        _home = Label!.RectTransform.AnchoredPosition;
        PlaceCaret(Label.RectTransform);
        Show();
    }

    /// <summary>Puts the caret behind the label's text. A copy of a living field has one already.</summary>
    void PlaceCaret(RectTransform label)
    {
        _caret = View.GetBelow<InputCaret>(true);
        if (!_caret) _caret = new SceneObject("Caret").Add<InputCaret>();
        var rect = _caret.RectTransform;
        rect.SetParent(View, false);
        rect.SiblingIndex = label.SiblingIndex;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.SizeDelta) = (label.AnchorMin, label.AnchorMax, label.Pivot, label.SizeDelta);
        (_caret.Field, _caret.CatchesPointer) = (this, false);
    }

    /// <summary>To be called whenever the text, the caret or the look has changed.</summary>
    void Show()
    {
        if (!HasLabel) return;
        Label!.Text = ShowsAs == Display.Password ? new string(Dot, Text.Length) : Text;
        (Label.Markup, Label.Vertical) = (false, Label.VerticalWrap.Overflow);
        Label.Horizontal = Lines == LineMode.One ? Label.HorizontalWrap.Overflow : Label.HorizontalWrap.Wrap;
        if (Placeholder) Placeholder.Enabled = Text.Length == 0;
        ShowCaret();
    }

    void ShowCaret()
    {
        (_caretSeen, _editTime) = (true, Time.RealNow);
        Arrange();
        if (_caret) _caret.MarkVertices();
    }

    /// <summary>Finds the places of the text in the present size of the field.</summary>
    void Arrange()
    {
        if (!HasLabel) return;
        LayOut();
        Scroll();
    }

    internal void DrawCaret(MeshBuilder mesh)
    {
        if (!IsEdited) return;
        if (Editor.HasSelection) DrawSelection(mesh);
        else if (_caretSeen) mesh.AddQuad(CaretArea, default, Label!.Color);
    }

    void DrawSelection(MeshBuilder mesh)
    {
        for (var line = LineOf(Editor.SelectionStart); line < _layout.Lines.Length && StartOfLine(line) < Editor.SelectionEnd; line++)
        {
            var start = PlaceOf(Math.Max(Editor.SelectionStart, StartOfLine(line)), line);
            var end = PlaceOf(Math.Min(Editor.SelectionEnd, EndOfLine(line)), line);
            // The break after a line can be selected too.
            mesh.AddQuad(AreaOf(line, start, MathF.Max(end - start, CaretWidth * 2 * _pixelsPerUnit)), default, SelectionColor);
        }
    }

    /// <summary>Lays the text out as the label does.</summary>
    void LayOut()
    {
        var settings = Label!.SettingsFor(Label.RectTransform.Rect.Size);
        _pixelsPerUnit = settings.Scale;
        _layout.Generate(Label.Text, settings);
    }

    /// <summary>Moves the text so that the caret, or else its start, is seen and no room is wasted.</summary>
    void Scroll()
    {
        var (view, caret, text) = (View.Rect, IsEdited ? CaretArea : AreaOf(0, PlaceOf(0, 0), 0), AreaOfText());
        var place = (Vector2)Label!.Transform.LocalPosition - _shift;
        if (Lines == LineMode.One) _shift.x = Fit(view.x - place.x, view.XMax - place.x, text.x, text.XMax, caret.x, caret.XMax, _shift.x);
        else _shift.y = Fit(view.y - place.y, view.YMax - place.y, text.y, text.YMax, caret.y, caret.YMax, _shift.y);
        Label.RectTransform.AnchoredPosition = _home + _shift;
        if (_caret) _caret.RectTransform.AnchoredPosition = _home + _shift;
    }

    static float Fit(float viewStart, float viewEnd, float textStart, float textEnd, float caretStart, float caretEnd, float shift) =>
        textEnd - textStart <= viewEnd - viewStart ? 0
        : Maths.Clamp(Maths.Clamp(shift, viewEnd - textEnd, viewStart - textStart), viewStart - caretStart, viewEnd - caretEnd);

    /// <summary>As wide as the first line: only a text of one line moves sideways.</summary>
    Rect AreaOfText()
    {
        var (start, last) = (PlaceOf(0, 0), _layout.Lines.Length - 1);
        var (top, bottom) = (AreaOf(0, start, PlaceOf(EndOfLine(0), 0) - start), AreaOf(last, 0, 0));
        return Rect.MinMax(top.x, bottom.y, top.XMax + CaretWidth, top.YMax);
    }

    Rect AreaOf(int line, float x, float width)
    {
        var (top, height) = (_layout.Lines[line].Top, _layout.Lines[line].Height);
        return new(x / _pixelsPerUnit, (top - height) / _pixelsPerUnit, width / _pixelsPerUnit, height / _pixelsPerUnit);
    }

    int StartOfLine(int line) => _layout.Lines[line].First;

    /// <summary>Before the break or space at which the line ends.</summary>
    int EndOfLine(int line)
    {
        if (line == _layout.Lines.Length - 1) return Text.Length;
        var next = StartOfLine(line + 1);
        return next > StartOfLine(line) && char.IsWhiteSpace(Text[next - 1]) ? next - 1 : next;
    }

    int LineOf(int place)
    {
        var (first, last) = (0, _layout.Lines.Length - 1);
        while (first < last)
        {
            var middle = (first + last + 1) / 2;
            if (StartOfLine(middle) <= place) first = middle;
            else last = middle - 1;
        }
        return first;
    }

    /// <summary>How far to the right a place lies, in pixels.</summary>
    float PlaceOf(int place, int line)
    {
        if (place <= StartOfLine(line) || place < _layout.Characters.Length && LineOf(place) == line) return _layout.Characters[place].Position.x;
        var before = _layout.Characters[place - 1];
        return before.Position.x + before.Advance;
    }

    /// <summary>The place in a line that is nearest to so many pixels from the left.</summary>
    int Nearest(int line, float x)
    {
        var (place, end) = (StartOfLine(line), EndOfLine(line));
        while (place < end && x > _layout.Characters[place].Position.x + _layout.Characters[place].Advance / 2) place++;
        return place == end ? end : Editor.StartOfCharacter(place);
    }

    /// <summary>A place at which the text wraps lies in two lines: the one that is meant can be given.</summary>
    void MoveTo(int place, bool selects, int line = int.MaxValue)
    {
        Editor.MoveTo(place, selects);
        (_atEnd, _column) = (LineOf(place) > line, float.NaN);
    }

    /// <summary>Up and down, as near as possible to where the first of these moves began.</summary>
    void MoveLines(int count, bool selects)
    {
        var line = LineOfCaret + count;
        var column = float.IsNaN(_column) ? PlaceOf(Editor.Caret, LineOfCaret) : _column;
        if (line < 0) MoveTo(0, selects);
        else if (line >= _layout.Lines.Length) MoveTo(Text.Length, selects);
        else MoveTo(Nearest(line, column), selects, line);
        _column = column;
    }
}
