using System.Collections.Generic;
using Engine;
using Scripting;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>Looks sound keys up in the scripts' sound table.</summary>
static class ScriptSounds
{
    public const string Function = "SDSound_Get", Field = "EventName";

    /// <summary>Keys whose failed look-up has been logged; a button is clicked many times.</summary>
    static readonly HashSet<string> s_reported = [];

    static ScriptSounds() => Game.Ended += s_reported.Clear;

    /// <summary>The event's name. Null while no scripts run, and when the function, its row or the row's field is missing.</summary>
    public static string? EventOf(string key, string functionName, string field)
    {
        var lua = LuaScriptMgr.Instance.luaState;
        if (lua == null) return null;
        using var function = lua.GetFunction(functionName, logMiss: false);
        if (function == null) return Missing(key, $"the scripts have no function {functionName}");
        using var row = function.Invoke<object, string>(key) as LuaTable;
        if (row == null) return Missing(key, $"{functionName} returns no row");
        var name = row[field];
        return name is string or double ? $"{name}" : Missing(key, $"its row has no {field}");
    }

    static string? Missing(string key, string reason)
    {
        if (s_reported.Add(key)) Log.Error($"No sound for the key \"{key}\": {reason}");
        return null;
    }
}
