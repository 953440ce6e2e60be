namespace Engine;

/// <summary>
/// Changes the finished picture of the camera beside it. A null destination means the camera's viewport on its target. An effect that
/// draws nothing leaves the picture as it is.
/// </summary>
public interface IImageEffect
{
    /// <summary>False while it has nothing to draw: the camera then doesn't need an intermediate texture for it.</summary>
    bool HasEffect => true;

    void DrawEffect(RenderTexture source, RenderTexture? destination);
}
