namespace Engine.Pointers;

/// <summary>A press has begun and ended on this object. Sent after <see cref="IPointerUp"/>.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerData data);
}
