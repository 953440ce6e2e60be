using System.Linq;

namespace KZ;

// The state machine of a turn. A requested state is entered in the next tick and updated from the tick after that.
public sealed partial class KZGameBattleRound
{
    /// <summary>The ticks before Skilling first checks whether the action has ended, because an action needs some to begin.</summary>
    const int SkillCheckDelay = 5;

    RoundState _nextRoundState, _lastRoundState;
    int _iSkillCheckDelay = SkillCheckDelay;

    /// <summary>The instance id of the character that had the last turn.</summary>
    int _iLastPlayerId;

    /// <summary>Whether <see cref="CheckTurn"/> has run in this turn.</summary>
    bool _isTurnChecked;

    public RoundState curRoundState { get; private set; }

    public void SetRoundState(RoundState state) => _nextRoundState = state;

    /// <summary>Ends the turn without an action, at the price of an action point. False when no character is about to act.</summary>
    public bool OmitActionRound()
    {
        if (!IsTakingCommand) return false;
        _bIsDoneRoundAction = true;
        UseCurActionPoint();
        SetRoundState(RoundState.OmitShow);
        return true;
    }

    void TickRoundState()
    {
        if (curRoundState == _nextRoundState)
        {
            UpdateState();
            return;
        }
        _lastRoundState = curRoundState;
        curRoundState = _nextRoundState;
        EnterState();
    }

    void EnterState()
    {
        switch (curRoundState)
        {
            case RoundState.NewTurn: EnterNewTurn(); break;
            case RoundState.OmitShow: EnterOmitShow(); break;
            case RoundState.Action: _bIsDoneRoundAction = false; break;
            case RoundState.Skilling: _iSkillCheckDelay = SkillCheckDelay; break;
            case RoundState.NextRoundTurn: RemoveLastTurnPlayer(); break;
        }
    }

    void UpdateState()
    {
        switch (curRoundState)
        {
            case RoundState.NewTurn: UpdateNewTurn(); break;
            case RoundState.OmitShow: UpdateOmitShow(); break;
            case RoundState.Action: UpdateAction(); break;
            case RoundState.Skilling: UpdateSkilling(); break;
            case RoundState.DeadMove: UpdateDeadMove(); break;
            case RoundState.NextRoundTurn: UpdateNextRoundTurn(); break;
        }
    }

    void EnterNewTurn()
    {
        roundActionIndex++;
        KZBattleStatus.isAiRunCurRound = false;
        _isTurnChecked = false;
        if (!ActiveNewPlayer())
        {
            _bIsRoundFinished = true;
            return;
        }
        Battle.battleShowExpress.OnRoundTurn(_first);
        if (_moveState == MoveState.Idle) CheckTurn();
    }

    void UpdateNewTurn()
    {
        // The start of a turn can move characters, and which skills can be used depends on their slots.
        if (_bIsRoundFinished || _moveState != MoveState.Idle) return;
        if (!_isTurnChecked) CheckTurn();
        else if (Battle.battleShowExpress.IsCameraTurnning) return;
        else if (CheckDeadPlayers()) StartDeadMove();
        else SetRoundState(RoundState.Action);
    }

    /// <summary>Chooses the character that acts next. False when there is none.</summary>
    bool ActiveNewPlayer()
    {
        Logger.LogDetailChannel(LoggerChannel.Battle, "ActiveOnePlayer cur plays{0} without dead", _battlePlayers.Count);
        if (_battlePlayers.Count == 0) return false;
        _battlePlayers.SortStable(KZGameBattleHelper.CompareBattleSpeed);
        _first = _curPlayer = _battlePlayers[0];
        // Buffs and passive skills only run at the first of several turns in a row.
        if (_first.instanceId == _iLastPlayerId) return true;
        _iLastPlayerId = _first.instanceId;
        _first.runData.OnStartPlayerTurn();
        KZBattleProcedures.TurnBegin(_first);
        return true;
    }

    /// <summary>
    /// Skips the turn of a character that the ability OmitAction has stopped, or that has no possible action. If the start of the turn
    /// has killed a character, the turn is broken off.
    /// </summary>
    void CheckTurn()
    {
        _isTurnChecked = true;
        if (_first!.runData.iDelayActionCount > 0)
        {
            UseCurActionPoint();
            _first.runData.UseDelayActionCount();
            SetRoundState(RoundState.OmitShow);
        }
        else if (!HasValidRoundAction())
        {
            UseCurActionPoint();
            Logger.LogDetailChannel(LoggerChannel.Battle, "no valid skill and op, the omit it");
            SetRoundState(RoundState.OmitShow);
        }
        if (CheckDeadPlayers()) StartDeadMove();
    }

