using System;
using Engine;
using Veltra.Framework;

namespace Veltra;

/// <summary>
/// Runs the effects of one camera one after another, and draws layers that a later effect claims only after the earlier ones. All cameras
/// of the screen draw into one shared texture meanwhile, so that an effect sees what the cameras before its own have drawn.
/// </summary>
public sealed partial class ScreenRenderer : ScreenRendererBase
{
    struct EffectNode
    {
        public ScreenEffect Effect;

        /// <summary>The layers that are drawn just before this effect.</summary>
        public int CullingMask;
    }

    /// <summary>The effects from the last component to the first; they run from the highest index down to 0.</summary>
    EffectNode[] _activeEffects = [];
    int _activeEffectCount;

    /// <summary>The camera's layers when the effects were collected.</summary>
    int _cameraCullingMask;

    /// <summary>The effect that turns colours brighter than white into ordinary ones; -1 for none.</summary>
    int _hdrToLdrIndex = -1;

    /// <summary>Whether any of the effects was awake when the frame began.</summary>
    bool _isAwaken;

    /// <summary>Whether the effects run on the picture that the camera is drawing.</summary>
    bool _isPrepared;

    /// <summary>What the camera had before the effects changed it for their layers.</summary>
    int _originalCullingMask;
    float _originalFov;
    bool _isOriginalProjectionDirty;

    /// <summary>A grab pass that this renderer draws too, and whether that reads depths. Nothing sets them yet.</summary>
    IScreenGrabPass? m_GrabPassComponent;
    bool _useGrabPassDepthTexture;

    public ScreenRenderer(Camera? camera) : base(camera) { }

    public ScreenEffect? LastEffect => _activeEffectCount > 0 ? _activeEffects[0].Effect : null;
    public Camera? SourceCamera => m_TargetCamera;
    public bool HasGrabPass => m_GrabPassComponent is not null;

    public override void CleanUp()
    {
        _activeEffectCount = 0;
        _activeEffects = [];
        _isAwaken = false;
        _RemoveFromDefault();
    }

    /// <summary>Collects the effects that take part, and who draws which layers.</summary>
    public void UpdateActiveComponents()
    {
        _activeEffectCount = 0;
        _hdrToLdrIndex = -1;
        if (!m_TargetCamera)
        {
            CleanUp();
            return;
        }
        var effects = m_TargetCamera.Object.GetAll<ScreenEffect>();
        if (_activeEffects.Length < effects.Length) _activeEffects = new EffectNode[effects.Length];
        _cameraCullingMask = m_TargetCamera.CullingMask;
        var claimed = 0;
        for (var i = effects.Length - 1; i >= 0; i--)
        {
            var effect = effects[i];
            if (effect.EffectRenderer != this) continue;
            var mask = effect.OverwriteCullingMask & _cameraCullingMask;
            if (_hdrToLdrIndex < 0 && effect.IsHDRtoLDR()) _hdrToLdrIndex = _activeEffectCount;
            _activeEffects[_activeEffectCount++] = new() { Effect = effect, CullingMask = mask & ~claimed };
            claimed |= mask;
        }
        if (_activeEffectCount > 0) _activeEffects[_activeEffectCount - 1].CullingMask |= _cameraCullingMask & ~claimed;
        else CleanUp();
    }

    public void OnFrame()
    {
        if (!m_TargetCamera) return;
        if (m_TargetCamera.CullingMask != _cameraCullingMask) UpdateActiveComponents();
        _isAwaken = false;
        for (var i = 0; i < _activeEffectCount; i++) _isAwaken |= _activeEffects[i].Effect.IsEffectAwaken();
        if (_isAwaken && !m_TargetCamera.TargetTexture) _AddToDefault(m_TargetCamera);
        else _RemoveFromDefault();
    }

    /// <summary>Prepares the camera for the first effect's layers.</summary>
    public void OnBeforeCull()
    {
        if (_isProcessing || !m_TargetCamera) return;
        _FinishPending();
        _isPrepared = _isAwaken && (m_TargetCamera.TargetTexture || (_isDefaultRenderer && !s_shared._defaultIsFinished));
        if (!_isPrepared) return;
        _originalCullingMask = m_TargetCamera.CullingMask;
        _originalFov = m_TargetCamera.FieldOfView;
        _ApplyNode(m_TargetCamera, _activeEffects[_activeEffectCount - 1]);
        for (var i = _activeEffectCount - 1; i >= 0; i--) _activeEffects[i].Effect.ApplyCamera(m_TargetCamera);
        ApplyGrabPassState(m_TargetCamera);
    }

    void ApplyGrabPassState(Camera camera)
    {
        if (m_GrabPassComponent is null) return;
        camera.CullingMask = m_GrabPassComponent.CullingMask;
        camera.DepthTexture |= _useGrabPassDepthTexture;
    }

    void _ApplyNode(Camera camera, in EffectNode node)
    {
        camera.CullingMask = node.CullingMask;
        _ApplyCameraProjection(camera, node.Effect);
    }

    void _ApplyCameraProjection(Camera camera, ScreenEffect effect)
    {
        var offset = effect.m_FOVOffset;
        camera.FieldOfView = MathUtil.IsZero(offset) ? _originalFov : Math.Clamp(camera.FieldOfView + offset, 1, 179);
        _ResetProjection(camera);
        var (least, most) = (effect.m_DepthMinValue, effect.m_DepthMaxValue);
        if (MathUtil.IsZero(least) && MathUtil.IsZero(most)) return;
        if (MathUtil.FloatEqual(least, -1) && MathUtil.FloatEqual(most, 1)) return;
        // Depths from -1 to 1 are moved to the effect's range. They are z / w, hence the part of w.
        var (scale, shift) = ((most - least) / 2, (most + least) / 2);
        var projection = camera.Projection;
        projection.m22 = projection.m22 * scale + projection.m32 * shift;
        projection.m23 = projection.m23 * scale + projection.m33 * shift;
        camera.Projection = projection;
        _isOriginalProjectionDirty = true;
    }

    void _RestoreCamera(Camera camera)
    {
        camera.CullingMask = _originalCullingMask;
        camera.FieldOfView = _originalFov;
        _ResetProjection(camera);
        camera.SetBuffers(null, null);
    }

    void _ResetProjection(Camera camera)
    {
        if (_isOriginalProjectionDirty) camera.ResetProjection();
        _isOriginalProjectionDirty = false;
    }
}
