namespace Engine.Pointers;

/// <summary>The pointer has come onto the object or something below it.</summary>
public interface IPointerEnter
{
    void OnPointerEnter(PointerData data);
}
