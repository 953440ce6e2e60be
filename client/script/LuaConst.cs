using Engine;
using Scripting;

namespace Veltra.Framework.Lua;

/// <summary>The folders for scripts and debugger files outside the store, and the debugger's switches.</summary>
public static class LuaConst
{
    public const string osDir = "Android";

    public static bool openLuaSocket = true;

    /// <summary>When set, the chunks of start scripts from the store are named after their files on disk.</summary>
    public static bool openZbsDebugger;

    static LuaConst() => Game.Ended += static () =>
    {
        openLuaSocket = true;
        openZbsDebugger = false;
    };

    public static string luaDir => Application.PackagePath + "/LuaScripts";
    public static string hostDir => $"{Application.PackagePath}/{LuaFiles.Folder}";
    public static string luaResDir => $"{Application.PersistentPath}/{osDir}/Lua";
    public static string zbsDir => luaResDir + "/mobdebug/";
}
