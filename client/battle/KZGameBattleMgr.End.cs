using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Scripting;

namespace KZ;

// The end of a battle: the drops, the statistics, and the callbacks of the scripts.
public sealed partial class KZGameBattleMgr
{
    /// <summary>The path of the drop view's template below BundleResources/UI, and the name of its module.</summary>
    const string DropView = "Chapter/Action/UIActionBattleDrop";

    readonly List<KZBattleAnalysis> _lDetailAnalysis = [];
    readonly List<KZBattleDetailValue> _lUIAnalysis = [];
    LuaTable? _battleDropLuaTable;
    LuaFunction? _uiDropDestroyFunc;

    /// <summary>The callbacks that the scripts passed to <see cref="KZGameBattleBooter.StartBattle"/>.</summary>
    public Action? finishCallback { get; set; }

    /// <inheritdoc cref="finishCallback"/>
    public Action<int, int>? battlePosCallback { get; set; }

    /// <inheritdoc cref="finishCallback"/>
    public Action<int, string>? changeAttrCallback { get; set; }

    /// <summary>What each character did in the last battle. Read until the next battle or journey begins.</summary>
    public List<KZBattleAnalysis> DetailAnalysisData => _lDetailAnalysis;

    /// <summary>The rows of the result screen.</summary>
    public List<KZBattleDetailValue> UIAnalysisList => _lUIAnalysis;

    /// <summary>Called at the end of the opening and of the closing show.</summary>
    public void OnShowReelFinishHandle(bool isShowOn)
    {
        if (isShowOn)
        {
            _bIsShowOnFinished = true;
            InitShowingPos();
            return;
        }
        if (KZBattleStatus.isLuaBattle)
        {
            OpenDropView();
            return;
        }
        NotifyBattleOver(KZSysEventType.BATTLE_OVER_WIN);
        GameStateMgr.GoGameState(GameStateId.Level, withLoading: false);
    }

    /// <summary>
    /// Loads the pictures of the result screen while the closing show plays, so that the screen opens without a delay. Battles of the
    /// scripts have no result screen.
    /// </summary>
    internal void LoadResultPictures()
    {
        if (KZBattleStatus.isLuaBattle) return;
        var fallen = _lDetailAnalysis.Select(static record => KZCharacterHelper.GetCharacterModelByCID(record.sdCharID));
        var standing = _mSelfRoundPlayers.Values.Select(static player => player.runData.sdCharModel);
        foreach (string? path in fallen.Concat(standing).Select(static model => model?.PicturePath).Distinct())
        {
            if (!SDHelper.GetSDIsZeroString(path)) ResourcesLoad.AsyncLoad(path, typeof(Sprite), null, null);
        }
    }

    /// <summary>Called when the player has taken the drops. Ends a won battle of the scripts.</summary>
    public void OnClickGetBattleDrop()
    {
        if (!_pEntityRoot) return;
        CloseDropView();
        int battle = _nBattle;
        NotifyBattleOver(KZSysEventType.BATTLE_OVER_WIN);
        if (battle == _nBattle) StopBattle();
    }

    /// <summary>Collects the statistics and raises the event. After a victory it also ends the buffs that last for a battle.</summary>
    public void NotifyBattleOver(KZSysEventType type)
    {
        foreach (var player in CopyBothSides())
        {
            ListAnalysis(player.runData);
            // After a revival the enemies fight on, and need the buffs that end with a battle.
            if (type != KZSysEventType.BATTLE_OVER_LOSE) FinishPlayer(player.runData);
        }
        CombinAnalysis();
        KZSysEventMgr.PushEvent(type);
    }

    /// <summary>Stores the current slots of the party members, and passes them to the scripts.</summary>
    public static void RefreshBattlePos(Action<int, int>? callback)
    {
        if (callback is null) return;
        // Copied, because a script can change the party.
        foreach (var member in KZDataModelMgr.getInstance.CharacterModel.matesList.ToArray())
        {
            int slot = (int)member.runtimeData.battleStandPos;
            member.RefreshPos(slot);
            CallScripts(() => callback(member.iInstanceID, slot));
        }
    }

