namespace Engine;

/// <summary>Shows on the renderer beside it what a camera sees.</summary>
public sealed class CameraPicture : ScriptComponent
{
    public Camera? camera;
    public int width = 512, height = 512;

    protected override void EnableStep() =>
        Object.Get<Renderer>()!.Material!.MainTexture = camera!.TargetTexture = new(width, height, 24);
}
