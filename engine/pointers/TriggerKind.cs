namespace Engine.Pointers;

/// <summary>What can happen between a pointer and an object.</summary>
public enum TriggerKind
{
    PointerEnter, PointerExit, PointerDown, PointerUp, PointerClick,
    DragPress, BeginDrag, Drag, EndDrag, Drop,
    Wheel,
}
