namespace Engine;

/// <summary>Called on the components beside a camera after its objects have been drawn.</summary>
public interface IAfterRender
{
    void OnAfterRender();
}
