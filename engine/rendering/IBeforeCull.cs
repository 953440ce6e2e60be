namespace Engine;

/// <summary>Called on the components beside a camera before it looks for what it sees.</summary>
public interface IBeforeCull
{
    void OnBeforeCull();
}
