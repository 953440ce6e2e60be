using System.Collections.Generic;
using Engine;
using Scripting;

namespace KZ;

/// <summary>An object, component or asset under the name by which a script looks it up.</summary>
public class KZLuaElement
{
    public string? name;
    public EngineObject? reference;

    /// <summary>Of several elements with one name the last wins. Those without a name or a live reference are skipped.</summary>
    internal static void Fill<T>(LuaTable table, List<T> elements) where T : KZLuaElement
    {
        foreach (var element in elements)
            if (!string.IsNullOrEmpty(element.name) && element.reference != null) table[element.name] = element.reference;
    }

    internal static EngineObject? FirstNamed<T>(List<T> elements, string? name) where T : KZLuaElement
    {
        if (string.IsNullOrEmpty(name)) return null;
        foreach (var element in elements)
            if (element.name == name && element.reference != null) return element.reference;
        return null;
    }
}
