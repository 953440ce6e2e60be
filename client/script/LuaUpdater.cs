using Engine;
using Scripting;

namespace Veltra.Framework.Lua;

/// <summary>Calls the scripts in every frame, once they have called <see cref="Init"/>. It stays registered across a restart.</summary>
public static class LuaUpdater
{
    static State s_state = new();

    static LuaUpdater() => Game.Ended += static () => s_state = new();

    /// <summary>A later call only replaces the functions. Either may be nil.</summary>
    public static void Init(LuaFunction? onUpdate, LuaFunction? onLateUpdate)
    {
        s_state._luaState = LuaScriptMgr.Instance.luaState;
        s_state._UpdateFunc = onUpdate;
        s_state._OnUpdateFunc = onLateUpdate;
        if (s_state.Host != null) return;
        s_state.Host = VeltraCore.Instance;
        s_state.Host.RegisterUpdate(_Update);
        s_state.Host.RegisterLateUpdate(_LateUpdate);
    }

    public static void Dispose()
    {
        if (s_state.Host == null) return;
        s_state.Host.UnRegisterUpdate(_Update);
        s_state.Host.UnRegisterLateUpdate(_LateUpdate);
        s_state.Host = null;
    }

    static void _Update()
    {
        s_state._UpdateFunc.SafeCall();
        var lua = s_state._luaState;
        if (lua == null) return;
        EndPump(lua, lua.UpdatePump(Time.Delta, Time.RealDelta));
        lua.Collect();
    }

    static void _LateUpdate()
    {
        s_state._OnUpdateFunc.SafeCall();
        var lua = s_state._luaState;
        if (lua != null) EndPump(lua, lua.LatePump());
    }

    /// <summary>Pops a pump's results off the stack, and throws its error.</summary>
    static void EndPump(LuaState lua, int status)
    {
        var error = status == 0 ? null : lua.ToText(-1);
        lua.Pop(error is null ? 1 : 2);
        if (error is not null) throw new LuaException(error);
    }

    sealed class State
    {
        public LuaFunction? _UpdateFunc, _OnUpdateFunc;
        public LuaState? _luaState;

        /// <summary>The host at which the two frame actions are registered; null while they aren't.</summary>
        public VeltraCore? Host;
    }
}
