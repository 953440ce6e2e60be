using Engine;
using Veltra.Framework;

namespace Veltra;

/// <summary>What draws the picture of one camera by other means than the camera itself.</summary>
public abstract class ScreenRendererBase
{
    protected static readonly Rect UnitViewport = new(0, 0, 1, 1);

    protected readonly Camera? m_TargetCamera;

    /// <summary>Nothing makes one yet.</summary>
    protected ScreenRenderTexture? m_ScreenRT;

    /// <summary>Whether the camera filled its whole target when this was made, and what it saw and drew into then.</summary>
    protected readonly bool m_IsUnitViewport;
    protected readonly int m_OriginCullMask;
    protected readonly RenderTexture? m_OriginCameraRT;

    bool _isRendererInitialized;

    protected ScreenRendererBase(Camera? camera)
    {
        m_TargetCamera = camera;
        if (!Log.Assert(camera, "Main camera is invalid!!")) return;
        m_OriginCameraRT = camera!.TargetTexture;
        m_OriginCullMask = camera.CullingMask;
        m_IsUnitViewport = MathUtil.RectEqual(camera.Viewport, UnitViewport);
        _isRendererInitialized = true;
    }

    public virtual void CleanUp()
    {
        if (!_isRendererInitialized) return;
        _isRendererInitialized = false;
        if (!m_TargetCamera) return;
        if (IsNeedRestoreCullMask()) m_TargetCamera.CullingMask = m_OriginCullMask;
        m_TargetCamera.SetBuffers(null, null);
    }

    public virtual bool IsNeedRestoreCullMask() => true;

    public virtual bool CanRender() => _isRendererInitialized && m_ScreenRT is not null;

    /// <summary>Makes a camera draw into the main screen texture.</summary>
    public void SetMainTargetBuffer(Camera camera)
    {
        var main = m_ScreenRT?.GetMainRenderTexture();
        camera.SetBuffers(main, main);
    }

    /// <summary>Where the last screen texture of the list is copied to; null for the others.</summary>
    public void DetermineFinalBlitRenderTarget(out RenderTexture? target) =>
        target = m_ScreenRT?.GetNextScreenTexture() is null ? m_OriginCameraRT : null;

    /// <summary>Whether the camera draws over what is behind its viewport.</summary>
    public bool IsNeedToPrepareBackgoundImage() =>
        m_TargetCamera && m_TargetCamera.ClearFlags is ClearFlags.Depth or ClearFlags.Nothing && !m_IsUnitViewport;
}
