namespace Engine.Pointers;

/// <summary>The pointer that drags this object has moved.</summary>
public interface IDrag
{
    void OnDrag(PointerData data);
}
