using Engine;

namespace KZ;

// The ways out of a battle.
public sealed partial class UIBattleHUD
{
    /// <summary>The player has paid for a revival, which the battle hasn't allowed yet.</summary>
    bool _isRevivalWaiting;

    /// <summary>The player has called the fight off, which waits until the opening or the skill has been shown.</summary>
    bool _isExitWaiting;

    [Message] public void OnExitBattle() => systemPanel.SetActive(true);
    [Message] public void OnClickBackBattle() => systemPanel.SetActive(false);

    /// <summary>Ends the battle like a win.</summary>
    [Message]
    public void OnClickExitBattle()
    {
        systemPanel.SetActive(false);
        _isExitWaiting = true;
        TryExit();
    }

    void OnBattleEndWin(KZSysEventCtx? ctx) => DoBattleFinish(true);

    void OnBattleEndLose(KZSysEventCtx? ctx)
    {
        if (UIManager.PushUI(UITypes._UI_LEVELEVENT_BATTLE_LOOSE, isDirect: true) is UIBattleFailed view)
            view.Set(BuyRevival, () => DoBattleFinish(false));
    }

    void BuyRevival()
    {
        if (KZLocalData.bagCurrency.lCoin >= SDHelper.GetSDConfigValueInt("ReviveCurrency"))
        {
            _isRevivalWaiting = true;
            return;
        }
        UIAlert.Show(LocalizationHelper.GetLocalDict("_MONEY_NOTENOUGH"), UIAlert.AlertType.OneButton, _ => DoBattleFinish(false),
            align: TextAnchor.UpperCenter);
    }

    void TryExit()
    {
        if (!_isExitWaiting) return;
        Battle.ForceExitGame();
        _isExitWaiting = !Battle.IsBattleOver;
    }

    void TryRevive()
    {
        if (_isRevivalWaiting && Battle.ReliveHeros()) _isRevivalWaiting = false;
    }

    /// <summary>A lost battle of the scripts ends here. A won one ends when the drops are taken, and the Battle state leaves by itself.</summary>
    void DoBattleFinish(bool isBattleWin)
    {
        CloseMe();
        if (!KZBattleStatus.isLuaBattle) KZLevelController.getInstance.FinishBattle(isBattleWin);
        else if (!isBattleWin) Battle.StopBattle();
    }
}
