using System;
using System.Collections;
using Engine.Pointers;

namespace Engine.UI;

public partial class InputField
{
    /// <summary>Presses that follow each other so quickly, in seconds, and so closely, in pixels, belong together.</summary>
    const float ClickPause = 0.4f, ClickSlack = 6;

    const float BlinkSeconds = 0.5f;

    /// <summary>What a press selects: nothing, a word or a line. Dragging on goes by the same measure.</summary>
    int _clicks;

    /// <summary>What the press itself has selected.</summary>
    (int Start, int End) _held;

    PointerData? _pointer;
    Routine? _editing;
    Vector2 _pressPlace;
    float _pressTime, _editTime;
    bool _caretSeen;

    public void OnDragPress(PointerData data) => data.DragsAtOnce = true;

    public override void OnPointerDown(PointerData data)
    {
        base.OnPointerDown(data);
        if (!IsEdited || !Accepts(data)) return;
        var follows = _clicks > 0 && Time.RealNow - _pressTime < ClickPause && Vector2.Distance(data.Position, _pressPlace) < ClickSlack;
        _clicks = follows ? _clicks % 3 + 1 : 1;
        (_pointer, _pressTime, _pressPlace) = (data, Time.RealNow, data.Position);
        _held = Input.HoldsShift ? (Editor.Anchor, Editor.Anchor) : RangeAt(PlaceAt(data, out _));
        Drag(data);
    }

    public void OnDrag(PointerData data)
    {
        if (ReferenceEquals(data, _pointer)) Drag(data);
    }

    public override void OnPointerUp(PointerData data)
    {
        base.OnPointerUp(data);
        if (ReferenceEquals(data, _pointer)) _pointer = null;
    }

    void IKeyTarget.OnFocusGained()
    {
        if (!HasLabel || !CanBeUsed)
        {
            EventSystem.Focus(null);
            return;
        }
        // The text stays where it is for now: a press means what the player has seen under the pointer.
        (IsEdited, _caretSeen, _editTime) = (true, false, Time.RealNow);
        Input.Keyboard = Keys;
        LayOut();
        Input.TextArea = CaretOnScreen();
        _editing = Run(Edit());
    }

    void IKeyTarget.OnFocusLost() => Finish();

    protected override void EnableStep()
    {
        base.EnableStep();
        Arrange();
    }

    protected override void ResizedStep() => Arrange();

    protected override void ParentChangedStep()
    {
        if (!_caret) TakeLabel();
    }

    protected override void DisableStep()
    {
        base.DisableStep();
        Finish();
        if (ReferenceEquals(EventSystem.Focused, Owner)) EventSystem.Focus(null);
    }

    void Finish()
    {
        if (!IsEdited) return;
        (IsEdited, _pointer, _clicks) = (false, null, 0);
        Stop(_editing);
        Input.TextArea = null;
        Show();
        Ended.Invoke(Text);
    }

    /// <summary>What goes on while nothing is pressed.</summary>
    IEnumerator Edit()
    {
        yield return null;
        while (HasLabel && CanBeUsed)
        {
            // A pointer that is held outside goes on scrolling.
            if (_pointer is { Dragging: true }) Drag(_pointer);
            Arrange();
            Input.TextArea = CaretOnScreen();
            Blink();
            yield return null;
        }
        EventSystem.Focus(null);
    }

    void Blink()
    {
        var seen = (Time.RealNow - _editTime) % (2 * BlinkSeconds) < BlinkSeconds;
        if (seen == _caretSeen) return;
        _caretSeen = seen;
        if (_caret) _caret.MarkVertices();
    }

    Rect CaretOnScreen()
    {
        var (camera, area, label) = (Canvas.Of(Owner) is var canvas && canvas ? canvas.Root.ShowingCamera : null, CaretArea, Label!.Transform);
        var (min, max) = (RectTools.ToScreenPoint(camera, label.ToWorldPoint(area.Min)), RectTools.ToScreenPoint(camera, label.ToWorldPoint(area.Max)));
        return Rect.MinMax(min.x, min.y, max.x, max.y);
    }

    void Drag(PointerData data)
    {
        var place = PlaceAt(data, out var line);
        var (start, end) = RangeAt(place);
        if (place < _held.Start) Editor.Select(_held.End, start);
        else Editor.Select(_held.Start, Math.Max(_held.End, end));
        (_atEnd, _column) = (LineOf(Editor.Caret) > line, float.NaN);
        ShowCaret();
    }

    int PlaceAt(PointerData data, out int line)
    {
        line = 0;
        if (!RectTools.ToLocalPoint(Label!.RectTransform, data.Position, data.PressCamera, out var point)) return Editor.Caret;
        while (line < _layout.Lines.Length - 1 && AreaOf(line, 0, 0).y > point.y) line++;
        return Nearest(line, point.x * _pixelsPerUnit);
    }

    (int Start, int End) RangeAt(int place) => _clicks switch
    {
        1 => (place, place),
        3 => Editor.LineAt(place),
        _ => Editor.WordAt(place),
    };
}
