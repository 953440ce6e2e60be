namespace Engine;

/// <summary>Draws the finished picture of the camera beside it with a material, or leaves it unchanged.</summary>
public sealed class PictureEffect : ScriptComponent, IImageEffect
{
    public Material? material;
    public bool writes = true;

    public void DrawEffect(RenderTexture source, RenderTexture? destination)
    {
        if (writes) Graphics.Blit(source, destination, material, 0);
    }
}
