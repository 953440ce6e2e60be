namespace Engine;

/// <summary>
/// Changes the finished picture of the camera beside it. No destination means the camera's place on its target. Whoever draws
/// nothing there leaves the picture as it is.
/// </summary>
public interface IImageEffect
{
    void DrawEffect(RenderTexture source, RenderTexture? destination);
}
