/*
 * Narrows the camera to the grabbed layers before culling, points it at the main screen texture
 * with a full viewport before rendering, then restores layers and viewport and publishes the
 * picture to shaders. The three hooks must run in that order, since the last puts back the
 * viewport that the second saved.
 */
using Engine;

namespace Veltra;

/// <summary>Draws the layers of a <see cref="ScreenGrabPass"/> by themselves, before the camera's others.</summary>
public sealed class ScreenGrabPassRenderer(Camera camera) : ScreenRendererBase(camera)
{
    static readonly PropertyId s_grabTexture = "_GrabTexture";

    /// <summary>The camera's other layers.</summary>
    int _restCullMask;

    public void OnBeforeCull(int cullingMask)
    {
        if (!CanRender() || cullingMask == 0) return;
        _restCullMask = m_OriginCullMask & ~cullingMask;
        m_TargetCamera!.CullingMask = cullingMask;
    }

    public void OnBeforeRender(int cullingMask)
    {
        if (!CanRender() || cullingMask == 0) return;
        m_ScreenRT!.ResetSourceBufferIndex();
        SetMainTargetBuffer(m_TargetCamera!);
        // Saved at each render, so a viewport changed since construction survives, whereas the
        // layers return to their value at construction.
        m_OldRect = m_TargetCamera!.Viewport;
        m_TargetCamera.Viewport = UnitViewport;
    }

    public void OnAfterRender(int cullingMask)
    {
        if (!CanRender() || cullingMask == 0) return;
        m_TargetCamera!.CullingMask = m_OriginCullMask;
        m_TargetCamera.Viewport = m_OldRect;
        SetGrabTexture(m_ScreenRT!.GetMainRenderTexture());
    }

    public void SetGrabTexture(RenderTexture? source)
    {
        var copy = m_ScreenRT?.GetSubRenderTexture();
        if (!copy || !source) return;
        Graphics.Blit(source, copy);
        Shader.Globals.SetTexture(s_grabTexture, copy);
    }
}
