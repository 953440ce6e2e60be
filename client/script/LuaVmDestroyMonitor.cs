using Engine;

namespace KZ;

/// <summary>Scripts add it to the objects that must not outlive them.</summary>
public sealed class LuaVmDestroyMonitor : ScriptComponent
{
    protected override void CreateStep() => LuaVmMonitorMgr.getInstance.Reg(this);
}
