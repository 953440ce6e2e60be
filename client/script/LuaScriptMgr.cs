using System;
using Engine;
using Scripting;

namespace Veltra.Framework.Lua;

/// <summary>Owns the one Lua state in which the game's scripts run: creates it, starts the scripts and ends it. Main thread only.</summary>
public sealed partial class LuaScriptMgr
{
    static LuaScriptMgr? instance;

    /// <summary>
    /// The core with which <see cref="Dispose"/> is registered. Cached, because reading <see cref="VeltraCore.Instance"/> while the game
    /// closes would create a new one.
    /// </summary>
    VeltraCore? _core;

    static LuaScriptMgr() => Game.Ended += static () =>
    {
        instance?.EndState();
        instance = null;
        externalLoader = null;
    };

    LuaScriptMgr() { }

    public static LuaScriptMgr Instance => instance ??= new();

    /// <summary>Null before <see cref="Init"/> and after <see cref="Dispose"/>.</summary>
    public LuaState? luaState { get; private set; }

    public nint luaStatePtr => luaState != null ? luaState.Pointer : 0;

    public LuaFunction? GetLuaFunction(string functionName) => luaState != null ? luaState.GetFunction(functionName) : null;

    /// <summary>Registers <see cref="Dispose"/>, so that the scripts are notified when the application quits.</summary>
    public void PreInit()
    {
        _core = VeltraCore.Instance;
        _core.RegisterOnApplicationQuit(Dispose);
    }

    /// <summary>Creates a state with all modules and bound types. None of the game's scripts runs yet.</summary>
    public void Init()
    {
        EndState();
        InitSearchPaths();
        var lua = new LuaState();
        luaState = lua;
        OpenLibs(lua);
        InitLoader(lua);

        Log.Line("---lua-_LuaState_Start---");
        _DoFile_B(lua, LuaFiles.StartScript);
        lua.Start();

        LogTimed(" LuaBinder.Bind(lua) before");
        LuaBinder.Bind(lua);
        LuaRoutines.Register(lua, VeltraCore.Instance);
        LogTimed(" LuaBinder.Bind(lua) after");
        OpenNumberLibs(lua);
    }

    public void Start()
    {
        var lua = Initialised;
        lua["LuaInternalFunction"] = lua.NewLibrary(("SetLoaderEnv", SetLoaderEnv));
        _DoFile_B(lua, "RequireList.lua");
        if (lua != null) lua.GetFunction("LuaGameAppStart").SafeCall();
        LogTimed(" LuaGameAppStart");
    }

    /// <summary>Calls the scripts' dispose function and ends the state. Their error is only logged, so that a restart can go on.</summary>
    public void Dispose()
    {
        try { GetLuaFunction("LuaGameAppDispose").SafeCall(); }
        catch (LuaException e) { KZ.Logger.LogErr($"LuaGameAppDispose: {e.Message}"); }
        EndState();
        if (_core != null) _core.UnRegisterOnApplicationQuit(Dispose);
    }

    public void ReStart()
    {
        Dispose();
        PreInit();
        Init();
        Start();
    }

    internal LuaState Initialised =>
        luaState != null ? luaState : throw new InvalidOperationException("There is no Lua state: Init comes first");

    void EndState()
    {
        if (luaState != null) luaState.Dispose();
        luaState = null;
        _loaderEnv = null;
    }

    static void LogTimed(string text) => KZ.Logger.LogLine(KZ.Utils.GetCurrentTimeString(text));
}
