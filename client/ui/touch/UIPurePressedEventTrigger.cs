using Engine.Pointers;
using Engine.UI;

namespace KZ;

/// <summary>The press trigger for what lies in a list: a drag scrolls the list and doesn't end the press.</summary>
public sealed class UIPurePressedEventTrigger : UIPressedEventTrigger, IBeginDrag, IDrag, IEndDrag
{
    readonly DragForwarder _forwarder = new();
    ScrollView? _parentScrollRect;
    bool _isTryFindParent = true;

    ScrollView? parentScrollRect
    {
        get
        {
            if (_isTryFindParent) _parentScrollRect = EngineUtils.FindInParent<ScrollView>(Object);
            _isTryFindParent = false;
            return _parentScrollRect;
        }
    }

    public void OnBeginDrag(PointerData data) => _forwarder.Begin(parentScrollRect, data);
    public void OnDrag(PointerData data) => _forwarder.Drag(parentScrollRect, data);
    public void OnEndDrag(PointerData data) => _forwarder.End(data);

    protected override void DisableStep()
    {
        base.DisableStep();
        _forwarder.Stop();
    }
}
