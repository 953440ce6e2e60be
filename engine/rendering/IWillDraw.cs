namespace Engine;

/// <summary>
/// Called on the components beside a renderer for each camera that is about to draw it; <see cref="Camera.Current"/> tells which.
/// </summary>
public interface IWillDraw
{
    void OnWillDraw();
}
