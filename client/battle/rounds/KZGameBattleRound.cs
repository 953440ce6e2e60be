using System.Collections.Generic;

namespace KZ;

/// <summary>
/// One round of a battle: everybody who lives acts in turn, the fastest first, until no one has action points left. The round paces the
/// turns; what an action does is decided by <see cref="KZGameBattleSkill"/>.
/// </summary>
public sealed partial class KZGameBattleRound
{
    /// <summary>Those who still have a turn in this round. The first one acts next.</summary>
    List<KZCharacterBase> _battlePlayers = [];

    /// <summary>Those who have used up their action points.</summary>
    readonly List<KZCharacterBase> _finishedPlayers = [];

    /// <summary>The character that acts; null once it has released its skill.</summary>
    KZCharacterBase? _first;

    KZCharacterBase? _curPlayer;

    /// <summary>The action of this turn has been taken.</summary>
    bool _bIsDoneRoundAction;

    bool _bIsRoundFinished;

    /// <summary>Whose turn it is; null between turns.</summary>
    public KZCharacterBase? curPlayer => _curPlayer ? _curPlayer : null;

    /// <summary>The skill of this turn until it has finished.</summary>
    internal KZGameBattleSkill? ReleasedSkill { get; private set; }

    /// <summary>The turns that were started in this round. A turn that goes on after the field has changed counts again.</summary>
    public int roundActionIndex { get; private set; }

    public bool IsRoundFinish => nRoundState == MoveIdle && _bIsRoundFinished && _dieingList.Count == 0;

    /// <summary>Whether the round would take a command now: the character has yet to act, and nobody is moving.</summary>
    public bool IsTakingCommand =>
        curRoundState == RoundState.Action && _nextRoundState == RoundState.Action && !_bIsDoneRoundAction && nRoundState == MoveIdle &&
        _first && !_first.IsDeadState() && Battle.SkillPendingCount == 0 && !Battle.IsBattleOver;

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    /// <summary>Takes everybody in, and gives them their action points and the speed of this round.</summary>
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

    /// <summary>Whoever is still moving arrives at once.</summary>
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

    /// <summary>The range of what chance adds to everybody's speed in each round. Null when the setting is empty or faulty.</summary>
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
            // Logged below, like every other fault.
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

    /// <summary>An area skill hits everybody who stands on its target slots: the last slot first, and the source at the end.</summary>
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
