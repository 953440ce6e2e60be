using System.Collections.Generic;
using Engine;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>
/// Hands the named parts of a template to the script that copies it, in the global "_G_LuaBinder".
/// The next binder overwrites it, so a script reads it in the line after the copy.
/// </summary>
public sealed class KZLuaBinder : ScriptComponent
{
    public bool autoReference = true;
    public List<KZLuaElement> bindNodeList = [];

    protected override void CreateStep()
    {
        if (autoReference) SetGlobal();
    }

    /// <summary>Of several with one name the last counts; those without a name or a living reference are left out.</summary>
    public static void LuaSetGlobal<T>(string globalName, List<T> elements) where T : KZLuaElement
    {
        var lua = LuaScriptMgr.Instance.Initialised;
        using var table = lua.NewTable();
        KZLuaElement.Fill(table, elements);
        lua[globalName] = table;
    }

    public void SetGlobal() => LuaSetGlobal("_G_LuaBinder", bindNodeList);

    /// <summary>Here the first living one counts.</summary>
    public EngineObject? GetReferenceByName(string? name) => KZLuaElement.FirstNamed(bindNodeList, name);
}
