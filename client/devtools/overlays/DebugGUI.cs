using System;
using System.Text;
using Engine;
using Scripting;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>Buttons that collect garbage and log how often each asset is in use.</summary>
public sealed class DebugGUI : ScriptComponent, IGui
{
    /// <summary>Calls a global function of the scripts. Does nothing when there is none of that name.</summary>
    public static void CallFunction(string funcName, params object?[] args)
    {
        using var function = LuaScriptMgr.Instance.GetLuaFunction(funcName);
        function.SafeCall(args);
    }

    void IGui.OnGui()
    {
        if (Gui.Button("GC.Collect"))
        {
            GC.Collect();
            CallFunction("do_gc");
        }
        if (Gui.Button("Log Resource Log")) LogReferences();
    }

    static void LogReferences()
    {
        var text = new StringBuilder();
        foreach (var (path, count) in ResourcesLoad.countRef) text.Append(path).Append(',').Append(count).Append('\n');
        Log.Error(text.ToString());
    }
}
