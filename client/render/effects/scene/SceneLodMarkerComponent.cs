using Engine;
using UDA;

/// <summary>Leaves its object out on weak devices.</summary>
public sealed class SceneLodMarkerComponent : ScriptComponent
{
    /// <summary>Keeps the object, and only disables the script components on it.</summary>
    public bool isDisableScript;

    protected override void CreateStep()
    {
        if (UDeviceBridge.CurRenderLevel != RenderLevel.LOW) return;
        if (!isDisableScript)
        {
            Object.SetActive(false);
            return;
        }
        foreach (var component in Object.GetAll<ScriptComponent>()) component.Enabled = false;
    }
}
