using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Lets a developer choose a platform type and id, with which the scripts may sign in.</summary>
public sealed class UIDebugLogin : ScriptComponent
{
    public Toggle switchToggle = null!;

    [Message] public void OnSwitch(bool isOn) => DebugStartLuaState.IsOpenDebugLogin = isOn;

    [Message] public void OnPlatformType(string text) => DebugStartLuaState.DebugLoginPlatformType = text;

    [Message] public void OnPlatformID(string text) => DebugStartLuaState.DebugLoginPlatformID = text;

    protected override void EnableStep()
    {
        switchToggle.Value = false;
        DebugStartLuaState.IsOpenDebugLogin = false;
    }
}
