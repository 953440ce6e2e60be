using System;
using Engine;
using Reel;

namespace KZ;

/// <summary>A battle in a level, whose scene it shares. The level is only switched off meanwhile.</summary>
public sealed class GameStateBattle() : GameState(GameStateId.Battle)
{
    /// <summary>How often the loading state is told to wait after the battle has begun.</summary>
    const int WaitsAfterLoad = 2;

    int _iTick;
    SceneObject? _pEntityRoot;

    public override string defaultLevelName =>
        KZLevelController.getInstance.pSceneLevelData is { } level && SDSceneLevel.GetElement(level.BattleScene) is { } scene
            ? scene.LevelName
            : "KZTestSceneBattle";

    public override bool IsBattleState => true;

    public override bool IsFinishLoading => m_bIsLoadedScene && _iTick++ >= WaitsAfterLoad;

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    public override void OnWillEnterState()
    {
        m_bIsLoadDefaultLevel = false;
        m_bIsLoadedScene = false;
        _iTick = 0;
        base.OnWillEnterState();
    }

    /// <summary>A battle that can't start is logged, and the game goes back to the level.</summary>
    public override void OnEnterState()
    {
        base.OnEnterState();
        m_bIsLoadedScene = true;
        KZBattleStatus.isLuaBattle = false;
        KZBattleStatus.isBossBattle = false;
        KZSceneEventMgr.getInstance.SendSceneEvent(KZSceneEventType._SCENE_EVT_ENTER_BATTLE);
        KZBattleStatus.isInBattle = true;
        _pEntityRoot = new();
        KZEntityMgr.getInstance.OnChangeEntityRoot(_pEntityRoot);
        try
        {
            Battle.LoadPosPrefab(FindPlace());
            Battle.OnEnterBattle();
            Battle.OpenScreens();
        }
        catch (Exception fault)
        {
            Log.Exception(fault, "The battle can't start");
            GameStateMgr.GoGameState(GameStateId.Level, withLoading: false);
        }
    }

    public override void Tick(float dt)
    {
        base.Tick(dt);
        if (!_pEntityRoot) return;
        Battle.OnTickBattle(dt);
        KZEntityMgr.getInstance.TickObjects(dt);
        KZGameEffectMgr.getInstance.TickEffectInsts(dt);
        KZGameEffectTriggerPlayer.getInstance.OnTickPlayer(dt);
    }

    public override void OnExitState()
    {
        base.OnExitState();
        Battle.LeaveBattle();
        KZGameBattleMgr.Discard(_pEntityRoot);
        _pEntityRoot = null;
        m_bIsLoadedScene = false;
    }

    /// <summary>Below the camera, at the height of the hero that walks the level.</summary>
    static Vector3 FindPlace()
    {
        var camera = DirectorCamera.renderCamera;
        var hero = KZEntityMgr.getInstance.GetHero();
        return new(camera ? camera.Transform.Position.x : 0, hero ? hero.Transform.Position.y : 0, 0);
    }
}
