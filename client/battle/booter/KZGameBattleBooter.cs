using System;
using System.Collections.Generic;
using Engine;
using Scripting;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>
/// The scripts' way into a battle. They call <see cref="InitCamera"/>, <see cref="AttachHero"/> for each hero,
/// <see cref="AttachMonster"/> if they have models to reuse, and then <see cref="StartBattle"/>.
/// </summary>
public static class KZGameBattleBooter
{
    const string DefaultBattle = "BTBoss_01";

    static State s_state = new();

    static KZGameBattleBooter() => Game.Ended += static () => s_state = new();

    /// <summary>The scripts' functions by key. They are forgotten when the Lua state ends, so the next one can register its own.</summary>
    public static Dictionary<string, Action<string>> battleLuaStrCallbacks
    {
        get => s_state.StringCallbacks;
        set => s_state.StringCallbacks = value;
    }

    /// <inheritdoc cref="battleLuaStrCallbacks"/>
    public static Dictionary<string, Action<SceneObject>> battleLuaObjCallbacks
    {
        get => s_state.ObjectCallbacks;
        set => s_state.ObjectCallbacks = value;
    }

    /// <inheritdoc cref="battleLuaStrCallbacks"/>
    public static Dictionary<string, Func<string, string>> battleLuaStringFuncs
    {
        get => s_state.StringFunctions;
        set => s_state.StringFunctions = value;
    }

    public static SceneObject? s_pBattleCenterObject { get => s_state.BattleCentre; set => s_state.BattleCentre = value; }
    public static SceneObject? s_pFocusObject { get => s_state.Focus; set => s_state.Focus = value; }

    /// <summary>1 from the first <see cref="StartBattle"/> on, whether that battle started or not.</summary>
    public static int s_nBattleTag { get => s_state.Tag; set => s_state.Tag = value; }

    /// <exception cref="ArgumentException">The key is taken.</exception>
    public static void SetStringCallback(string key, Action<string> callback)
    {
        WatchScripts();
        battleLuaStrCallbacks.Add(key, callback);
    }

    /// <inheritdoc cref="SetStringCallback"/>
    public static void SetGameObjectCallback(string key, Action<SceneObject> callback)
    {
        WatchScripts();
        battleLuaObjCallbacks.Add(key, callback);
    }

    /// <inheritdoc cref="SetStringCallback"/>
    public static void SetStringFunction(string key, Func<string, string> function)
    {
        WatchScripts();
        battleLuaStringFuncs.Add(key, function);
    }

    /// <summary>Names the objects to which the cutscenes of the opening refer as "battleCenter" and "focusCenter".</summary>
    public static void SetBattleRefObject(SceneObject? battleCentre, SceneObject? focus)
    {
        s_pBattleCenterObject = battleCentre;
        s_pFocusObject = focus;
    }

    public static void InitCamera()
    {
        KZBattleStatus.isLuaBattle = true;
        KZCameraManager.getInstance.CreateReelCamera();
    }

    /// <inheritdoc cref="KZEntityFactory.AttachHero"/>
    public static void AttachHero(
        SceneObject? go, int sdCharId, int dataInstID, string? uniqueID, int battlePos, float[]? attrs, bool isMain)
    {
        var hero = KZEntityFactory.getInstance.AttachHero(go, sdCharId, dataInstID, uniqueID, battlePos, attrs, isMain);
        if (hero) KZGameAttachedCharacterMgr.getInstance.AddCharacter(hero);
    }

    /// <summary>Hands over models for the battle's monsters, which take them in this order.</summary>
    public static void AttachMonster(SceneObject?[] models)
    {
        foreach (var model in models) KZEntityFactory.getInstance.AddPreCreateMonster(model);
    }

    /// <summary>Starts the battle. One that fails to start is logged and leaves nothing behind; its functions are never called.</summary>
    /// <param name="chapterBattleId">The key of an <see cref="SDChapterBattle"/> row.</param>
    /// <param name="focus">Where the battle takes place.</param>
    /// <param name="finished">Called last, when nothing is left of the battle.</param>
    /// <param name="standSlot">Called with the instance id and the last stand slot of each party member.</param>
    /// <param name="attributes">Called with the instance id of each party member, and its HP and pressure as "250|30".</param>
    public static void StartBattle(
        string? chapterBattleId, SceneObject? focus, Action? finished, Action<int, int>? standSlot, Action<int, string>? attributes)
    {
        s_nBattleTag = 1;
        if (KZBattleStatus.isInBattle)
        {
            Logger.LogErr($"Battle {chapterBattleId} can't start: another one is running");
            return;
        }
        WatchScripts();
        KZBattleStatus.isLuaBattle = true;
        // Domains that are bought in a battle outside a level are lost with it, so each one begins with a new purse.
        if (!KZBattleStatus.IsInLevel) KZLocalData.bagCurrency.Clear();
        var battle = KZGameBattleMgr.getInstance;
        battle.pChapterBattleTrig = SDChapterBattle.GetElement(string.IsNullOrEmpty(chapterBattleId) ? DefaultBattle : chapterBattleId);
        battle.finishCallback = finished;
        battle.battlePosCallback = standSlot;
        battle.changeAttrCallback = attributes;
        try
        {
            battle.StartBattle(focus);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"Battle {chapterBattleId} can't start");
            battle.AbandonBattle();
        }
    }

    public static void OnClickGetBattleDrop() => KZGameBattleMgr.getInstance.OnClickGetBattleDrop();

    /// <param name="item">The scripts' own record of the item; null when none is picked any more.</param>
    public static void OnClickBagItem(LuaTable? item) => KZGameBattleMgr.getInstance.OnClickBagItem(item);

    public static void OnBeginDragBagItem(LuaTable? item) { }

    public static void OnEndDragBagItem() { }

    /// <summary>Registers <see cref="OnScriptsEnded"/> with the current Lua state, unless that has been done.</summary>
    static void WatchScripts()
    {
        var scripts = LuaScriptMgr.Instance.luaState;
        if (scripts == null || ReferenceEquals(scripts, s_state.Scripts)) return;
        s_state.Scripts = scripts;
        scripts.Ended += OnScriptsEnded;
    }

    static void OnScriptsEnded()
    {
        battleLuaStrCallbacks = [];
        battleLuaObjCallbacks = [];
        battleLuaStringFuncs = [];
        s_state.Scripts = null;
        if (Game.Running) KZGameBattleMgr.getInstance.AbandonBattle();
    }

    sealed class State
    {
        public Dictionary<string, Action<string>> StringCallbacks = [];
        public Dictionary<string, Action<SceneObject>> ObjectCallbacks = [];
        public Dictionary<string, Func<string, string>> StringFunctions = [];
        public SceneObject? BattleCentre, Focus;
        public int Tag;
        public LuaState? Scripts;
    }
}
