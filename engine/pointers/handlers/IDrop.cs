namespace Engine.Pointers;

/// <summary>A dragged object is released over this one; <see cref="PointerData.Dragged"/> still names it.</summary>
public interface IDrop
{
    void OnDrop(PointerData data);
}
