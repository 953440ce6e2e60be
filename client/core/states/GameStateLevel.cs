using System;
using Engine;
using Reel.ActionClips;

namespace KZ;

/// <summary>
/// The level that the main hero walks. A battle only switches it off; everything else that follows ends the run.
/// </summary>
public sealed class GameStateLevel() : GameState(GameStateId.Level)
{
    const string StageSetting = "LoadStage";

    SceneObject? _pEntityRoot, _pNessaCrow;

    /// <summary>Where the hero stood when the battle began.</summary>
    Vector3 _vHeroPos;

    Quaternion _vHeroRot;

    /// <summary>Only names the canvas: the stage decides which scene is loaded.</summary>
    public override string defaultLevelName => "Demo_Eskarn";

    /// <summary>The row of the scene; null when there is no level.</summary>
    public SDSceneLevel? m_pSceneLevel { get; private set; }

    /// <summary>Generates the maps, requests the first scene and begins a new run.</summary>
    public override void OnWillEnterState()
    {
        m_bIsLoadDefaultLevel = false;
        m_bIsLoadedScene = false;
        base.OnWillEnterState();
        m_pSceneLevel = LoadStage();
        ____Mgr.getInstance.InitSockets();
        KZLocalData.ClearAll();
        KZGameBattleMgr.getInstance.DetailAnalysisData.Clear();
        if (m_pSceneLevel is { } level) KZElementGenerator.getInstance.LoadAhead(level);
        else GiveUp();
    }

    /// <summary>A level that can't start is logged, and the game goes back to the login screen.</summary>
    public override void OnEnterState()
    {
        base.OnEnterState();
        try
        {
            if (m_pSceneLevel is not { } level || !LoadLevelElements(level))
            {
                GiveUp();
                return;
            }
            KZLevelController.getInstance.OnEnterLevel(level);
            KZBattleStatus.IsInLevel = true;
            PassReelEventsOn(KZEntityMgr.getInstance.GetHero());
            PassReelEventsOn(KZEntityMgr.getInstance.GetLevelBoss());
            if (KZWwiseEventManager.instance) KZWwiseEventManager.instance.PlayMainBGM();
            // An earlier run may have left pictures loaded, which the menu has then taken off the device.
            Resources.PrefetchPictures();
        }
        catch (Exception fault)
        {
            Log.Exception(fault, "The level can't start");
            GiveUp();
        }
    }

    public override void Tick(float dt)
    {
        base.Tick(dt);
        if (!KZBattleStatus.IsInLevel) return;
        KZLevelController.getInstance.TickLevel(dt);
        KZEntityMgr.getInstance.TickObjects(dt);
        KZInterEventMgr.getInstance.TickEvents(dt);
        KZGameEffectMgr.getInstance.TickEffectInsts(dt);
        KZGameEffectTriggerPlayer.getInstance.OnTickPlayer(dt);
        KZLevelEventManager.getInstance.Tick(dt);
    }

    public override void OnSwitchStatus(bool on)
    {
        if (!_pEntityRoot) return;
        if (on) ComeBack(_pEntityRoot);
        else MakeRoomForBattle();
        if (_pNessaCrow) _pNessaCrow.SetActive(on);
    }

    /// <summary>Nothing of the run stays behind, except that the generators go on where they are.</summary>
    public override void OnExitState()
    {
        base.OnExitState();
        m_bIsLoadedScene = false;
        m_pSceneLevel = null;
        KZLevelController.getInstance.OnExitLevel();
        KZEntityFactory.DestroyInstance();
        KZLevelEventManager.DestroyInstance();
        KZInterEventMgr.DestroyInstance();
        KZLevelTrade.ClearAllCargoInfo();
        UILevelEffect.Clear();
        KZCtrlAdaptor.DestroyInstance();
        KZGameStageManager.DestroyInstance();
        KZEntityMgr.getInstance.OnExitLevelScene();
        KZCameraManager.DestroyInstance();
        KZGameBattleMgr.Discard(_pEntityRoot);
        KZElementGenerator.getInstance.ReleaseTemplates();
        _pEntityRoot = _pNessaCrow = null;
        KZBattleStatus.IsInLevel = false;
        if (KZWwiseEventManager.instance) KZWwiseEventManager.instance.StopAllBGM();
    }

    public void LoadJoyStick() => UIManager.PushUI(UITypes._UI_JOY_CONTROL, isDirect: false);

    /// <summary>Null, and logged, when the stage can't be played.</summary>
    static SDSceneLevel? LoadStage()
    {
        if (SDConfig.GetElement(StageSetting).OrLog(StageSetting) is not { ConfigValue: var key }) return null;
        return SDStage.GetElement(key).OrLog(key) is { } stage ? KZGameStageManager.getInstance.LoadStage(stage) : null;
    }

    static void GiveUp() => GameStateMgr.GoGameState(GameStateId.Login, withLoading: false);

    /// <summary>Returns false, and logs why, without a hero.</summary>
    bool LoadLevelElements(SDSceneLevel level)
    {
        // A battle of the scripts may have left one, which doesn't know the places of this scene.
        KZEntityFactory.DestroyInstance();
        _pEntityRoot = new();
        KZEntityMgr.getInstance.OnChangeEntityRoot(_pEntityRoot);

        var factory = KZEntityFactory.getInstance;
        if (!factory.CreateMainHeroByConf()) return false;
        KZElementGenerator.getInstance.CreateStaticElements(level);
        factory.CreateMonsterBoss();
        _pNessaCrow = factory.CreateCrow();
        LoadJoyStick();
        return true;
    }

    /// <summary>Lets the cutscenes of the level use the character as the battle's do.</summary>
    static void PassReelEventsOn(KZCharacterBase? character)
    {
        if (!character) return;
        var express = KZGameBattleMgr.getInstance.battleShowExpress;
        character.reelEvents = (type, param) => express.OnReelActorEvent(type, param, character, isSrc: true);
    }

    /// <summary>The battle is fought in this scene, by the same hero and through the same camera.</summary>
    void MakeRoomForBattle()
    {
        KZCameraManager.getInstance.KeepLevelView();
        KZCtrlAdaptor.getInstance.Halt();
        var hero = KZEntityMgr.getInstance.GetHero();
        if (!hero) return;
        _vHeroPos = hero.Transform.Position;
        _vHeroRot = hero.Transform.Rotation;
    }

    void ComeBack(SceneObject root)
    {
        KZEntityMgr.getInstance.OnSwitchSceneRoot(root);
        if (m_pCanvas) UIManager.getInstance.SwitchCanvas(m_pCanvas);
        if (KZWwiseEventManager.instance) KZWwiseEventManager.instance.PlayMainBGM();
        KZCameraManager.getInstance.RestoreLevelView();
        var hero = KZEntityMgr.getInstance.GetHero();
        if (!hero) return;
        if (hero.runData.IsHpDead) hero.runData.AddHp(1 - hero.runData.iCurHp);
        KZGameBattleMgr.Wake(hero);
        hero.SetNextStateType(KZCharacterState.StateType.E_IDLE);
        hero.Transform.Position = _vHeroPos;
        hero.Transform.Rotation = _vHeroRot;
        PassReelEventsOn(hero);
    }
}
