using System;
using Engine;
using Engine.UI;
using Veltra.Framework;

namespace KZ;

/// <summary>Starts the scripts directly, with the configuration in its scene.</summary>
public sealed class DebugStartLua : ScriptComponent
{
    const int AnimationTest = 4, SkillTest = 5;

    public int debugType = 1;
    public DebugBattleMode debugMode;
    public int[] heroIds = [];
    public int heroActionPoint = 1;
    public int ghostId;
    public string? battleId;
    public int[] monsterIds = [];
    public string? sceneLayerId;
    public int eventModelId;
    public Camera? cam;

    protected override void CreateStep()
    {
        FitCanvas();
        Configure();
        if (cam) cam.Object.SetActive(true);
        StartScripts();
        SwitchOffProfiler();
    }

    static void FitCanvas()
    {
        float match = KZGameBooterV2.CanvasMatch;
        KZGameBooterState.CanvasMatchWidthOrHeight = match;
        var scale = SceneObject.FindFirst<CanvasScale>();
        if (scale) scale.WidthOrHeight = match;
    }

    void Configure()
    {
        DebugStartLuaState.DebugType = debugType;
        DebugStartLuaState.DebugMode = (int)debugMode;
        if (UILoadSettingHigh.IsAnimationTest) DebugStartLuaState.DebugType = AnimationTest;
        else if (UILoadSettingHigh.IsSkillTest)
        {
            DebugStartLuaState.DebugType = SkillTest;
            DebugStartLuaState.DebugMode = (int)DebugBattleMode.Freedom;
        }
        DebugStartLuaState.HeroActionPoint = heroActionPoint;
        DebugStartLuaState.BattleId = battleId;
        DebugStartLuaState.GhostId = ghostId;
        DebugStartLuaState.SceneLayerId = sceneLayerId;
        DebugStartLuaState.EventModelId = eventModelId;
        if (heroIds.Length > 0) DebugStartLuaState.HeroIds = [.. heroIds];
        if (monsterIds.Length > 0) DebugStartLuaState.MonsterIds = [.. monsterIds];
    }

    /// <summary>A client that is running already has its launcher, and the framework starts only once in a run.</summary>
    void StartScripts()
    {
        if (VeltraFramework.IsStarted)
        {
            KZGameBooterMgr.RestartLuaVM();
            return;
        }
        // The scripts load their own scenes, which need the launcher, the tables beside this component and the camera.
        var launcher = new SceneObject("Launcher");
        SceneObject.KeepAcrossScenes(launcher);
        SceneObject.KeepAcrossScenes(this);
        if (cam) SceneObject.KeepAcrossScenes(cam);
        launcher.Add<KZLuaLauncher>();
    }

    /// <summary>The objects of the performance profiler's SDK are known by the start of their names.</summary>
    static void SwitchOffProfiler()
    {
        string prefix = Settings.Get("ProfilerPrefix");
        if (prefix == "") return;
        foreach (var place in SceneObject.FindAll<Transform>())
            if (place.Object.Name.StartsWith(prefix, StringComparison.Ordinal)) place.Object.SetActive(false);
    }
}
