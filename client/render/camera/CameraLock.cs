using Engine;

/// <summary>Keeps its object facing the main camera, or in the same pose relative to it.</summary>
public sealed class CameraLock : ScriptComponent
{
    public enum LockType { None, IsBillboardType, IsRotateArround }

    public LockType lType;

    /// <summary>The object's position and forward direction in the camera's space, as they were at the start.</summary>
    Vector3 posTag, rotTag;

    protected override void StartStep()
    {
        var mainCam = Camera.Main;
        if (!mainCam) return;
        posTag = mainCam.Transform.ToLocalPoint(Transform.Position);
        rotTag = mainCam.Transform.ToLocalDirection(Transform.Forward);
    }

    protected override void FrameStep()
    {
        var mainCam = Camera.Main;
        if (!mainCam) return;
        if (lType == LockType.IsBillboardType) Transform.LookAt(mainCam.Transform);
        if (lType != LockType.IsRotateArround) return;
        Transform.Position = mainCam.Transform.ToWorldPoint(posTag);
        Transform.Rotation = Quaternion.LookRotation(mainCam.Transform.ToWorldDirection(rotTag));
    }
}
