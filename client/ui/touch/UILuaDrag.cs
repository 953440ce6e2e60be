using Engine.Pointers;

namespace KZ;

/// <summary>
/// Drags a copy of an image once the object has been held for a while. Moved earlier, it scrolls the list in which it lies.
/// </summary>
public sealed class UILuaDrag : UIImageDrag, IPointerDown, IPointerUp
{
    /// <summary>In seconds of real time. With 0 the drag starts at the press.</summary>
    public float dragDelayTime;

    readonly ScriptDragPress _press;

    public UILuaDrag() => _press = new(this);

    public override void SetDragData(object? data) => _press.Data = data;
    public override object? GetDragData() => _press.DataOrItem;

    public void OnPointerDown(PointerData data) => _press.PointerDown(data, startsAtOnce: dragDelayTime == 0);
    public void OnPointerUp(PointerData data) => _press.PointerUp(data);
    public override void OnBeginDrag(PointerData data) => _press.BeginDrag(data);

    public override void OnDrag(PointerData data)
    {
        base.OnDrag(data);
        _press.Drag(data);
    }

    public override void OnEndDrag(PointerData data) => _press.EndDrag(data);

    protected override void FrameStep() => _press.StartAfter(dragDelayTime);

    protected override void DisableStep()
    {
        _press.Cancel();
        base.DisableStep();
    }
}
