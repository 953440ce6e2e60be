using Engine;
using Veltra.Framework.Lua;
using Veltra.Framework.Network;

namespace KZ;

/// <summary>Restarts or stops the Lua VM and releases what the scripts hold. Must not be called from inside a call from Lua.</summary>
public static class KZGameBooterMgr
{
    public static void RestartLuaVM()
    {
        Log.Line("----RestartLuaVM----");
        DropWhatScriptsHold();
        KZGameBooterState.IsFirstRun = false;
        LuaScriptMgr.Instance.ReStart();
        PostProcessingHelper.InitHelper();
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
