using System.Linq;

namespace KZ;

// A state is requested, entered in the next tick, and updated from the tick after that.
public sealed partial class KZGameBattleRound
{
    /// <summary>The ticks in which Skilling doesn't look yet: an action needs some until it shows.</summary>
    const int SkillCheckDelay = 5;

    RoundState _nextRoundState, _lastRoundState;
    int _iSkillCheckDelay = SkillCheckDelay;

    /// <summary>The character that started the last turn.</summary>
    int _iLastPlayerId;

    /// <summary>It has been found out whether the character can act in this turn.</summary>
    bool _isTurnChecked;

    public RoundState curRoundState { get; private set; }

    public void SetRoundState(RoundState state) => _nextRoundState = state;

    /// <summary>Takes the turn from the acting character. False when it isn't about to act.</summary>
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
            case RoundState.OmitShow when !Battle.battleShowExpress.HasWaitTips(_first!.instanceId): SetRoundState(RoundState.NextRoundTurn); break;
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
        if (nRoundState == MoveIdle) CheckTurn();
    }

    void UpdateNewTurn()
    {
        // What the turn's start has moved decides which skills can be used.
        if (_bIsRoundFinished || nRoundState != MoveIdle) return;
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
        // Two turns in a row are one turn for the buffs.
        if (_first.instanceId == _iLastPlayerId) return true;
        _iLastPlayerId = _first.instanceId;
        _first.runData.OnStartPlayerTurn();
        KZBattleProcedures.TurnBegin(_first);
        return true;
    }

    /// <summary>Omits the turn of a character that is delayed or has nothing to do. A death breaks off any turn.</summary>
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

    /// <summary>Lists the skills that the character can use. Without one, a hero can still change places with a neighbour.</summary>
    bool HasValidRoundAction()
    {
        var data = _first!.runData;
        data.roundValidSkillList.Clear();
        foreach (var skill in data.skillDataList)
        {
            if (KZGameBattleHelper.IsSkillValidForStandpoint(skill, _first) && KZGameBattleHelper.IsSkillHasValidTarget(_first, skill))
                data.AddValidSkillID(skill.ID);
        }
        return data.roundValidSkillList.Count > 0 || (_first.isLeftSide && (HasNeighbour(-1) || HasNeighbour(data.iBulk)));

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

    void UpdateAction()
    {
        if (_bIsDoneRoundAction) SetRoundState(RoundState.Skilling);
        else OnPlayerDeadInActionState();
    }

    /// <summary>To be called when an item has had its effect.</summary>
    internal void OnItemUsed()
    {
        OnPlayerDeadInActionState();
        if (!IsTakingCommand) return;
        var skills = _first!.runData.roundValidSkillList;
        string[] before = [.. skills];
        HasValidRoundAction();
        if (!skills.SequenceEqual(before)) ResumeTurn();
    }

    /// <summary>Interrupts the turn when somebody has died before the action: by an item, or by a buff that wears off.</summary>
    void OnPlayerDeadInActionState()
    {
        if (curRoundState == RoundState.Action && CheckDeadPlayers()) StartDeadMove();
    }

    void UpdateSkilling()
    {
        if (_iSkillCheckDelay-- > 0) return;
        if (KZBattleStatus.isSkilling || KZBattleStatus.iBackingReelCount != 0 || KZBattleStatus.isHasCharacterMoving) return;
        if (nRoundState != MoveIdle) return;
        PutStagedOnSlots();
        if (CheckDeadPlayers()) StartDeadMove();
        else SetRoundState(RoundState.NextRoundTurn);
    }

    /// <summary>Waits until the dead are gone and the ranks are closed. A turn that an item has interrupted then goes on.</summary>
    void UpdateDeadMove()
    {
        if (_dieingList.Count > 0 || nRoundState != MoveIdle) return;
        if (_lastRoundState == RoundState.Action && _first && !_first.IsDeadState())
        {
            ResumeTurn();
            SetRoundState(RoundState.Action);
        }
        else SetRoundState(RoundState.NextRoundTurn);
    }

    /// <summary>Lets the character choose anew, because others stand or live now than when its turn began.</summary>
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
