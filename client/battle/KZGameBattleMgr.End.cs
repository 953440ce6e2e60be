using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Scripting;

namespace KZ;

// The end of a battle: the drops, the statistics, and what the scripts are told.
public sealed partial class KZGameBattleMgr
{
    /// <summary>The path of the drop view's template below BundleResources/UI, and the name of its module.</summary>
    const string DropView = "Chapter/Action/UIActionBattleDrop";

    readonly List<KZBattleAnalysis> _lDetailAnalysis = [];
    readonly List<KZBattleDetailValue> _lUIAnalysis = [];
    LuaTable? _battleDropLuaTable;
    LuaFunction? _uiDropDestroyFunc;

    /// <summary>The functions that the scripts gave for this battle.</summary>
    public Action? finishCallback { get; set; }

    /// <inheritdoc cref="finishCallback"/>
    public Action<int, int>? battlePosCallback { get; set; }

    /// <inheritdoc cref="finishCallback"/>
    public Action<int, string>? changeAttrCallback { get; set; }

    /// <summary>What each character did in the last battle. Read until the next one starts.</summary>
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
    /// Loads the pictures of the result screen while the closing show plays, so that the screen opens at once. The scripts' battles have none.
    /// </summary>
    internal void LoadResultPictures()
    {
        if (KZBattleStatus.isLuaBattle) return;
        var fallen = _lDetailAnalysis.Select(static record => KZCharacterHelper.GetCharacterModelByCID(record.sdCharID));
        var standing = _mSelfRoundPlayers.Values.Select(static player => player.runData.sdCharModel);
        foreach (string? path in fallen.Concat(standing).Select(static model => model?.PicturePath).Distinct())
        {
            if (SDHelper.GetSDIsZeroString(path)) continue;
            ResourcesLoad.AsyncLoad(path, typeof(Sprite), static (picture, _) => Warming.Prepare(picture as Sprite), null);
        }
    }

    /// <summary>The player has taken the drops: the battle of the scripts is won and over.</summary>
    public void OnClickGetBattleDrop()
    {
        if (!_pEntityRoot) return;
        CloseDropView();
        int battle = _nBattle;
        NotifyBattleOver(KZSysEventType.BATTLE_OVER_WIN);
        if (battle == _nBattle) StopBattle();
    }

    /// <summary>Closes the statistics of the fighters and raises the event, unless it is None.</summary>
    public void NotifyBattleOver(KZSysEventType type)
    {
        foreach (var player in _mSelfRoundPlayers.Values.Concat(_mEnemyRoundPlayers.Values))
        {
            ListAnalysis(player.runData);
            // After a revival the enemies fight on, and need the buffs that end with a battle.
            if (type != KZSysEventType.BATTLE_OVER_LOSE) FinishPlayer(player.runData);
        }
        CombinAnalysis();
        KZSysEventMgr.PushEvent(type);
    }

    /// <summary>Stores where the party members stand now, and tells the scripts.</summary>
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

    /// <summary>Tells the scripts the HP and pressure of the party members.</summary>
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

    /// <summary>Shows the drops, which the player takes through the scripts. Without drops, or if the view fails, they count as taken.</summary>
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
            return battle != _nBattle;
        }
    }

    void CloseDropView()
    {
        var (view, destroy) = (_battleDropLuaTable, _uiDropDestroyFunc);
        _battleDropLuaTable = null;
        _uiDropDestroyFunc = null;
        if (view == null) return;
        CallScripts(() => destroy.SafeCall(view));
        view.Dispose();
        if (destroy != null) destroy.Dispose();
    }

    /// <summary>Once a battle, also when the fighter dies, is revived and dies again.</summary>
    void ListAnalysis(KZCharacterRunData runData)
    {
        if (runData.analysis is { } analysis && !_lDetailAnalysis.Contains(analysis)) _lDetailAnalysis.Add(analysis);
    }

    /// <summary>Ends what lasts only for a battle.</summary>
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
