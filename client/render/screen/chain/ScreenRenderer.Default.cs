using Engine;

namespace Veltra;

/// <summary>The default renderers, which are those of cameras that draw to the screen.</summary>
public sealed partial class ScreenRenderer
{
    /// <summary>What the cameras of a run share.</summary>
    sealed class SharedState
    {
        public int _defaultCount;

        /// <summary>What the screen's cameras draw into until the top renderer has brought it to the screen.</summary>
        public RenderTexture? _defaultTargetTexture;

        /// <summary>Whether that has happened in this frame; later cameras draw to the screen itself.</summary>
        public bool _defaultIsFinished;

        /// <summary>The renderer of the camera that draws last, and of the last one with an effect that ends the HDR colours.</summary>
        public ScreenRenderer? _topDefaultRenderer, _ldrDefaultRenderer;

        /// <summary>The camera that was just given its buffers by its renderer.</summary>
        public Camera? _preRenderingDefaultCamera;

        /// <summary>The renderer whose effects are yet to run. They do before the next camera renders.</summary>
        public ScreenRenderer? _prevRenderer;
    }

    static SharedState s_shared = new();

    bool _isDefaultRenderer;

    static ScreenRenderer() => Game.Ended += static () => s_shared = new();

    void _AddToDefault(Camera camera)
    {
        if (_IsAbove(camera, s_shared._topDefaultRenderer)) s_shared._topDefaultRenderer = this;
        if (_hdrToLdrIndex < 0) _LeaveLdr();
        else if (_IsAbove(camera, s_shared._ldrDefaultRenderer)) s_shared._ldrDefaultRenderer = this;
        if (_isDefaultRenderer) return;
        _isDefaultRenderer = true;
        if (s_shared._defaultCount++ > 0) return;
        Camera.BeforeRender += _DefaultPreRender;
        Camera.AfterRender += _DefaultPostRender;
    }

    void _RemoveFromDefault()
    {
        if (!_isDefaultRenderer) return;
        _isDefaultRenderer = false;
        if (s_shared._topDefaultRenderer == this) s_shared._topDefaultRenderer = null;
        _LeaveLdr();
        if (--s_shared._defaultCount > 0) return;
        Camera.BeforeRender -= _DefaultPreRender;
        Camera.AfterRender -= _DefaultPostRender;
    }

    void _LeaveLdr()
    {
        if (s_shared._ldrDefaultRenderer == this) s_shared._ldrDefaultRenderer = null;
    }

    static bool _IsAbove(Camera camera, ScreenRenderer? other)
    {
        var otherCamera = other?.SourceCamera;
        return !otherCamera || camera.Depth >= otherCamera.Depth;
    }

    static RenderTexture _DefaultTarget()
    {
        if (s_shared._defaultTargetTexture) return s_shared._defaultTargetTexture;
        var (width, height) = Screen.Resolution;
        var format = s_shared._ldrDefaultRenderer is null ? RenderTextureFormat.Default : RenderTextureFormat.DefaultHDR;
        var target = RenderTexture.GetTemporary(width, height, 0, format);
        // The screen is black too before its first camera.
        Graphics.Blit(Texture2D.Black, target);
        return s_shared._defaultTargetTexture = target;
    }

    /// <summary>Makes the screen's cameras without effects draw into the shared target too.</summary>
    static void _DefaultPreRender(Camera camera)
    {
        var hasBuffers = s_shared._preRenderingDefaultCamera == camera;
        s_shared._preRenderingDefaultCamera = null;
        if (hasBuffers) return;
        _FinishPending();
        if (s_shared._topDefaultRenderer is null || s_shared._defaultIsFinished) return;
        if (!camera.TargetTexture && !camera.ColorBuffer) camera.SetBuffers(_DefaultTarget(), null, effectsFollow: true);
    }

    static void _DefaultPostRender(Camera camera)
    {
        if (camera.ColorBuffer && camera.ColorBuffer == s_shared._defaultTargetTexture) camera.SetBuffers(null, null);
    }

    static void _FinishPending()
    {
        var pending = s_shared._prevRenderer;
        s_shared._prevRenderer = null;
        pending?._PostRender();
    }

    /// <summary>Ends the frame's effects after the last camera, and before the canvases that cover the screen.</summary>
    [FramePart(Phase.Cameras, 100)]
    static void FinalRender()
    {
        _FinishPending();
        s_shared._defaultIsFinished = false;
        if (!s_shared._defaultTargetTexture) return;
        Graphics.Blit(s_shared._defaultTargetTexture, null);
        RenderTexture.ReleaseTemporary(s_shared._defaultTargetTexture);
        s_shared._defaultTargetTexture = null;
    }
}
