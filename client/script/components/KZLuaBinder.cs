using System.Collections.Generic;
using Engine;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>
/// Hands the named parts of a template to the script that copies it, in the global "_G_LuaBinder". The next binder overwrites that, so a
/// script must read it right after the copy.
/// </summary>
public sealed class KZLuaBinder : ScriptComponent
{
    public bool autoReference = true;
    public List<KZLuaElement> bindNodeList = [];

    protected override void CreateStep()
    {
        if (autoReference) SetGlobal();
    }

    /// <summary>Of several elements with one name the last wins. Those without a name or a live reference are skipped.</summary>
    public static void LuaSetGlobal<T>(string globalName, List<T> elements) where T : KZLuaElement
    {
        var lua = LuaScriptMgr.Instance.Initialised;
        using var table = lua.NewTable();
        KZLuaElement.Fill(table, elements);
        lua[globalName] = table;
    }

    public void SetGlobal() => LuaSetGlobal("_G_LuaBinder", bindNodeList);

    /// <summary>The first live reference of that name, unlike in the global, where the last wins.</summary>
    public EngineObject? GetReferenceByName(string? name) => KZLuaElement.FirstNamed(bindNodeList, name);
}
