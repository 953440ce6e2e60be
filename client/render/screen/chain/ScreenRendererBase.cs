using Engine;
using Veltra.Framework;

namespace Veltra;

/// <summary>What draws the picture of one camera by other means than the camera itself.</summary>
public abstract class ScreenRendererBase
{
    protected const float ViewportEpsilon = 0.004f;
    protected static readonly Rect UnitViewport = new(0, 0, 1, 1);

    protected readonly Camera? m_TargetCamera;

    /// <summary>Nothing makes one yet.</summary>
    protected ScreenRenderTexture? m_ScreenRT;

    /// <summary>How the camera was when this was made: its layers, its viewport, and whether that was its whole target.</summary>
    protected readonly int m_OriginCullMask;
    protected readonly Rect m_InitViewport;
    protected readonly bool m_IsUnitViewport;

    /// <summary>The camera's target and the current one when this was made; null for the screen.</summary>
    protected readonly RenderTexture? m_OriginCameraRT, m_OriginActiveRT;

    /// <summary>The size of the screen when this was made, in pixels.</summary>
    protected readonly int m_ScreenWidth, m_ScreenHeight;

    /// <summary>The viewport that the camera gets back after it has drawn its whole target.</summary>
    protected Rect m_OldRect;

    /// <summary>For other renderers: nothing reads them yet.</summary>
    protected bool m_InitialTimeHardwareTexture, m_ResetMainCameraApsectRatio, m_IsEnabled;

    bool _isRendererInitialized;

    protected ScreenRendererBase(Camera? camera)
    {
        m_TargetCamera = camera;
        if (!Log.Assert(camera, "Main camera is invalid!!")) return;
        m_OriginActiveRT = RenderTexture.Active;
        m_OriginCameraRT = camera!.TargetTexture;
        m_OriginCullMask = camera.CullingMask;
        m_ScreenWidth = Screen.Width;
        m_ScreenHeight = Screen.Height;
        m_InitViewport = m_OldRect = camera.Viewport;
        m_IsUnitViewport = MathUtil.RectEqual(m_InitViewport, UnitViewport);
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
