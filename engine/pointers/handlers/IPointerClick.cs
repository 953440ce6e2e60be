namespace Engine.Pointers;

/// <summary>A press has begun and ended here. It comes after the pointer is up.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerData data);
}
