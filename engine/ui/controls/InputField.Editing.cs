/*
 * Runs an editing session from gaining focus to losing it, and turns presses and drags into
 * selections. OnFocusGained sets IsEdited and starts the Edit routine, which keeps scroll, text
 * area and blinking up to date each frame. OnPointerDown counts clicks and stores the pressed
 * range in _held, from which Drag extends the selection. Sessions end in Finish, which does
 * nothing when none is running.
 */
using System;
using System.Collections;
using Engine.Pointers;

namespace Engine.UI;

public partial class InputField
{
    /// <summary>Presses within this many seconds and pixels of each other make a double or triple click.</summary>
    const float ClickPause = 0.4f, ClickSlack = 6;

    const float BlinkSeconds = 0.5f;

    /// <summary>1, 2 or 3: the press selects nothing, a word or a line. A drag extends the selection by the same unit.</summary>
    int _clicks;

    /// <summary>What the press itself has selected.</summary>
    (int Start, int End) _held;

    /// <summary>
    /// The pointer whose press began the selection, or null; drags and releases of other pointers
    /// leave the selection alone.
    /// </summary>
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
        // Quick presses at one place count 1, 2, 3 and then 1 again, as 3 % 3 + 1 = 1. Finish
        // resets the count to 0, so the first press of a session is a single click.
        var follows = _clicks > 0 && Time.RealNow - _pressTime < ClickPause && Vector2.Distance(data.Position, _pressPlace) < ClickSlack;
        _clicks = follows ? _clicks % 3 + 1 : 1;
        _pointer = data;
        _pressTime = Time.RealNow;
        _pressPlace = data.Position;
        // With shift, the held range is empty and lies at the old anchor, so Drag extends the
        // existing selection. RangeAt depends on _clicks, which must be set by now.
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
        // Don't scroll the text yet: the press must land on what the player saw under the pointer.
        IsEdited = true;
        // Starting as unseen makes the first Blink notice a change and redraw the caret.
        _caretSeen = false;
        _editTime = Time.RealNow;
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
        // Without a caret, the label had no parent rectangle before, so it is tried again. Later
        // calls would take a scrolled position for _home.
        if (!_caret) TakeLabel();
    }

    protected override void DisableStep()
    {
        base.DisableStep();
        // Finish goes first: a loss of focus after it finds IsEdited false, so Ended is raised
        // once.
        Finish();
        if (ReferenceEquals(EventSystem.Focused, Owner)) EventSystem.Focus(null);
    }

    void Finish()
    {
        if (!IsEdited) return;
        // Cleared before Show, which then scrolls back to the start of the text instead of to the
        // caret.
        IsEdited = false;
        _pointer = null;
        _clicks = 0;
        Stop(_editing);
        Input.TextArea = null;
        Show();
        Ended.Invoke(Text);
    }

    /// <summary>Runs every frame while the field is edited: scrolls, and blinks the caret.</summary>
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
        // At 1.7 seconds after the last edit, 1.7 % 1 = 0.7 is not below 0.5, so the caret is
        // hidden.
        var seen = (Time.RealNow - _editTime) % (2 * BlinkSeconds) < BlinkSeconds;
        if (seen == _caretSeen) return;
        _caretSeen = seen;
        if (_caret) _caret.MarkVertices();
    }

    Rect CaretOnScreen()
    {
        var canvas = Canvas.Of(Owner);
        var camera = canvas ? canvas.Root.ShowingCamera : null;
        var area = CaretArea;
        var label = Label!.Transform;
        var min = RectTools.ToScreenPoint(camera, label.ToWorldPoint(area.Min));
        var max = RectTools.ToScreenPoint(camera, label.ToWorldPoint(area.Max));
        return Rect.MinMax(min.x, min.y, max.x, max.y);
    }

    void Drag(PointerData data)
    {
        var place = PlaceAt(data, out var line);
        var (start, end) = RangeAt(place);
        // After a double click on a word at 6 to 11, dragging back to a word at 0 to 5 selects
        // from 11 to 0, and dragging on to one at 12 to 17 selects from 6 to 17. The pressed word
        // stays selected either way.
        if (place < _held.Start) Editor.Select(_held.End, start);
        else Editor.Select(_held.Start, Math.Max(_held.End, end));
        // LineOf counts a place at a wrap to the lower line; if the pointer was on the upper one,
        // the caret is shown at that line's end.
        _atEnd = LineOf(Editor.Caret) > line;
        _column = float.NaN;
        ShowCaret();
    }

    int PlaceAt(PointerData data, out int line)
    {
        line = 0;
        if (!RectTools.ToLocalPoint(Label!.RectTransform, data.Position, data.PressCamera, out var point)) return Editor.Caret;
        while (line < _layout.Lines.Length - 1 && AreaOf(line, 0, 0).y > point.y) line++;
        // The layout measures in pixels, the label's space in units.
        return Nearest(line, point.x * _pixelsPerUnit);
    }

    (int Start, int End) RangeAt(int place) => _clicks switch
    {
        1 => (place, place),
        3 => Editor.LineAt(place),
        _ => Editor.WordAt(place),
    };
}
