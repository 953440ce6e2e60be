namespace Engine.Pointers;

/// <summary>A pressed pointer has moved so far that it drags this object.</summary>
public interface IBeginDrag
{
    void OnBeginDrag(PointerData data);
}
