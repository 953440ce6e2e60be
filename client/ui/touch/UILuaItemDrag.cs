using System;
using Engine.Pointers;

namespace KZ;

/// <summary>
/// Drags a copy of a whole object once it has been held for a while, or pulled up. Moved otherwise, it scrolls the list in which it lies.
/// </summary>
public sealed class UILuaItemDrag : UIItemDrag, IPointerDown, IPointerUp
{
    /// <summary>In seconds of real time. With 0 the drag starts at the press.</summary>
    public float dragDelayTime;

    /// <summary>Starts the drag by a vertical pull instead of by holding. For the items of a horizontal list.</summary>
    public bool complexDrag;

    /// <summary>How many pixels up or down the pointer must move within one frame to pull the copy out.</summary>
    public float dragUpDistance = 20;

    readonly ScriptDragPress _press;

    /// <summary>The vertical part of the pointer's last movement. Null while it doesn't drag.</summary>
    float? curDragUpDis;

    public UILuaItemDrag() => _press = new(this);

    /// <summary>Set when a drag scrolls the list. Only scripts reset it.</summary>
    public bool isScrollDrag { get; set; }

    public override void SetDragData(object? data) => _press.Data = data;
    public override object? GetDragData() => _press.DataOrItem;

    public void OnPointerDown(PointerData data) => _press.PointerDown(data, startsAtOnce: dragDelayTime == 0 && !complexDrag);
    public void OnPointerUp(PointerData data) => _press.PointerUp(data);
    public override void OnBeginDrag(PointerData data) => _press.BeginDrag(data);

    public override void OnDrag(PointerData data)
    {
        if (Follows(data)) curDragUpDis = MathF.Abs(data.Delta.y);
        base.OnDrag(data);
        if (_press.Drag(data)) isScrollDrag = true;
    }

    public override void OnEndDrag(PointerData data)
    {
        curDragUpDis = null;
        _press.EndDrag(data);
    }

    protected override void FrameStep()
    {
        if (!complexDrag) _press.StartAfter(dragDelayTime);
        else if (curDragUpDis >= dragUpDistance && !_press.HasStarted) _press.Start();
    }

    protected override void DisableStep()
    {
        curDragUpDis = null;
        _press.Cancel();
        base.DisableStep();
    }
}
