namespace Engine.Pointers;

/// <summary>A press that began here ends, wherever the pointer is; or it has become a drag of something else.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerData data);
}
