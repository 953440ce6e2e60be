using System;
using Engine;

namespace KZ;

/// <summary>Keeps its object where the target with the same tag is or, for a UI object, where that is seen.</summary>
public sealed class UIPositionSyncComponent : ScriptComponent
{
    public string tag = "";

    /// <summary>Whether this object is followed. Otherwise it follows.</summary>
    public bool isTargetObject;

    /// <summary>Whether this is a UI object that follows one of the scene.</summary>
    public bool isUIPosition;

    /// <summary>What it follows. The component that is named here is disabled when this one is destroyed.</summary>
    public UIPositionSyncComponent? SyncObject { get; set; }

    protected override void StartStep()
    {
        if (isTargetObject) return;
        var target = Array.Find(SceneObject.FindAll<UIPositionSyncComponent>(), other => other.isTargetObject && other.tag == tag);
        if (!target) return;
        SyncObject = target;
        target.SyncObject = target;
    }

    protected override void LateStep()
    {
        if (isTargetObject || !SyncObject) return;
        var place = SyncObject.Transform.Position;
        if (!isUIPosition) Transform.Position = place;
        else if (Camera.Main) EngineUtils.SetPointCameraViewportPosition(Camera.Main, Object, place.x, place.y, place.z);
    }

    protected override void DestroyStep()
    {
        if (SyncObject) SyncObject.Enabled = false;
    }
}
