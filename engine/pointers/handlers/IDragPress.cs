namespace Engine.Pointers;

/// <summary>A press that may start a drag of this object.</summary>
public interface IDragPress
{
    void OnDragPress(PointerData data);
}
