namespace Engine;

/// <summary>
/// Changes the finished picture of the camera beside it. A null destination means the camera's viewport on its target. An effect that
/// draws nothing leaves the picture as it is.
/// </summary>
public interface IImageEffect
{
    void DrawEffect(RenderTexture source, RenderTexture? destination);
}
