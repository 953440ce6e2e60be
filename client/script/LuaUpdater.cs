using Engine;
using Scripting;

namespace Veltra.Framework.Lua;

/// <summary>Gives the scripts their frame calls, once they have asked for them. It stays registered over a restart.</summary>
public static class LuaUpdater
{
    static LuaFunction? _UpdateFunc, _OnUpdateFunc;
    static LuaState? _luaState;

    /// <summary>Where the two actions are registered, while they are.</summary>
    static VeltraCore? _core;

    static LuaUpdater() => Game.Ended += static () => (_UpdateFunc, _OnUpdateFunc, _luaState, _core) = (null, null, null, null);

    /// <summary>A later call only replaces the functions. Either may be nil.</summary>
    public static void Init(LuaFunction? onUpdate, LuaFunction? onLateUpdate)
    {
        (_luaState, _UpdateFunc, _OnUpdateFunc) = (LuaScriptMgr.Instance.luaState, onUpdate, onLateUpdate);
        if (_core != null) return;
        _core = VeltraCore.Instance;
        _core.RegisterUpdate(_Update);
        _core.RegisterLateUpdate(_LateUpdate);
    }

    public static void Dispose()
    {
        if (_core == null) return;
        _core.UnRegisterUpdate(_Update);
        _core.UnRegisterLateUpdate(_LateUpdate);
        _core = null;
    }

    static void _Update()
    {
        _UpdateFunc.SafeCall();
        var lua = _luaState;
        if (lua == null) return;
        EndPump(lua, lua.UpdatePump(Time.Delta, Time.RealDelta));
        lua.Collect();
    }

    static void _LateUpdate()
    {
        _OnUpdateFunc.SafeCall();
        var lua = _luaState;
        if (lua != null) EndPump(lua, lua.LatePump());
    }

    /// <summary>Takes what a pump has left off the stack, and throws its error.</summary>
    static void EndPump(LuaState lua, int status)
    {
        var error = status == 0 ? null : lua.ToText(-1);
        lua.Pop(error is null ? 1 : 2);
        if (error is not null) throw new LuaException(error);
    }
}
