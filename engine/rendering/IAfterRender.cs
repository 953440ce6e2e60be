namespace Engine;

/// <summary>Called on the components beside a camera when its objects are drawn.</summary>
public interface IAfterRender
{
    void OnAfterRender();
}
