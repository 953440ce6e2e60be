namespace Engine.Pointers;

/// <summary>The pointer has left the object and all below it.</summary>
public interface IPointerExit
{
    void OnPointerExit(PointerData data);
}
