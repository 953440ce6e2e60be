namespace Engine.Pointers;

/// <summary>The wheel was turned over this object.</summary>
public interface IWheel
{
    void OnWheel(PointerData data);
}
