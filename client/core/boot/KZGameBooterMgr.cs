using Engine;
using Veltra.Framework.Network;

namespace KZ;

/// <summary>Ends the scripts' run with all that they have left behind. Never to be called from a call that came out of Lua.</summary>
public static class KZGameBooterMgr
{
    [Awaits("LuaScriptMgr", "then call ReStart")]
    [Awaits("PostProcessingHelper", "call InitHelper last")]
    public static void RestartLuaVM()
    {
        Log.Line("----RestartLuaVM----");
        DropWhatScriptsHold();
        KZGameBooterState.IsFirstRun = false;
    }

    [Awaits("LuaScriptMgr", "call Dispose last")]
    public static void StopLuaVM()
    {
        Log.Line("----StopLuaVM----");
        DropWhatScriptsHold();
        KZAssetBundleUtils.Clear();
        KZGameBooterState.IsFirstRun = true;
    }

    [Awaits("LuaVmMonitorMgr", "call OnVmDead after the sessions are cleaned")]
    static void DropWhatScriptsHold()
    {
        NetworkManager.CleanSessions();
        ResourcesLoad.ClearAssetBundleRef();
    }
}
