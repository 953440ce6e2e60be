using Engine;
using Scripting;

namespace Veltra.Framework.Lua;

/// <summary>Where scripts and a debugger's files would lie outside the store, and the switches for that debugger.</summary>
public static class LuaConst
{
    public const string osDir = "Android";

    public static bool openLuaSocket = true;

    /// <summary>Start scripts from the store are then named after their files on the disk.</summary>
    public static bool openZbsDebugger;

    static LuaConst() => Game.Ended += static () => (openLuaSocket, openZbsDebugger) = (true, false);

    public static string luaDir => Application.PackagePath + "/LuaScripts";
    public static string hostDir => $"{Application.PackagePath}/{LuaFiles.Folder}";
    public static string luaResDir => $"{Application.PersistentPath}/{osDir}/Lua";
    public static string zbsDir => luaResDir + "/mobdebug/";
}
