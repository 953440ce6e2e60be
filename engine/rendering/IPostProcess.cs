namespace Engine;

/// <summary>Works on a camera's whole picture before the <see cref="IImageEffect"/>s do; on a component beside the camera.</summary>
interface IPostProcess
{
    /// <summary>Called before each render. False when it would change nothing, which spares the camera an intermediate texture.</summary>
    bool Prepare(Camera camera);

    /// <summary>Whether it needs <see cref="Device.OpaqueDepth"/> while it draws.</summary>
    bool ReadsDepth { get; }

    /// <summary>A null destination means the camera's viewport on its target, as for <see cref="Graphics.Blit"/>.</summary>
    void Draw(Camera camera, RenderTexture source, RenderTexture? destination);

    /// <summary>Draws off screen with every shader variant that it may need; see <see cref="Warming"/>.</summary>
    void Warm();
}
