namespace Engine.Pointers;

/// <summary>Something that was dragged is let go over this object; the data still name it.</summary>
public interface IDrop
{
    void OnDrop(PointerData data);
}
