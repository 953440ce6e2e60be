using Engine;
using Engine.Pointers;
using Engine.UI;

namespace KZ;

/// <summary>
/// What <see cref="UILuaDrag"/> and <see cref="UILuaItemDrag"/> share: the drag data, the press that is timed, and the list that
/// scrolls as long as the drag of the copy hasn't started.
/// </summary>
sealed class ScriptDragPress(UIDragSource source)
{
    readonly DragForwarder _forwarder = new();
    ScrollView? _scrollRect;
    float _pointerDownTime;
    bool _pointerDown;

    /// <summary>True from the start of the copy's drag until the pointer is up.</summary>
    public bool HasStarted { get; private set; }

    public object? Data { get; set; }

    /// <summary>The data that was set, else the item of the script's cell on the object.</summary>
    public object? DataOrItem
    {
        get
        {
            if (Data is not null) return Data;
            var cell = source.Get<UILuaCell>();
            return cell ? cell.data : null;
        }
    }

    public void PointerDown(PointerData data, bool startsAtOnce)
    {
        if (data.Button != KeyCode.MouseLeft || source.Pointer is not null) return;
        source.Pointer = data;
        _pointerDown = true;
        _pointerDownTime = Time.RealNow;
        if (startsAtOnce) Start();
    }

    public void StartAfter(float seconds)
    {
        if (_pointerDown && !HasStarted && Time.RealNow - _pointerDownTime >= seconds) Start();
    }

    public void Start()
    {
        HasStarted = true;
        source.OnBeginDrag();
    }

    /// <summary>A press that moves before the copy is there scrolls the list, and isn't timed any more.</summary>
    public void BeginDrag(PointerData data)
    {
        if (!source.Takes(data)) return;
        _pointerDown = false;
        _scrollRect = EngineUtils.FindInParent<ScrollView>(source.Object);
        if (!HasStarted) _forwarder.Begin(_scrollRect, data);
    }

    /// <summary>True when the list gets the movement.</summary>
    public bool Drag(PointerData data)
    {
        if (HasStarted || !_scrollRect) return false;
        _forwarder.Drag(_scrollRect, data);
        return true;
    }

    public void EndDrag(PointerData data) => _forwarder.End(data);

    public void PointerUp(PointerData data)
    {
        if (!source.Follows(data)) return;
        Reset();
        source.OnEndDrag();
    }

    /// <summary>For the disable step: a disabled source gets neither the pointer-up nor the drag-end event.</summary>
    public void Cancel()
    {
        Reset();
        _forwarder.Stop();
    }

    void Reset()
    {
        _pointerDown = false;
        HasStarted = false;
    }
}
