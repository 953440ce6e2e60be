using Engine;
using Scripting;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>Makes the instances of script modules that drive a cell or a view.</summary>
static class ScriptView
{
    /// <summary>A new instance of the module, which knows the object and the parts that its <see cref="UILuaView"/> names.</summary>
    /// <exception cref="LuaException">The module is missing, fails, or has no function 'new'.</exception>
    public static LuaTable? New(string moduleName, SceneObject shown)
    {
        var instance = NewInstance(moduleName);
        if (instance == null) return null;
        instance["name"] = moduleName;
        instance["gameObject"] = shown;
        using var elements = instance.NewTable("elements");
        var view = shown.Get<UILuaView>();
        if (view) KZLuaElement.Fill(elements, view.uiElements);
        return instance;
    }

    static LuaTable? NewInstance(string moduleName)
    {
        using var require = LuaScriptMgr.Instance.Initialised.GetFunction("require")!;
        using var module = require.Invoke<object, string>(moduleName) as LuaTable;
        using var create = module != null ? module["new"] as LuaFunction : null;
        if (create == null) throw new LuaException($"module '{moduleName}' must return a table with the function 'new'");
        return create.Invoke<LuaTable, LuaTable?>(module);
    }
}
