namespace Engine;

/// <summary>Called on the components beside a camera when it is about to draw.</summary>
public interface IBeforeRender
{
    void OnBeforeRender();
}
