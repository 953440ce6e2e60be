using Engine;

namespace KZ;

// The ways out of a battle.
public sealed partial class UIBattleHUD
{
    /// <summary>True from the player's choice to revive the heroes until the battle allows it.</summary>
    bool _isRevivalWaiting;

    /// <summary>True from the player's choice to leave until the battle allows it: not during its opening, nor during a skill.</summary>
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
        // If it is still being asked whether to call the fight off, the question would lie over the alert.
        systemPanel.SetActive(false);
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

    /// <summary>
    /// Closes the HUD and ends the battle, unless it is a won battle of the scripts: that one ends when the player takes the drops.
    /// </summary>
    void DoBattleFinish(bool isBattleWin)
    {
        CloseMe();
        if (!KZBattleStatus.isLuaBattle) KZLevelController.getInstance.FinishBattle(isBattleWin);
        else if (!isBattleWin) Battle.StopBattle();
    }
}
