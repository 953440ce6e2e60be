using Engine;

namespace KZ;

/// <summary>Places its UI object once, where a camera shows a point of the scene.</summary>
public sealed class UIWorldPosToScreenPos : ScriptComponent
{
    public Vector3 worldPos;

    /// <summary>The local z that the object gets.</summary>
    public float zOffset;

    /// <summary>Without one, the main camera.</summary>
    public Camera? worldCamera;

    protected override void StartStep()
    {
        if (!worldCamera) worldCamera = Camera.Main;
        if (!worldCamera) return;
        EngineUtils.SetPointCameraViewportPosition(worldCamera, Object, worldPos.x, worldPos.y, worldPos.z);
        Transform.LocalPosition = Transform.LocalPosition with { z = zOffset };
    }
}
