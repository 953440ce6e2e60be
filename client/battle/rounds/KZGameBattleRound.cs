using System.Collections.Generic;

namespace KZ;

/// <summary>
/// One round of a battle: all living characters take turns, the fastest first, until none has action points left. The round decides
/// who acts and when; <see cref="KZGameBattleSkill"/> decides what an action does.
/// </summary>
public sealed partial class KZGameBattleRound
{
    /// <summary>The characters that still have a turn in this round.</summary>
    List<KZCharacterBase> _battlePlayers = [];

    /// <summary>The characters that have used up their action points.</summary>
    readonly List<KZCharacterBase> _finishedPlayers = [];

    /// <summary>The character that acts; null once it has released its skill.</summary>
    KZCharacterBase? _first;

    KZCharacterBase? _curPlayer;

    /// <summary>Whether the character has acted in this turn, or has lost the turn.</summary>
    bool _bIsDoneRoundAction;

    bool _bIsRoundFinished;

    /// <summary>The character whose turn it is; null between turns.</summary>
    public KZCharacterBase? curPlayer => _curPlayer ? _curPlayer : null;

    /// <summary>The skill of this turn until it has finished.</summary>
    internal KZGameBattleSkill? ReleasedSkill { get; private set; }

    /// <summary>The number of turns that this round has started. A turn that is resumed after a death or a move counts again.</summary>
    public int roundActionIndex { get; private set; }

    public bool IsRoundFinish => _moveState == MoveState.Idle && _bIsRoundFinished && _dieingList.Count == 0;

    /// <summary>Whether the character whose turn it is can be given a command now.</summary>
    public bool IsTakingCommand
    {
        get
        {
            if (curRoundState != RoundState.Action || _nextRoundState != RoundState.Action) return false;
            if (_bIsDoneRoundAction || Battle.IsBattleOver) return false;
            if (_moveState != MoveState.Idle || Battle.SkillPendingCount > 0) return false;
            return _first && !_first.IsDeadState();
        }
    }

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    /// <summary>Adds all characters of the battle, and gives each one its action points and its speed for this round.</summary>
    public void StartRound()
    {
        _battlePlayers.AddRange(Battle.SelfRoundPlayers.Values);
        _battlePlayers.AddRange(Battle.EnemyRoundPlayers.Values);
        _nextRoundState = RoundState.NewTurn;

        var addition = ReadSpeedAddition();
        foreach (var player in _battlePlayers)
        {
            if (addition is var (least, most))
                player.runData.AdditionalSpeed += RandomHelper.MTRandomFloat(least, most, Battle.sharedRandom);
            player.runData.OnResetRound();
        }
    }

    public void TickRound(float dt)
    {
        TickRoundState();
        DoRemoveDeadPlayers();
        UpdateRePositonStatePlayers(dt);
    }

    /// <summary>Drops the turns that are left, and puts characters that are still moving on their new slots.</summary>
    public void EndWholeRound(bool isDispatch)
    {
        _battlePlayers.Clear();
        foreach (var agent in _lMovingAgents)
            if (agent.moveChar) Arrive(agent);
        _lMovingAgents.Clear();
    }

    public void OnSkillWillFinish(KZGameBattleSkill skill)
    {
        if (skill == ReleasedSkill) ReleasedSkill = null;
    }

    /// <summary>Queues the skill that the context names, with its source and targets.</summary>
    /// <returns>False when the round doesn't take a command now; then nothing has changed.</returns>
    public bool ReleaseSkill(KZBattleSkillContext skillCtx)
    {
        if (!IsTakingCommand) return false;
        if (SDBattleSkill.GetElement(skillCtx.sSkillId ?? "") is { } row) skillCtx.sSkillId = row.ID;
        ReviseAOETargets(skillCtx);
        TakeAction();
        ReleasedSkill = new() { skillContex = skillCtx };
        ResetContext(skillCtx);
        _first = null;
        Logger.LogLineChannel(LoggerChannel.Battle, "========ReleaseSkill===={0}=", skillCtx.sSkillId);
        return true;
    }

    /// <summary>Lets the acting character change places with another one of its side.</summary>
    /// <inheritdoc cref="ReleaseSkill"/>
    public bool DoSwitchPos(KZCharacterBase target)
    {
        if (!IsTakingCommand || !CanSwitch(_first!, target)) return false;
        TakeAction();
        DoSwitchPosMoving(_first!, target);
        return true;
    }

    /// <inheritdoc cref="ReleaseSkill"/>
    public bool DoPass()
    {
        if (!IsTakingCommand) return false;
        TakeAction();
        return true;
    }

    /// <summary>The range of the random number that each round adds to a character's speed; null for an empty or faulty setting.</summary>
    static (float Least, float Most)? ReadSpeedAddition()
    {
        const string Key = "SpeedRandomAddition";
        string cell = SDHelper.GetSDConfigValueString(Key);
        try
        {
            if (BattleCells.Floats(cell) is [var least, var most] && least <= most) return (least, most);
        }
        catch (BattleCellException)
        {
            // Logged below, like a cell with a wrong count of numbers.
        }
        if (cell != "") Logger.LogErr($"SDConfig, {Key}: '{cell}' is no range");
        return null;
    }

    void TakeAction()
    {
        _bIsDoneRoundAction = true;
        Battle.NoteAction(_first!.isLeftSide);
        UseCurActionPoint();
    }

    void UseCurActionPoint() => _first!.UseActionPoint(0);

    /// <summary>
    /// For an area skill, replaces the chosen target by all characters on the skill's target slots. The last slot comes first, and the
    /// caster at the end.
    /// </summary>
    static void ReviseAOETargets(KZBattleSkillContext skillContext)
    {
        var source = Battle.GetRoundPlayer(skillContext.iSourceId);
        if (!source || source.runData.GetSkillDataByID(skillContext.sSkillId ?? "") is not { AoeTag: 1 } skill) return;
        if (skillContext.iTargetsId is not [int chosen, ..]) return;
        var target = Battle.GetRoundPlayer(chosen);
        var side = target && target.entityType == KZEntityType.Monster ? Battle.EnemyRoundPlayers : Battle.SelfRoundPlayers;

        List<int> hit = [];
        foreach (int position in KZGameBattleHelper.TargetPositions(skill))
        {
            var slot = KZGameBattleHelper.GetSDBattlePosition(position);
            foreach (var player in side.Values)
            {
                if (hit.Contains(player.instanceId) || !KZGameBattleHelper.IsCharacterInBattlePos(slot, player)) continue;
                hit.Insert(0, player.instanceId);
                break;
            }
        }
        if (hit.Remove(source.instanceId)) hit.Add(source.instanceId);
        skillContext.iTargetsId = [.. hit];
    }

    static void ResetContext(KZBattleSkillContext skillCtx)
    {
        skillCtx.selfShapedCharacter = 0;
        skillCtx.isStart = true;
        skillCtx.isEnd = false;
        skillCtx.skillHitTag = KZSkillHitType.Miss;
        skillCtx.spawnCharacters = null;
    }
}