    /// <summary>Passes the HP and pressure of the party members to the scripts.</summary>
    public static void RefreshCharacterAttr(Action<int, string>? callback)
    {
        if (callback is null) return;
        foreach (var member in KZDataModelMgr.getInstance.CharacterModel.matesList.ToArray())
        {
            var runData = member.runtimeData;
            CallScripts(() => callback(member.iInstanceID, $"{runData.iCurHp}|{runData.iCurPressure}"));
        }
    }

    static void CallScripts(Action call)
    {
        try { call(); }
        catch (Exception fault) { Log.Exception(fault, "A script's function for the end of a battle"); }
    }

    /// <summary>Shows the drops; taking them ends the battle. Without drops, or if the view fails, the battle ends at once.</summary>
    void OpenDropView()
    {
        if (!SDHelper.GetSDIsZeroString(pChapterBattleTrig?.DropID) && TryOpenDropView(pChapterBattleTrig.ID)) return;
        OnClickGetBattleDrop();
    }

    bool TryOpenDropView(string battleId)
    {
        int battle = _nBattle;
        try
        {
            var template = ResourcesLoad.LoadObject($"BundleResources/UI/{DropView}", typeof(SceneObject)) as SceneObject;
            if (!template) throw new InvalidOperationException("Its template is missing");
            var shown = EngineUtils.AddChild(_pRootCanvas!.Object, template);
            var view = _battleDropLuaTable = ScriptView.New(DropView, shown);
            if (view == null) throw new InvalidOperationException("Its module makes no instance");
            _uiDropDestroyFunc = view["OnDestroy"] as LuaFunction;
            (view["OnInit"] as LuaFunction).SafeCall(view);
            // The script may have taken the drops already.
            if (battle == _nBattle) (view["Set"] as LuaFunction).SafeCall(view, battleId);
            return true;
        }
        catch (Exception fault)
        {
            Log.Exception(fault, DropView);
            // True if the script has taken the drops before it failed: the battle has ended then.
            return battle != _nBattle;
        }
    }

    void CloseDropView()
    {
        var view = _battleDropLuaTable;
        var destroy = _uiDropDestroyFunc;
        _battleDropLuaTable = null;
        _uiDropDestroyFunc = null;
        if (view == null) return;
        CallScripts(() => destroy.SafeCall(view));
        view.Dispose();
        if (destroy != null) destroy.Dispose();
    }

    /// <summary>Adds a character's statistics to the list, unless they are there already: a revived character can die again.</summary>
    void ListAnalysis(KZCharacterRunData runData)
    {
        if (runData.analysis is { } analysis && !_lDetailAnalysis.Contains(analysis)) _lDetailAnalysis.Add(analysis);
    }

    /// <summary>Ends the buffs and bonuses that a character has only for this battle. Does nothing the second time.</summary>
    void FinishPlayer(KZCharacterRunData runData)
    {
        if (_fighting.Remove(runData)) runData.OnFinishBattle();
    }

    /// <summary>Makes the rows of the result screen: three for each character, each against the total of its side.</summary>
    void CombinAnalysis()
    {
        _lUIAnalysis.Clear();
        foreach (var record in _lDetailAnalysis)
        {
            Add(KZBattleDetailValue.ValueType.Damage, KZAnalysisType._ANALYSIS_HURT);
            Add(KZBattleDetailValue.ValueType.Receive, KZAnalysisType._ANALYSIS_BE_HURT);
            Add(KZBattleDetailValue.ValueType.Heal, KZAnalysisType._ANALYSIS_DO_HEAL);

            void Add(KZBattleDetailValue.ValueType shown, KZAnalysisType type)
            {
                float total = _lDetailAnalysis.Where(other => other.isLeft == record.isLeft).Sum(other => other.GetAnalysisValue(type));
                _lUIAnalysis.Add(new(shown, record.GetAnalysisValue(type), total, record.name, record.sdCharID, record.isLeft));
            }
        }
    }
}
