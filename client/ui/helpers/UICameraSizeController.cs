using Engine;

namespace KZ;

/// <summary>Gives the camera beside it the main camera's size, while that is orthographic.</summary>
public sealed class UICameraSizeController : ScriptComponent
{
    Camera? uiCamera;

    protected override void CreateStep() => uiCamera = Get<Camera>();

    protected override void FrameStep()
    {
        if (uiCamera && Camera.Main is var main && main && main.Orthographic) uiCamera.OrthographicSize = main.OrthographicSize;
    }
}
