using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

// What a battle does in each frame: it ticks the round and the running skill, and checks whether the battle is over.
public sealed partial class KZGameBattleMgr
{
    /// <summary>When a side hasn't acted for this many rounds, its imprisoned characters are released.</summary>
    const int MostIdleRounds = 10;

    /// <summary>The released skills. The first one is running.</summary>
    readonly List<KZGameBattleSkill> _lWaitSkills = [];

    bool _bIsShowOnFinished, _isBattleOver;

    /// <summary>The last round in which the left side (true) and the right side (false) acted.</summary>
    readonly Dictionary<bool, int> _lastActions = [];

    /// <summary>Changes with every battle. Methods compare it after calls that can end the battle.</summary>
    int _nBattle;

    /// <summary>True once the battle is lost, won or called off, until a revival.</summary>
    public bool IsBattleOver => _isBattleOver;

    public int SkillPendingCount => _lWaitSkills.Count;

    public void AppendSkill(KZGameBattleSkill skill) => _lWaitSkills.Add(skill);

    public void OnTickBattle(float dt)
    {
        int battle = _nBattle;
        battleShowExpress.ExecShowCmd();
        battleShowExpress.ExecTipCmds();
        if (!_bIsShowOnFinished)
        {
            KZBattleStatus.isHasCharacterMoving = true;
            return;
        }
        TickRounds(dt);
        if (battle == _nBattle) TickSkill(dt);
        if (battle == _nBattle) CheckBattleOver();
    }

    /// <summary>Drops the current round, if there is one.</summary>
    public void EndOneRound(bool isDispatch)
    {
        curRound?.EndWholeRound(isDispatch);
        curRound = null;
    }

    /// <summary>Calls the fight off: it ends like a won one. Ignored during a skill or the opening show, and after the battle.</summary>
    public void ForceExitGame()
    {
        if (_isBattleOver || KZBattleStatus.isSkilling || !battleShowExpress.IsShowingOnFinished) return;
        _isBattleOver = true;
        battleShowExpress.OnBattleWinOverEvent();
    }

    internal void NoteAction(bool isLeft) => _lastActions[isLeft] = KZBattleStatus.curRound;

    internal bool IsSideIdle(bool isLeft) => KZBattleStatus.curRound > _lastActions.GetValueOrDefault(isLeft) + MostIdleRounds;

    void TickRounds(float dt)
    {
        if (curRound is not { } round)
        {
            if (_isBattleOver || _mSelfRoundPlayers.Count == 0 || _mEnemyRoundPlayers.Count == 0) return;
            NewOneRound();
            curRound!.ReleaseImprisoned();
            if (_uiBattleHUD) _uiBattleHUD.UpdateRound();
            return;
        }
        round.TickRound(dt);
        if (round == curRound && round.IsRoundFinish) EndOneRound(isDispatch: true);
    }

    void TickSkill(float dt)
    {
        if (_lWaitSkills is not [var skill, ..]) return;
        if (!skill.isEnteredSkill) skill.EnterBattleSkill();
        skill.TickBattleSkill(dt);
        if (!skill.IsShouldFinish) return;
        skill.ExitBattleSkill();
        curRound?.OnSkillWillFinish(skill);
        _lWaitSkills.Remove(skill);
    }

    /// <summary>Ends the battle if a side is empty, but not before the last skill has ended and its characters have returned.</summary>
    void CheckBattleOver()
    {
        if (_isBattleOver || KZBattleStatus.isSkilling || KZBattleStatus.iBackingReelCount > 0) return;
        bool isLost = _mSelfRoundPlayers.Count == 0;
        if (!isLost && _mEnemyRoundPlayers.Count > 0) return;
        // Set first, because the calls below can revive the heroes, or end this battle and start the next one.
        _isBattleOver = true;
        if (isLost) NotifyBattleOver(KZSysEventType.BATTLE_OVER_LOSE);
        else battleShowExpress.OnBattleWinOverEvent();
    }
}
