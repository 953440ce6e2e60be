using System;

namespace Engine.UI;

public partial class InputField
{
    const float CaretWidth = 2;

    readonly TextGenerator _layout = new();
    InputCaret? _caret;

    /// <summary>The label's position when the text isn't scrolled, and how far it is scrolled from there.</summary>
    Vector2 _home, _shift;

    /// <summary>True when the caret stands at a wrap and is shown at the end of the upper line.</summary>
    bool _atEnd;

    /// <summary>The x in pixels that moves up and down keep to; NaN before the first such move.</summary>
    float _column = float.NaN;

    float _pixelsPerUnit = 1;

    /// <summary>False when the label is missing or has no parent rectangle yet.</summary>
    bool HasLabel => IsCreated && Label && Label.Transform.Parent is RectTransform;

    RectTransform View => (RectTransform)Label!.Transform.Parent!;

    int LineOfCaret
    {
        get
        {
            var line = LineOf(Editor.Caret);
            return line > 0 && _atEnd && StartOfLine(line) == Editor.Caret ? line - 1 : line;
        }
    }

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

    /// <summary>Puts the caret's graphic behind the label, creating it unless this field was copied from a live one.</summary>
    void PlaceCaret(RectTransform label)
    {
        _caret = View.GetBelow<InputCaret>(true);
        if (!_caret) _caret = new SceneObject("Caret").Add<InputCaret>();
        var rect = _caret.RectTransform;
        rect.SetParent(View, false);
        rect.SiblingIndex = label.SiblingIndex;
        rect.AnchorMin = label.AnchorMin;
        rect.AnchorMax = label.AnchorMax;
        rect.Pivot = label.Pivot;
        rect.SizeDelta = label.SizeDelta;
        _caret.Field = this;
        _caret.CatchesPointer = false;
    }

    /// <summary>To be called whenever the text, the caret or the look has changed.</summary>
    void Show()
    {
        if (!HasLabel) return;
        Label!.Text = ShowsAs == Display.Password ? new string(Dot, Text.Length) : Text;
        Label.Markup = false;
        Label.Vertical = Label.VerticalWrap.Overflow;
        Label.Horizontal = Lines == LineMode.One ? Label.HorizontalWrap.Overflow : Label.HorizontalWrap.Wrap;
        if (Placeholder) Placeholder.Enabled = Text.Length == 0;
        ShowCaret();
    }

    void ShowCaret()
    {
        _caretSeen = true;
        _editTime = Time.RealNow;
        Arrange();
        if (_caret) _caret.MarkVertices();
    }

    /// <summary>Lays the text out and scrolls it for the field's current size.</summary>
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
            // The minimum width keeps a selected line break visible.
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
        var view = View.Rect;
        var caret = IsEdited ? CaretArea : AreaOf(0, PlaceOf(0, 0), 0);
        var text = AreaOfText();
        var place = (Vector2)Label!.Transform.LocalPosition - _shift;
        if (Lines == LineMode.One) _shift.x = Fit(view.x - place.x, view.XMax - place.x, text.x, text.XMax, caret.x, caret.XMax, _shift.x);
        else _shift.y = Fit(view.y - place.y, view.YMax - place.y, text.y, text.YMax, caret.y, caret.YMax, _shift.y);
        Label.RectTransform.AnchoredPosition = _home + _shift;
        if (_caret) _caret.RectTransform.AnchoredPosition = _home + _shift;
    }

    static float Fit(float viewStart, float viewEnd, float textStart, float textEnd, float caretStart, float caretEnd, float shift) =>
        textEnd - textStart <= viewEnd - viewStart ? 0
        : Maths.Clamp(Maths.Clamp(shift, viewEnd - textEnd, viewStart - textStart), viewStart - caretStart, viewEnd - caretEnd);

    /// <summary>The text's area, with the width of the first line: only single-line text scrolls sideways.</summary>
    Rect AreaOfText()
    {
        var start = PlaceOf(0, 0);
        var last = _layout.Lines.Length - 1;
        var top = AreaOf(0, start, PlaceOf(EndOfLine(0), 0) - start);
        var bottom = AreaOf(last, 0, 0);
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

    /// <summary>The x in pixels of a position in the text.</summary>
    float PlaceOf(int place, int line)
    {
        if (place <= StartOfLine(line) || place < _layout.Characters.Length && LineOf(place) == line)
            return _layout.Characters[place].Position.x;
        var before = _layout.Characters[place - 1];
        return before.Position.x + before.Advance;
    }

    /// <summary>The text position in a line that is nearest to an x in pixels.</summary>
    int Nearest(int line, float x)
    {
        var (place, end) = (StartOfLine(line), EndOfLine(line));
        while (place < end && x > _layout.Characters[place].Position.x + _layout.Characters[place].Advance / 2) place++;
        return place == end ? end : Editor.StartOfCharacter(place);
    }

    /// <summary>Moves the caret. A position at a wrap lies in two lines; <paramref name="line"/> says which one is meant.</summary>
    void MoveTo(int place, bool selects, int line = int.MaxValue)
    {
        Editor.MoveTo(place, selects);
        _atEnd = LineOf(place) > line;
        _column = float.NaN;
    }

    /// <summary>Moves the caret up or down, keeping as near as possible to the x at which the first such move began.</summary>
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
