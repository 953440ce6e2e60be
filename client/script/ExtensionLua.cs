using System.Collections;
using Scripting;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>Creates tables in the running Lua state. All their keys are strings, even those of a sequence: "0", "1" and so on.</summary>
public static class ExtensionLua
{
    public static LuaTable CreateLuaTable() => LuaScriptMgr.Instance.Initialised.NewTable();

    public static LuaTable CreateLuaTable(IDictionary map)
    {
        var table = CreateLuaTable();
        foreach (DictionaryEntry entry in map) table[$"{entry.Key}"] = entry.Value;
        return table;
    }

    public static LuaTable CreateLuaTable(IEnumerable items)
    {
        var table = CreateLuaTable();
        var position = 0;
        foreach (object? item in items) table[$"{position++}"] = item;
        return table;
    }

    public static LuaTable ToLuaTable(this IDictionary map) => CreateLuaTable(map);

    public static LuaTable ToLuaTable(this IEnumerable items) => CreateLuaTable(items);
}
