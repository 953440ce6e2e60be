namespace Engine.Pointers;

/// <summary>A press begins here.</summary>
public interface IPointerDown
{
    void OnPointerDown(PointerData data);
}
