namespace Engine.Pointers;

/// <summary>A drag of this object is over, after the drop if there was one.</summary>
public interface IEndDrag
{
    void OnEndDrag(PointerData data);
}
