/*
 * While enabled, redirects the camera into two screen-sized temporary textures, and DrawEffect
 * copies the colour one to the destination without using the source.
 */
using Engine;

namespace KZ;

/// <summary>Makes the camera beside it draw into a colour and a depth texture, and shows the colours.</summary>
public sealed class DepthTextureGenerator : ScriptComponent, IImageEffect
{
    const int DepthBits = 24;

    Camera? cam;
    RenderTexture? target, targetDepth;

    public void DrawEffect(RenderTexture source, RenderTexture? destination) => Graphics.Blit(target, destination);

    protected override void EnableStep()
    {
        // The size is read only here, so a changed resolution counts from the next enabling.
        target = RenderTexture.GetTemporary(Screen.Width, Screen.Height);
        targetDepth = RenderTexture.GetTemporary(Screen.Width, Screen.Height, DepthBits, RenderTextureFormat.Depth);
        cam = Get<Camera>();
        if (cam) cam.SetBuffers(target, targetDepth);
    }

    protected override void DisableStep()
    {
        // Detached before the release, because the pool may hand these textures to another user.
        if (cam) cam.SetBuffers(null, null);
        RenderTexture.ReleaseTemporary(target);
        RenderTexture.ReleaseTemporary(targetDepth);
    }
}
