using System;
using Engine;
using Veltra.Framework;

namespace Veltra;

public sealed partial class ScreenRenderer
{
    /// <summary>The camera's own target; null for the screen.</summary>
    RenderTexture? _cameraTargetTexture;

    /// <summary>The picture that the camera draws into, and that the effects then work on.</summary>
    RenderTexture? _currentTargetTexture;

    /// <summary>What the next effect draws into. After it the two change places.</summary>
    RenderTexture? _spareTexture;

    /// <summary>The depth buffer for a target that has none.</summary>
    RenderTexture? _temporaryTargetTexture;

    /// <summary>True while the effects run, which may render the camera again.</summary>
    bool _isProcessing;

    public void OnBeforeRender()
    {
        if (!_isPrepared || !m_TargetCamera) return;
        if (!_isProcessing)
        {
            s_shared._prevRenderer = this;
            _ChooseTarget(m_TargetCamera.TargetTexture);
        }
        s_shared._preRenderingDefaultCamera = m_TargetCamera;
        // Post-processing has been done already when the camera is rendered again.
        m_TargetCamera.SetBuffers(_currentTargetTexture, _temporaryTargetTexture, effectsFollow: !_isProcessing);
    }

    void _ChooseTarget(RenderTexture? own)
    {
        _cameraTargetTexture = own;
        _currentTargetTexture = own ? own : _DefaultTarget();
        if (own && own.Depth == 0)
            _temporaryTargetTexture = RenderTexture.GetTemporary(own.Width, own.Height, 24, RenderTextureFormat.Depth);
    }

    /// <summary>Runs the effects on what the camera has drawn, and gives the camera back as it was.</summary>
    void _PostRender()
    {
        var isShown = false;
        try
        {
            if (m_TargetCamera) isShown = _RunEffects(m_TargetCamera);
        }
        finally
        {
            _isPrepared = false;
            if (m_TargetCamera) _RestoreCamera(m_TargetCamera);
            _DeliverPicture(isShown);
        }
    }

    /// <summary>Returns whether the last effect has drawn to the screen.</summary>
    bool _RunEffects(Camera camera)
    {
        var isTop = s_shared._topDefaultRenderer == this;
        var isShown = false;
        var clearFlags = camera.ClearFlags;
        camera.ClearFlags = ClearFlags.Nothing;
        _isProcessing = true;
        try
        {
            for (var i = _activeEffectCount - 1; i >= 0; i--)
            {
                var effect = _activeEffects[i].Effect;
                if (effect.IsEffectAwaken())
                {
                    if (i == 0 && isTop) isShown = _Draw(effect, null, camera);
                    else if (effect.IsSelfDestination()) _Draw(effect, _currentTargetTexture, camera);
                    else _DrawIntoSpare(effect, camera, i == _hdrToLdrIndex);
                }
                effect.RestoreCamera(camera);
                if (i == 0 || _activeEffects[i - 1].CullingMask == 0) continue;
                _ApplyNode(camera, _activeEffects[i - 1]);
                camera.Render();
                camera.SetBuffers(null, null);
            }
        }
        finally
        {
            _isProcessing = false;
            camera.ClearFlags = clearFlags;
        }
        return isShown;
    }

    void _DrawIntoSpare(ScreenEffect effect, Camera camera, bool toLdr)
    {
        var picture = _currentTargetTexture!;
        if (toLdr) _Release(ref _spareTexture);
        if (!_spareTexture)
        {
            var format = toLdr ? RenderTextureFormat.Default : picture.Format;
            _spareTexture = RenderTexture.GetTemporary(picture.Width, picture.Height, 0, format);
        }
        if (_Draw(effect, _spareTexture, camera)) (_currentTargetTexture, _spareTexture) = (_spareTexture, picture);
        // The following effects draw into the new format.
        if (toLdr) _Release(ref _spareTexture);
    }

    /// <summary>Returns false when the effect has raised an exception, which is logged.</summary>
    bool _Draw(ScreenEffect effect, RenderTexture? destination, Camera camera)
    {
        try
        {
            effect.DoScreenEffect(_currentTargetTexture!, destination, camera);
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e, GOUtil.GetAllPath(effect.Object));
            return false;
        }
    }

    /// <summary>Brings the picture into the camera's own target, to the screen, or to the cameras that follow.</summary>
    void _DeliverPicture(bool isShown)
    {
        var picture = _currentTargetTexture;
        if (_cameraTargetTexture)
        {
            if (picture != _cameraTargetTexture) Graphics.Blit(picture, _cameraTargetTexture);
            _Release(ref _currentTargetTexture);
        }
        else if (s_shared._topDefaultRenderer == this)
        {
            if (!isShown) Graphics.Blit(picture, null);
            _Release(ref _currentTargetTexture);
            s_shared._defaultTargetTexture = null;
            s_shared._defaultIsFinished = true;
        }
        else s_shared._defaultTargetTexture = picture;
        _currentTargetTexture = null;
        _Release(ref _spareTexture);
        _Release(ref _temporaryTargetTexture);
        _cameraTargetTexture = null;
    }

    /// <summary>Gives a temporary texture back; the camera's own target is only forgotten.</summary>
    void _Release(ref RenderTexture? texture)
    {
        if (texture != _cameraTargetTexture) RenderTexture.ReleaseTemporary(texture);
        texture = null;
    }
}
