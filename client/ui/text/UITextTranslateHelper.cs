using System.Collections.Generic;
using Engine;
using Scripting;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>A copy of the scripts' dictionary, for the labels that translate themselves.</summary>
public static class UITextTranslateHelper
{
    const string _luaFunctionName = "SDDict_All", _luaTableKey = "CHS";

    static readonly Dictionary<string, string> _dictMap = [];

    static UITextTranslateHelper() => Game.Ended += Clear;

    /// <summary>Copies the scripts' rows. A row without a text is skipped; of two with the same key the later one wins.</summary>
    public static void Init()
    {
        using var all = LuaScriptMgr.Instance.GetLuaFunction(_luaFunctionName);
        using var rows = all != null ? all.Invoke<object>() as LuaTable : null;
        if (rows == null) return;
        foreach (var (key, value) in rows.Pairs())
        {
            using var row = value as LuaTable;
            var text = row != null ? row[_luaTableKey] : null;
            if (text is string or double) _dictMap[$"{key}"] = $"{text}";
            else Log.Warning($"{_luaFunctionName}: the row {key} has no text in {_luaTableKey}");
        }
    }

    public static void Clear() => _dictMap.Clear();

    /// <summary>Empty for an unknown key.</summary>
    public static string GetDictValue(string key) => _dictMap.GetValueOrDefault(key, "");
}
