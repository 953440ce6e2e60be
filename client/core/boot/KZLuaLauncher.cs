/*
 * Brings up the managers and the script VM once the framework has started, then relays engine
 * events to script functions looked up by name. CreateStep hands KZInit to the framework as a
 * callback; KZInit does the one-time setup, sets inited and runs _InitMgrs. DisableStep arms
 * isActiveReinit, so a later EnableStep runs _InitMgrs alone. Pause and focus changes are relayed
 * only once inited is set.
 */
using System;
using Engine;
using Veltra.Framework;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>
/// When its object is first activated, starts the framework, the managers and the scripts. It then forwards pause, focus and
/// orientation changes to the scripts. When it is activated again after a repair, it starts the managers again.
/// </summary>
public sealed class KZLuaLauncher : ScriptComponent
{
    const int FrameRate = 30, CheckScreenOrientationFrame = 5;
    const string _LOG_SET_KEY = "_LOG_SET_KEY";

    bool inited, isActiveReinit;
    ScreenOrientation _sLastScreenConfig;
    int _frame;

    protected override void CreateStep()
    {
        AppHelper.isDebugBuild = Application.IsDebugBuild;
        WJUtils.InitPersistentPath();
        VeltraFramework.Start(KZInit);
        _sLastScreenConfig = Screen.Orientation;
        _frame = CheckScreenOrientationFrame;
    }

    protected override void EnableStep()
    {
        // False on the first activation, when KZInit does this work instead; only an earlier
        // DisableStep makes it true.
        if (isActiveReinit) _InitMgrs();
    }

    protected override void DisableStep()
    {
        UITextTranslateHelper.Clear();
        isActiveReinit = true;
    }

    protected override void FrameStep()
    {
        // Counts down from 5, so four frames return here and the fifth compares the orientation.
        // At the 30 frames a second requested in KZInit, that is about six checks a second.
        if (--_frame > 0) return;
        _frame = CheckScreenOrientationFrame;
        if (Screen.Orientation == _sLastScreenConfig) return;
        _sLastScreenConfig = Screen.Orientation;
        TellScripts("LuaGameAppScreenChange", _sLastScreenConfig);
    }

    protected override void PauseStep(bool paused)
    {
        Logger.LogLine($"KZ Application Pause: {paused}");
        if (inited) TellScripts("LuaGameAppPause", paused);
    }

    protected override void FocusStep(bool focused)
    {
        Logger.LogLine($"KZ Application Focus: {focused}");
        if (!inited) return;
        TellScripts("LuaGameAppFocus", focused);
        if (focused) KZDeviceBaseAdaptor.getInstance.ReApplyConfigResolution();
    }

    protected override void QuitStep()
    {
        Logger.LogLine("KZ Application Quit");
        LuaOrbFS.getInstance.ClearLuaOrbFS(isDelDB: false);
    }

    void KZInit()
    {
        Object.Name = "DontDestroy";
        KZAIBridge.TryRegCallback();
        Application.TargetFrameRate = FrameRate;
        LogTime("Ready");
        Input.MultiTouch = false;
        inited = true;
        _InitMgrs();
    }

    void _InitMgrs()
    {
        WwiseSoundFilePackageMgr.ReloadFilePackages();
        LogTime("InitedWwise");

        AppHelper.InitHelper(Object);
        KZAssetManager.getInstance.Init();
        LogTime("InitedManager");

        if (Application.IsDebugBuild) Logger.InitFtpLogger();
        LogTime("InitedLogger");

        PostProcessingHelper.InitHelper();
        LogTime("InitedDefaultAB");

        LuaOrbFS.getInstance.InitLuaOrbFS();
        LuaScriptMgr.Instance.PreInit();
        LuaScriptMgr.Instance.Init();
        LuaScriptMgr.Instance.Start();
        LogTime("InitedLua");

        UITextTranslateHelper.Init();
        LogTime("UITextTranslateHelper.Init");

        // Assigned last, because DebugFilter may first read the current Log.Filter to store a
        // developer's choice; an earlier assignment would overwrite that choice.
        Log.Filter = Application.IsDebugBuild ? DebugFilter() : LogKind.Error;
    }

    /// <summary>
    /// The stored log filter. If a developer has just chosen one, that is stored for the next start, and this run logs everything.
    /// </summary>
    static LogKind DebugFilter()
    {
        if (!KZDeviceBaseAdaptor.getInstance.IsChangedLogSetting)
        {
            var name = Utils.GetPrefString(_LOG_SET_KEY);
            // A stored name that matches no LogKind member gives Log here, where Parse alone would
            // throw.
            return Enum.IsDefined(typeof(LogKind), name) ? Enum.Parse<LogKind>(name) : LogKind.Log;
        }
        Utils.SetPrefString(_LOG_SET_KEY, Log.Filter.ToString());
        return LogKind.Log;
    }

    static void LogTime(string step) => Logger.LogLine(Utils.GetCurrentTimeString(step));

    static void TellScripts<T>(string function, T value)
    {
        // The function is looked up again for each call and disposed on return, so no reference
        // outlives a restart of the VM. A null result means that the event is dropped.
        using var listener = LuaScriptMgr.Instance.GetLuaFunction(function);
        if (listener != null) listener.Call(value);
    }
}
