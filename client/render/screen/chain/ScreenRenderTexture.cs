using Engine;

namespace Veltra;

/// <summary>The textures that a <see cref="ScreenRendererBase"/> draws its camera's picture into. Nothing makes one yet.</summary>
public sealed class ScreenRenderTexture
{
    RenderTexture? _mainTexture, _subTexture, _initCameraTargetTexture;
    bool _isUnitViewport;
    ScreenRenderTexture? _nextScreenRt;

    /// <summary>Which of its textures holds the picture; 0 is the main one.</summary>
    public int SourceBufferIndex { get; private set; }

    /// <summary>The camera's own target is used when it can hold the whole picture.</summary>
    bool _CanUseInitialTargetForCapture => _isUnitViewport && _initCameraTargetTexture && _initCameraTargetTexture.Depth > 0;

    public RenderTexture? GetMainRenderTexture() => _CanUseInitialTargetForCapture ? _initCameraTargetTexture : _mainTexture;

    public RenderTexture? GetSubRenderTexture() => _subTexture;

    public ScreenRenderTexture? GetNextScreenTexture() => _nextScreenRt;

    public void ResetSourceBufferIndex() => SourceBufferIndex = 0;
}
