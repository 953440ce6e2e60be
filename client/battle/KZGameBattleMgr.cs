using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using Reel;
using Reel.ActionClips;

namespace KZ;

/// <summary>
/// Runs the battles, one at a time. The scripts start one through <see cref="KZGameBattleBooter"/>, and <see cref="StartBattle"/> then
/// builds everything that it needs; in a level <see cref="GameStateBattle"/> does that. Only the random generator, the stand template and
/// the statistics of the last battle outlive a battle.
/// </summary>
public sealed partial class KZGameBattleMgr : SingletonPtr<KZGameBattleMgr>
{
    const string DefaultBattle = "BT_0001";
    const string BlurPath = "BundleResources/ScenePrefab/BlurObject.prefab";
    const uint FixedSeed = 1988;

    /// <summary>The cutscene templates of this battle by path; null for a path that can't be loaded.</summary>
    readonly Dictionary<string, SceneObject?> _mActiveScenes = [];

    /// <summary>The battle's root object. Like the canvas, only set in a battle that the scripts have started.</summary>
    SceneObject? _pEntityRoot;

    Canvas? _pRootCanvas;
    SceneObject? _pBattleRoot;

    /// <summary>The effects that were there before the battle and survive it; null outside a battle.</summary>
    HashSet<KZGameCompositeEffect>? _earlierEffects;

    UIBattleHUD? _uiBattleHUD;

    public SDChapterBattle? pChapterBattleTrig { get; set; }

    /// <summary>Null between two rounds.</summary>
    public KZGameBattleRound? curRound { get; private set; }

    public KZGameBattleShowExpress battleShowExpress { get; } = new();

    /// <summary>The random generator for the rules of battles. It isn't seeded again for each battle.</summary>
    public MersenneTwister sharedRandom
    {
        get => field ??= new(KZBattleStatus.IsFixedRandSeed ? FixedSeed : (uint)WallClock.Source.GetLocalNow().TimeOfDay.TotalSeconds);
        internal set;
    }

    /// <summary>Draws the highlight around characters. Null in a scene without one.</summary>
    public KZStencilManager? stencilManager { get; private set; }

    /// <summary>The x and y of the place at which the battle is fought.</summary>
    public Vector2 enterBattleFocusPos { get; set; }

    /// <summary>Starts a battle for the scripts.</summary>
    /// <exception cref="InvalidOperationException">Something is missing. The caller has to call <see cref="AbandonBattle"/>.</exception>
    public void StartBattle(SceneObject? focus)
    {
        KZGameChapterBooter.SetChapterTikerEnable(false);
        KZBattleStatus.isBossBattle = false;
        KZSceneEventMgr.getInstance.SendSceneEvent(KZSceneEventType._SCENE_EVT_ENTER_BATTLE);
        KZBattleStatus.isInBattle = true;
        _pEntityRoot = new();
        KZEntityMgr.getInstance.OnChangeEntityRoot(_pEntityRoot);
        if (!focus) throw new InvalidOperationException("the object that marks its place is missing");
        LoadPosPrefab(focus.Transform.Position);
        OnEnterBattle();

        _pRootCanvas = UIManager.getInstance.CreateCanvas("Battle");
        if (!_pRootCanvas) throw new InvalidOperationException("the template of its canvas is missing");
        UIManager.getInstance.SwitchCanvas(_pRootCanvas);
        OpenScreens();
        _pEntityRoot.Add<KZGameBattleTiker>();
    }

    /// <summary>Ends a battle that the scripts have started. Their callbacks run last, so that they can start the next battle.</summary>
    public void StopBattle()
    {
        if (!_pEntityRoot) return;
        var finished = finishCallback;
        var standSlot = battlePosCallback;
        var attributes = changeAttrCallback;
        TakeDown();
        RefreshBattlePos(standSlot);
        RefreshCharacterAttr(attributes);
        if (finished is not null) CallScripts(finished);
    }

    /// <summary>Ends a battle that the scripts have started, without their callbacks. Also cleans up after a failed start.</summary>
    internal void AbandonBattle()
    {
        if (_pEntityRoot) TakeDown();
    }

