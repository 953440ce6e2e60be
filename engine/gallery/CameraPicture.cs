using Engine.UI;

namespace Engine;

/// <summary>Shows on the renderer or raw image beside it what a camera sees.</summary>
public sealed class CameraPicture : ScriptComponent
{
    public Camera? camera;
    public int width = 512, height = 512;

    protected override void EnableStep()
    {
        camera!.TargetTexture = new(width, height, 24);
        var image = Get<RawImage>();
        if (image) image.Texture = camera.TargetTexture;
        else Get<Renderer>()!.Material!.MainTexture = camera.TargetTexture;
    }
}