    /// <summary>Updates the list of usable skills. True if it has one, or if the character is a hero that can change places.</summary>
    bool HasValidRoundAction()
    {
        var data = _first!.runData;
        data.roundValidSkillList.Clear();
        foreach (var skill in data.skillDataList)
        {
            if (KZGameBattleHelper.IsSkillValidForStandpoint(skill, _first) && KZGameBattleHelper.IsSkillHasValidTarget(_first, skill))
                data.AddValidSkillID(skill.ID);
        }
        if (data.roundValidSkillList.Count > 0) return true;
        return _first.isLeftSide && (HasNeighbour(-1) || HasNeighbour(data.iBulk));

        bool HasNeighbour(int offset)
        {
            var neighbour = Battle.GetRoundPlayer(data.battleStandPos + offset, isLeft: true, isContainBulk: true);
            return neighbour && CanSwitch(_first, neighbour);
        }
    }

    void EnterOmitShow()
    {
        BattleTip.Fire(SDHelper.GetSDConfigValueString("DefaultOmit"), _first);
        _bIsDoneRoundAction = true;
    }

    void UpdateOmitShow()
    {
        if (!Battle.battleShowExpress.HasWaitTips(_first!.instanceId)) SetRoundState(RoundState.NextRoundTurn);
    }

    void UpdateAction()
    {
        if (_bIsDoneRoundAction) SetRoundState(RoundState.Skilling);
        else OnPlayerDeadInActionState();
    }

    /// <summary>Called after the triggers of an item have run.</summary>
    internal void OnItemUsed()
    {
        OnPlayerDeadInActionState();
        if (!IsTakingCommand) return;
        var skills = _first!.runData.roundValidSkillList;
        string[] before = [.. skills];
        HasValidRoundAction();
        if (!skills.SequenceEqual(before)) ResumeTurn();
    }

    /// <summary>Interrupts the turn if a character has died before the action: by an item, or by a buff that wears off.</summary>
    void OnPlayerDeadInActionState()
    {
        if (curRoundState == RoundState.Action && CheckDeadPlayers()) StartDeadMove();
    }

    void UpdateSkilling()
    {
        if (_iSkillCheckDelay-- > 0) return;
        if (KZBattleStatus.isSkilling || KZBattleStatus.iBackingReelCount != 0 || KZBattleStatus.isHasCharacterMoving) return;
        if (_moveState != MoveState.Idle) return;
        PutStagedOnSlots();
        if (CheckDeadPlayers()) StartDeadMove();
        else SetRoundState(RoundState.NextRoundTurn);
    }

    /// <summary>Waits until the others have closed ranks. Then a turn that was interrupted before its action goes on.</summary>
    void UpdateDeadMove()
    {
        if (_dieingList.Count > 0 || _moveState != MoveState.Idle) return;
        if (_lastRoundState == RoundState.Action && _first && !_first.IsDeadState())
        {
            ResumeTurn();
            SetRoundState(RoundState.Action);
        }
        else SetRoundState(RoundState.NextRoundTurn);
    }

    /// <summary>Lets the character choose its action again. Deaths and moves can change which skills it can use.</summary>
    void ResumeTurn()
    {
        roundActionIndex++;
        KZBattleStatus.isAiRunCurRound = false;
        HasValidRoundAction();
    }

    void UpdateNextRoundTurn()
    {
        if (_curPlayer && !Battle.battleShowExpress.IsPlayedAllTips) return;
        _curPlayer = null;
        if (!Battle.IsBattleOver) SetRoundState(RoundState.NewTurn);
    }

    void RemoveLastTurnPlayer()
    {
        if (!_curPlayer || _curPlayer.IsDeadState()) return;
        _curPlayer.runData.OnFinishPlayerTurn();
        if (_curPlayer.runData.iActionPoint > 0) return;
        _battlePlayers.Remove(_curPlayer);
        _finishedPlayers.Add(_curPlayer);
    }
}
