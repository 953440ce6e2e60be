/*
 * Opens the native and host modules that scripts use. Init calls OpenLibs before the start script
 * runs, and OpenNumberLibs once the types are bound. OpenDebug is a separate step that throws
 * unless Init has created a state.
 */
using System;
using Scripting;

namespace Veltra.Framework.Lua;

public sealed partial class LuaScriptMgr
{
    const string CJson = "liblua5.1-cjson.so.0";
    const string LPeg = "liblua5.1-lpeg.so.2";
    const string Socket = "liblua5.1-socket.so.2";
    const string Mime = "liblua5.1-mime.so.2";

    /// <summary>Opens the modules that a debugger's scripts need.</summary>
    public void OpenDebug()
    {
        var lua = Initialised;
        PbModule.Open(lua, ReadData);
        // Only a missing library is tolerated here; other errors end the method before the modules
        // below are opened.
        try { lua.Open("liblua5.1-struct.so.0", "luaopen_struct", "struct"); }
        catch (DllNotFoundException e) { KZ.Logger.LogLine($"The Lua module struct is missing: {e.Message}"); }
        lua.Open(LPeg, "luaopen_lpeg", "lpeg");
        // With the switch off, OpenZbsDebugger opens the sockets instead and turns it on, so they
        // are prepared once either way.
        if (LuaConst.openLuaSocket) OpenLuaSocket();
        OpenZbsDebugger();
    }

    public void OpenLuaSocket()
    {
        LuaConst.openLuaSocket = true;
        // Lua calls an opener in this table when a script first requires its name, so nothing is
        // opened yet.
        var preload = Initialised.GetTable("package.preload")!;
        preload["socket.core"] = Initialised.GetOpener(Socket, "luaopen_socket_core");
        preload["mime.core"] = Initialised.GetOpener(Mime, "luaopen_mime_core");
    }

    /// <summary>Only prepares the socket modules; the debugger's script connects to <paramref name="ip"/> itself.</summary>
    public void OpenZbsDebugger(string ip = "localhost")
    {
        if (!LuaConst.openLuaSocket) OpenLuaSocket();
    }

    static void OpenLibs(LuaState lua)
    {
        // ReadData asks the external loader first, then the search paths.
        PbModule.Open(lua, ReadData);
        lua.Open(LPeg, "luaopen_lpeg", "lpeg");
        lua.Open(null, "luaopen_bit", "bit");
        lua.Open(Socket, "luaopen_socket_core", "socket.core");
        lua.Open(CJson, "luaopen_cjson", "cjson");
        lua.Open(CJson, "luaopen_cjson_safe", "cjson.safe");
    }

    static void OpenNumberLibs(LuaState lua)
    {
        _DoFile_B(lua, "HostBitwise.lua");
        BPackModule.Open(lua);
        LongNumberModule.Open(lua);
    }
}
