/*
 * Ties a grab pass to the camera on the same object and hands that camera's render callbacks, with
 * the current layer mask, to a ScreenGrabPassRenderer. Enabling and disabling both go through
 * ApplyCullingMaskToScreen, which refreshes the camera's screen effects and then calls Init. Init
 * creates the renderer only for a non-zero mask on an enabled component; until then the callbacks
 * do nothing.
 */
using Engine;

namespace Veltra;

/// <summary>
/// Copies some layers of the camera beside it into a texture that all shaders read as "_GrabTexture". It never draws as long as its
/// renderer has no <see cref="ScreenRenderTexture"/>.
/// </summary>
public sealed class ScreenGrabPass : ScriptComponent, IScreenGrabPass, IBeforeCull, IBeforeRender, IAfterRender
{
    [Saved("cullingMask")] public LayerMask CullingMask;

    /// <summary>Whether the camera has no screen effects.</summary>
    bool _useGrabPassOnly;

    bool _enableFlag;
    Camera? _targetCam;
    ScreenGrabPassRenderer? _grabPassRenderer;

    int IScreenGrabPass.CullingMask => CullingMask;
    public Component ComponentObject => this;
    public bool IsGrabPassOnly => _useGrabPassOnly && _grabPassRenderer is not null;

    /// <summary>True when there is a renderer for the camera afterwards.</summary>
    public bool Init(Camera camera)
    {
        // One component serves one camera: while the held camera is valid, a different one is
        // refused, and the renderer gives the held camera its layers and buffers back.
        if (_targetCam && _targetCam != camera)
        {
            _grabPassRenderer?.CleanUp();
            return false;
        }
        _targetCam = camera;
        _useGrabPassOnly = !ScreenEffect.GetFirstActiveComponent(camera);
        if (CullingMask == 0 || !_enableFlag)
        {
            _grabPassRenderer?.CleanUp();
            return false;
        }
        _grabPassRenderer ??= new(camera);
        return true;
    }

    public void SetGrabTexture(RenderTexture? texture)
    {
        Log.Assert(CullingMask != 0, "The grab pass has no layers");
        if (Log.Assert(_grabPassRenderer is not null, "Invalid grab pass renderer!")) _grabPassRenderer!.SetGrabTexture(texture);
    }

    public void CleanUp()
    {
        _useGrabPassOnly = false;
        _grabPassRenderer?.CleanUp();
        _grabPassRenderer = null;
    }

    void IBeforeCull.OnBeforeCull() => _grabPassRenderer?.OnBeforeCull(CullingMask);
    void IBeforeRender.OnBeforeRender() => _grabPassRenderer?.OnBeforeRender(CullingMask);
    void IAfterRender.OnAfterRender() => _grabPassRenderer?.OnAfterRender(CullingMask);

    protected override void EnableStep()
    {
        _enableFlag = true;
        _targetCam = Get<Camera>();
        ApplyCullingMaskToScreen();
    }

    protected override void DisableStep()
    {
        // Cleared before ApplyCullingMaskToScreen, because Init reads it: with the flag off, Init
        // takes its clean-up branch and returns false instead of creating a renderer.
        _enableFlag = false;
        if (_useGrabPassOnly) _grabPassRenderer?.CleanUp();
        // Without a camera the call would only log the error and set Enabled again. A second
        // clean-up of the same renderer is harmless, as the base class returns early.
        if (_targetCam) ApplyCullingMaskToScreen();
    }

    protected override void DestroyStep() => CleanUp();

    void ApplyCullingMaskToScreen()
    {
        if (!_targetCam)
        {
            CleanUp();
            Enabled = false;
            Develop.LogError("Grab pass component requires a camera. Please check the object!!!");
            return;
        }
        ScreenEffect.UpdateActiveComponents(_targetCam);
        Init(_targetCam);
    }
}
