using Engine.Pointers;

namespace Engine.UI;

public partial class ScrollView : IDragPress, IBeginDrag, IDrag, IEndDrag, IWheel
{
    /// <summary>The pointer that holds the content. When a second finger takes it over, the first one waits.</summary>
    int? _holder;

    /// <summary>The pointer's position in the view and the content's position when the drag began.</summary>
    Vector2 _grip, _start;

    public virtual void OnDragPress(PointerData data)
    {
        if (Answers(data)) StopMovement();
    }

    public virtual void OnBeginDrag(PointerData data)
    {
        if (!Answers(data)) return;
        RectTools.ToLocalPoint(View, data.Position, data.PressCamera, out _grip);
        _holder = data.Id;
        _start = Content!.AnchoredPosition;
    }

    public virtual void OnDrag(PointerData data)
    {
        if (!Answers(data)) return;
        // The drag may not have begun here: another view can hand it over halfway, or this one was disabled meanwhile.
        if (_holder is null) OnBeginDrag(data);
        if (_holder != data.Id || !RectTools.ToLocalPoint(View, data.Position, data.PressCamera, out var point)) return;
        Measure();
        SetContentAnchoredPosition(Motion.Drag(_now.View, _now.Content, _now.Position, _start + point - _grip));
    }

    public virtual void OnEndDrag(PointerData data)
    {
        if (_holder == data.Id) _holder = null;
    }

    public virtual void OnWheel(PointerData data)
    {
        if (!IsOn || !Content) return;
        RequireLayout();
        Measure();
        SetContentAnchoredPosition(Motion.Turn(_now.View, _now.Content, _now.Position, data.Wheel));
    }

    bool Answers(PointerData data) => IsOn && Content && data.Button == KeyCode.MouseLeft;
}