    /// <summary>Puts the battle's stand slots into the scene and moves them to the place of the battle.</summary>
    /// <exception cref="InvalidOperationException">There is no complete template.</exception>
    internal void LoadPosPrefab(Vector3 focus)
    {
        if (!_pBattleRoot) _pBattleRoot = CreateStandTemplate();
        if (BattleArenaRoot && !KZBattleStatus.isDebugBattle)
        {
            enterBattleFocusPos = new(focus.x, focus.y);
            BattleArenaRoot.SetAgentPos(new(focus.x, focus.y, 0));
        }
        KZCameraManager.getInstance.TryEnableDebugCam();
        KZCameraManager.getInstance.RegCameraAgent(DirectorCamera.renderCamera, isFollowHero: false, KZCameraType._E_CAM_BATTLE);
        if (!ScreenBlurHelper.staticBlurMat) ResourcesLoad.LoadInstantiate(BlurPath);
    }

    /// <summary>Adds the characters and starts the opening show. Without a show the first turn starts at the next tick.</summary>
    public void OnEnterBattle()
    {
        ClearBattle();
        _earlierEffects = KZGameEffectMgr.getInstance.GetLive();
        _lUIAnalysis.Clear();
        _lDetailAnalysis.Clear();
        GeneratePlayers();
        NewOneRound();
        // Adds the buffs that the characters start with. Their first tick would do that too late for a battle without an opening show.
        foreach (var player in CopyBothSides()) player.buffContainer.Refresh();
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_START);
        battleShowExpress.OnReelFinish ??= OnShowReelFinishHandle;
        battleShowExpress.OnEnterBattle();
    }

    /// <summary>Opens the HUD and loads the marks for turns and targets.</summary>
    /// <exception cref="InvalidOperationException">There is no HUD.</exception>
    internal void OpenScreens()
    {
        _uiBattleHUD = UIManager.PushUI(UITypes._UI_BATTLE_HUD, isDirect: true) as UIBattleHUD;
        if (!_uiBattleHUD) throw new InvalidOperationException("its HUD is missing");
        InitCharacterStatusEffect();
        var highlight = SceneObject.Find("KZStencilManager");
        stencilManager = highlight ? highlight.Get<KZStencilManager>() : null;
    }

    public void NewOneRound()
    {
        KZBattleStatus.curRound++;
        curRound = new();
        curRound.StartRound();
    }

    /// <summary>Ends the fight, whether it was won, lost or broken off.</summary>
    public void OnExitBattle()
    {
        ClearBattle();
        // A cutscene that is broken off later would set the speed at which the battle was to go on.
        TimeScaleClip.LetGo();
        Time.Scale = 1;
        var boss = KZEntityMgr.getInstance.GetLevelBoss();
        if (boss) boss.reelEvents = (type, param) => battleShowExpress.OnReelActorEvent(type, param, boss, isSrc: false);
        pChapterBattleTrig = null;
    }

    /// <summary>Ends the battle, however it was started. The caller has to remove its entity root and its canvas.</summary>
    internal void LeaveBattle()
    {
        OnExitBattle();
        KZEntityMgr.getInstance.OnExitBattleScene();
        ReleaseCharacterStatusEffect();
        _uiBattleHUD = null;
        stencilManager = null;
        KZBattleStatus.isInBattle = false;
        KZSceneEventMgr.getInstance.SendSceneEvent(KZSceneEventType._SCENE_EVT_EXIT_BATTLE);
        var hero = KZEntityMgr.getInstance.GetHero();
        if (hero) hero.DoSetPixelDepth(isReset: true);
    }

    /// <summary>Called when an entity root is destroyed. If its battle is still running, the scene has been replaced.</summary>
    internal void OnRootLost(SceneObject root)
    {
        if (ReferenceEquals(root, _pEntityRoot)) TakeDown();
    }

    /// <summary>A new copy of a cutscene's template.</summary>
    /// <param name="goAttach">The copy's parent; null creates one with the name <paramref name="attachName"/>.</param>
    /// <param name="flip">Mirrors the cutscene, for a character on the right side.</param>
    /// <exception cref="InvalidOperationException">There is no such template.</exception>
    public Cutscene GetOrCreateCutscene(string path, SceneObject? goAttach, string? attachName, bool flip)
    {
        bool isKnown = _mActiveScenes.TryGetValue(path, out var template);
        // Levels use this cache as well, between battles, and assets may have been unloaded since the last use.
        bool isUnloaded = !template && !ReferenceEquals(template, null);
        if (!isKnown || isUnloaded)
            _mActiveScenes[path] = template = ResourcesLoad.LoadObject(path) as SceneObject;
        if (!template) throw new InvalidOperationException($"There is no cutscene {path}");

        if (!goAttach)
        {
            goAttach = KZEntityMgr.getInstance.CreateObject();
            if (!string.IsNullOrEmpty(attachName)) goAttach.Name = attachName;
        }
        var made = SceneObject.Copy(template);
        made.Transform.SetParent(goAttach.Transform, keepWorld: true);
        var cutscene = made.Get<Cutscene>();
        if (!cutscene)
        {
            SceneObject.Destroy(made);
            throw new InvalidOperationException($"The template {path} is no cutscene");
        }
        cutscene.SetFlip(flip);
        return cutscene;
    }

    SceneObject CreateStandTemplate()
    {
        string path = StandTemplatePath();
        var made = ResourcesLoad.LoadInstantiate(path);
        if (!made) throw new InvalidOperationException($"its template {path} is missing");
        made.Name = "Scene_Battle_Root";
        int[] slots = [.. Enumerable.Range(0, SlotsOfSide)];
        if (slots.All(slot => GetBattleStandPosAgent(slot, isLeft: true) && GetBattleStandPosAgent(slot, isLeft: false))) return made;
        // Without a delay, because its markers would otherwise still be registered at the next attempt.
        SceneObject.DestroyNow(made);
        throw new InvalidOperationException($"its template {path} lacks the marker of a stand slot");
    }

    static string StandTemplatePath()
    {
        if (KZBattleStatus.isDebugBattle) return "ScenePrefab/Scene_Battle_Root.prefab";
        if (KZBattleStatus.isLuaBattle) return "BundleResources/ScenePrefab/InScene_Battle_Pos_lua.prefab";
        return "BundleResources/ScenePrefab/InScene_Battle_Pos.prefab";
    }

    /// <summary>Resets everything that belongs to a single battle. Called before and after each one.</summary>
    void ClearBattle()
    {
        _nBattle++;
        EndOneRound(isDispatch: false);
        _lWaitSkills.Clear();
        DismissPlayers();
        battleShowExpress.OnExitBattle();
        if (_earlierEffects is not null) KZGameEffectMgr.getInstance.EndAllBut(_earlierEffects);
        _earlierEffects = null;
        CloseDropView();
        OnCancelSelectItem();
        _mActiveScenes.Clear();
        _mShowingPos.Clear();
        _isBattleOver = _bIsShowOnFinished = false;
        _lastActions.Clear();
        KZBattleStatus.ClearBattle();
    }

    /// <summary>Destroys what <see cref="StartBattle"/> has made.</summary>
    void TakeDown()
    {
        finishCallback = null;
        battlePosCallback = null;
        changeAttrCallback = null;
        LeaveBattle();
        KZEntityMgr.getInstance.ClearLuaBattleRemainsData();
        KZEntityFactory.getInstance.ClearPreCreateMonster();
        KZGameAttachedCharacterMgr.getInstance.ClearAttach();
        UIManager.getInstance.ClearAll();
        Discard(_pEntityRoot);
        _pEntityRoot = null;
        if (_pRootCanvas) Discard(_pRootCanvas.Object);
        _pRootCanvas = null;
        KZGameChapterBooter.SetChapterTikerEnable(true);
    }

    /// <summary>
    /// Destroys an object, which exists until the frame ends. It is switched off at once, so that its components and cutscenes run no
    /// further code.
    /// </summary>
    internal static void Discard(SceneObject? root)
    {
        if (!root) return;
        root.SetActive(false);
        SceneObject.Destroy(root);
    }
}
