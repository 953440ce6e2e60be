namespace Engine;

/// <summary>Called on the components beside a camera before it collects the visible renderers.</summary>
public interface IBeforeCull
{
    void OnBeforeCull();
}
