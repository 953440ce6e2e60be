using Engine;

namespace KZ;

/// <summary>Fights a battle in place. The chain goes on when it is won; a lost one ends the run.</summary>
public sealed class KZLevelBattle : KZLevelEventBase
{
    SDLevelBattle _battle = null!;
    bool _isFighting, _isWon;

    protected override void OnInit()
    {
        _battle = Need(SDLevelBattle.GetElement(sNextID));
        KZGameBattleMgr.getInstance.pChapterBattleTrig = SDChapterBattle.GetElement(_battle.BattleID);
        KZLevelController.getInstance.finishBattleCallback = OnBattleFinish;
        GameStateMgr.GoGameState(GameStateId.Battle, withLoading: false);
        _isFighting = true;
    }

    /// <summary>The level has been switched on again. A battle that could not start has reported no result.</summary>
    protected override void EnableStep()
    {
        if (!_isFighting) return;
        Logger.LogErr($"{nameof(KZLevelBattle)} {sNextID}: the battle has no result");
        DoNext(null);
    }

    /// <summary>Opens the result view, which had to wait until the level's screens are shown again.</summary>
    protected override void UpdateView()
    {
        base.UpdateView();
        if (!_isWon) return;
        _isWon = false;
        var drops = KZLevelTriggerHelper.RandomDropPackList(_battle.DropPackID);
        var view = CreateUIScript<UIBalanceBattle>(UITypes._UI_LEVELEVENT_BATTLE_WIN);
        if (view)
        {
            view.Set(drops, TakeDrops);
            return;
        }
        Logger.LogErr($"{nameof(KZLevelBattle)} {sNextID}: there is no result view");
        TakeDrops();

        void TakeDrops()
        {
            KZLevelTriggerHelper.ProcessGetDrop(drops);
            GoOn();
        }
    }

    void OnBattleFinish(bool isWin)
    {
        _isFighting = false;
        if (!isWin) KZLevelTriggerHelper.ProcessLevelOver();
        else if (_battle.Balance == 0) GoOn();
        else
        {
            _isWon = true;
            InvalidView();
        }
    }

    void GoOn() => DoNext(_battle.NextType, _battle.NextID, _battle.PreEffect);
}
