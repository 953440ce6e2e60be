using Engine;
using Veltra.Framework.Lua;
using Veltra.Framework.Network;

namespace KZ;

/// <summary>Ends the scripts' run with all that they have left behind. Never to be called from a call that came out of Lua.</summary>
public static class KZGameBooterMgr
{
    [Awaits("PostProcessingHelper", "call InitHelper last")]
    public static void RestartLuaVM()
    {
        Log.Line("----RestartLuaVM----");
        DropWhatScriptsHold();
        KZGameBooterState.IsFirstRun = false;
        LuaScriptMgr.Instance.ReStart();
    }

    public static void StopLuaVM()
    {
        Log.Line("----StopLuaVM----");
        DropWhatScriptsHold();
        KZAssetBundleUtils.Clear();
        KZGameBooterState.IsFirstRun = true;
        LuaScriptMgr.Instance.Dispose();
    }

    static void DropWhatScriptsHold()
    {
        NetworkManager.CleanSessions();
        LuaVmMonitorMgr.getInstance.OnVmDead();
        ResourcesLoad.ClearAssetBundleRef();
    }
}
