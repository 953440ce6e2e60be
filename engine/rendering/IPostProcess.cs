namespace Engine;

/// <summary>Works on a camera's whole picture before the <see cref="IImageEffect"/>s do; on a component beside the camera.</summary>
interface IPostProcess
{
    /// <summary>Called before each picture. False when it would change nothing: the camera then spares itself the detour.</summary>
    bool Prepare(Camera camera);

    /// <summary>Whether it reads <see cref="Device.OpaqueDepth"/>, which then is there while it draws.</summary>
    bool ReadsDepth { get; }

    /// <summary>No destination means the camera's place on its target, as for <see cref="Graphics.Blit"/>.</summary>
    void Draw(Camera camera, RenderTexture source, RenderTexture? destination);

    /// <summary>Draws with every shader that it may need, somewhere unseen.</summary>
    void Warm();
}
