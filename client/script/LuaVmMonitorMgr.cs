using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>Destroys the objects with a <see cref="LuaVmDestroyMonitor"/> when the scripts are stopped or restarted.</summary>
public sealed class LuaVmMonitorMgr : SingletonPtr<LuaVmMonitorMgr>
{
    readonly List<LuaVmDestroyMonitor> _moniters = [];

    public void Reg(LuaVmDestroyMonitor vm)
    {
        // Scripts open and close screens for hours between restarts, so destroyed monitors are removed before the list grows.
        if (_moniters.Count == _moniters.Capacity)
        {
            _moniters.RemoveAll(monitor => monitor == null);
            _moniters.EnsureCapacity(2 * _moniters.Count);
        }
        _moniters.Add(vm);
    }

    /// <summary>The objects are destroyed at the end of the frame, so restarted scripts may still find them.</summary>
    public void OnVmDead()
    {
        foreach (var monitor in _moniters)
            if (monitor != null) SceneObject.Destroy(monitor.Object);
        _moniters.Clear();
    }
}
