using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

// Moves characters to other slots: when a side closes ranks after a death, when two characters change places, and when an ability
// pushes a character.
public sealed partial class KZGameBattleRound
{
    /// <summary>The values of <see cref="nRoundState"/>.</summary>
    enum MoveState
    {
        Idle = 0,
        Moving = 1,

        /// <summary>All characters have arrived. The next tick returns to Idle.</summary>
        Arrived = 2,
    }

    enum MoveCause { None, Death, ChangeOfPlaces, Ability }

    /// <summary>The values of <see cref="BattleRoundMoveAgent.moveType"/>.</summary>
    enum AgentType { CloseRanks = 1, Offset = 2, Insert = 3 }

    readonly List<BattleRoundMoveAgent> _lMovingAgents = [];

    /// <summary>The instance ids of the characters that have an agent.</summary>
    readonly HashSet<int> _hSetMovingChars = [];

    /// <summary>The neighbours that a character moves past; only used while that move is planned.</summary>
    readonly List<KZCharacterBase> _lWorkingList = [];

    /// <summary>The characters that got a new slot while they were taking part in the running skill's cutscene.</summary>
    readonly List<KZCharacterBase> _staged = [];

    MoveState _moveState;

    /// <summary>The cause of the newest move.</summary>
    MoveCause _moveCause;

    /// <summary>0: no character is moving; 1: at least one is; 2: all have arrived, and the next tick returns to 0.</summary>
    public int nRoundState => (int)_moveState;

    /// <summary>Whether the characters that the running skill has pushed may move now. The skill's cutscene decides when.</summary>
    public bool IsDoMovingRePosition { get; set; }

    /// <summary>
    /// The side of a character that is just being summoned (true: left); null otherwise. Its first buffs run before it has a slot, so
    /// they must not move other characters of that side.
    /// </summary>
    internal bool? JoinedSide { get; set; }

    /// <summary>
    /// Whether a character of the side hasn't reached its slot yet. Until then abilities move no other character there, because the
    /// slots that they would plan with are about to change.
    /// </summary>
    /// <param name="toNewSlots">Ignores characters that only move within their own slots, after a change of size.</param>
    public bool IsSideMoving(bool isLeft, bool toNewSlots = false) =>
        JoinedSide == isLeft || _lMovingAgents.Exists(agent => agent.moveChar!.isLeftSide == isLeft && (!toNewSlots || agent.ChangesSlot));

    /// <summary>
    /// Moves the character by N slots: to the back, or with a negative offset to the front. With 0 it moves to the middle of its
    /// own slots, after a change of size.
    /// </summary>
    public void DoOffsetMoving(KZCharacterBase character, int offset)
    {
        if (!IsFighting(character) || (offset == 0 && _hSetMovingChars.Contains(character.instanceId))) return;
        Logger.LogLineChannel(LoggerChannel.Battle, "Start DoOffsetMoving");
        _moveCause = MoveCause.Ability;
        character.runData.SetWaitBattlePosition(character.runData.battleStandPos + offset);
        SlideUnlessStaged(character, AgentType.Offset);
    }

    /// <summary>
    /// Moves the character past N neighbours, which take its place: towards the back, or with a negative offset towards the front.
    /// Does nothing while its side is moving.
    /// </summary>
    /// <param name="hasSkillReturn">If the character takes part in the running skill, the skill's cutscene brings it to its slot.</param>
    public void DoInsertMoving(KZCharacterBase character, int offset, bool hasSkillReturn)
    {
        if (offset == 0 || !IsFighting(character) || character.runData.battleStandPos < 0 || IsSideMoving(character.isLeftSide)) return;
        Logger.LogLineChannel(LoggerChannel.Battle, "Start DoInsertMoving{0}", offset);
        PlanInsert(character, offset);
        if (_lWorkingList.Count == 0) return;

        _moveCause = MoveCause.Ability;
        foreach (var neighbour in _lWorkingList)
        {
            Logger.LogLineChannel(LoggerChannel.Battle, "pTargetMoving DoInsertMoving{0}", neighbour.runData.waitSetBattleStandPos);
            SlideUnlessStaged(neighbour, AgentType.Insert, character);
        }
        if (hasSkillReturn) SlideUnlessStaged(character, AgentType.Insert);
        else Slide(character, AgentType.Insert);
    }

    /// <summary>Starts to move a character.</summary>
    /// <param name="duration">In seconds. With 0 the character stays where it is, but takes its new slot.</param>
    public void CreateMoveAgent(KZCharacterBase character, Vector3 destination, float duration, float speed, int moveType)
    {
        var agent = Battle.GetCachedMoveAgent(character, destination, duration, speed, moveType);
        agent.Init();
        _lMovingAgents.Add(agent);
        if (!_hSetMovingChars.Add(character.instanceId)) Logger.LogBreak("CreateMoveAgent repeat");
        _moveState = MoveState.Moving;
    }

    /// <summary>Makes both sides close ranks, so that the slots in front of each character are filled.</summary>
    public void DoDeadMoving()
    {
        Logger.LogLineChannel(LoggerChannel.Battle, "Start Dead Moving");
        _moveCause = MoveCause.Death;
        _moveState = MoveState.Moving;
        ConfirmDoDeadMove(Battle.SelfRoundPlayers.Values);
        ConfirmDoDeadMove(Battle.EnemyRoundPlayers.Values);
    }

    /// <summary>Gives a character that was imprisoned a slot again: the rest of its side closes ranks, and it moves behind them.</summary>
    public void DoJoinMoving(KZCharacterBase character)
    {
        if (!IsFighting(character)) return;
        _moveCause = MoveCause.Ability;
        int free = ConfirmDoDeadMove(SideOf(character), isWalking: false);
        character.runData.SetWaitBattlePosition(free);
        Slide(character, AgentType.Offset);
    }

    /// <summary>
    /// Releases the characters that the ability Prison holds, if their side hasn't acted for many rounds. They line up behind the others.
    /// Otherwise a battle in which no buff releases them would never end.
    /// </summary>
    internal void ReleaseImprisoned()
    {
        bool isReleasing = false;
        foreach (var one in Battle.SelfRoundPlayers.Values.Concat(Battle.EnemyRoundPlayers.Values))
        {
            var data = one.runData;
            if (data.battleStandPos >= 0 || !Battle.IsSideIdle(one.isLeftSide)) continue;
            Logger.LogLineChannel(LoggerChannel.Battle, "{0} is released, because nobody of its side has acted for too long", one.Name);
            // Slots beyond the last one, so that the released stay in their old order and behind the others when the side closes ranks.
            data.battleStandPos = data.lastBattleStandPos + KZGameBattleMgr.SlotsOfSide;
            data.lastBattleStandPos = KZGameBattleStandPos._E_POS_INVALID;
            isReleasing = true;
        }
        if (isReleasing) DoDeadMoving();
    }

    /// <summary>Moves the source to the target's slot. The target and those between them move up towards the source's old slot.</summary>
    public void DoSwitchPosMoving(KZCharacterBase source, KZCharacterBase target)
    {
        Logger.LogLineChannel(LoggerChannel.Battle, "Start DoSwitchPosMoving");
        var (from, to) = (source.runData.battleStandPos, target.runData.battleStandPos);
        foreach (var passed in SideOf(source))
        {
            var slot = passed.runData.battleStandPos;
            if (slot >= to && slot < from) DoOffsetMoving(passed, source.runData.iBulk);
            else if (slot > from && slot <= to) DoOffsetMoving(passed, -source.runData.iBulk);
        }
        int offset = to - from;
        // A move to the back ends at the last slot that the target has filled.
        if (to > from) offset += target.runData.iBulk - source.runData.iBulk;
        DoOffsetMoving(source, offset);
        _moveCause = MoveCause.ChangeOfPlaces;
    }

    static IEnumerable<KZCharacterBase> SideOf(KZCharacterBase character) =>
        (character.isLeftSide ? Battle.SelfRoundPlayers : Battle.EnemyRoundPlayers).Values;

    /// <summary>False for a character that has died and left the battle. A buff can still have it as its source.</summary>
    internal static bool IsFighting(KZCharacterBase character) => Battle.GetRoundPlayer(character.instanceId) == character;

    /// <summary>Imprisoned characters have no slot, so they can't change places.</summary>
    static bool CanSwitch(KZCharacterBase source, KZCharacterBase target)
    {
        if (!target || target == source || target.isLeftSide != source.isLeftSide || target.IsDeadState()) return false;
        return source.runData.battleStandPos >= 0 && target.runData.battleStandPos >= 0;
    }

    void UpdateRePositonStatePlayers(float dt)
    {
        if (_moveState == MoveState.Idle)
        {
            IsDoMovingRePosition = false;
            return;
        }
        // Moves that a skill causes wait for a signal of its cutscene. Those that an item or a buff causes begin at once.
        if (_moveCause == MoveCause.Ability && ReleasedSkill is not null && !IsDoMovingRePosition) return;
        if (_moveState == MoveState.Arrived) EndMoves();
        else MoveAgents(dt);
    }

    void MoveAgents(float dt)
    {
        for (int i = _lMovingAgents.Count - 1; i >= 0; i--)
        {
            var agent = _lMovingAgents[i];
            agent.UpdateAgent(dt);
            KZBattleStatus.isHasCharacterMoving = true;
            if (!agent.IsDone) continue;

            _lMovingAgents.RemoveAt(i);
            Arrive(agent);
        }
        if (_lMovingAgents.Count == 0) _moveState = MoveState.Arrived;
    }

    void Arrive(BattleRoundMoveAgent agent)
    {
        var character = agent.moveChar!;
        character.StopMove();
        character.runData.DoSetWaitBattlePosition();
        // Not the agent's destination, because the character can have changed its size on the way.
        if (agent.moveDuration > 0) character.Transform.Position = PlaceOf(character);
        character.DoSetPixelDepth(isReset: false);
        _hSetMovingChars.Remove(character.instanceId);
        Battle.OnDetachMoveAgent(agent);
    }

    void EndMoves()
    {
        _moveState = MoveState.Idle;
        if (_moveCause == MoveCause.ChangeOfPlaces) SetRoundState(RoundState.NextRoundTurn);
        else if (_moveCause == MoveCause.Ability && curRoundState == RoundState.Action && !_bIsDoneRoundAction) ResumeTurn();
    }

    /// <summary>Closes the gaps between the characters of a side, from the front. Returns the first free slot behind them.</summary>
    /// <param name="isWalking">Whether the characters play their walking animation.</param>
    int ConfirmDoDeadMove(IEnumerable<KZCharacterBase> side, bool isWalking = true)
    {
        int free = 0;
        foreach (var character in side.Where(static one => one.runData.battleStandPos >= 0).OrderBy(static one => one.runData.battleStandPos))
        {
            var data = character.runData;
            data.SetWaitBattlePosition(free);
            free += data.iBulk;
            if (data.waitSetBattleStandPos == data.battleStandPos) continue;
            float duration = Slide(character, AgentType.CloseRanks);
            if (isWalking && duration > 0) character.MoveByDir(character.isLeftSide ? 1 : -1, 0, 0, 1);
        }
        return free;
    }

    /// <summary>Collects the neighbours that the character moves past, and sets the new slots of all of them.</summary>
    void PlanInsert(KZCharacterBase character, int offset)
    {
        _lWorkingList.Clear();
        var data = character.runData;
        data.ReSetWaitBattlePosition();
        var front = data.battleStandPos;
        var behind = front + data.iBulk;
        for (; offset > 0; offset--)
        {
            var neighbour = Battle.GetRoundPlayer(behind, character.isLeftSide, isContainBulk: false);
            if (!neighbour) break;
            neighbour.runData.SetWaitBattlePosition(data.waitSetBattleStandPos);
            data.SetWaitBattlePosition(data.waitSetBattleStandPos + neighbour.runData.iBulk);
            behind += neighbour.runData.iBulk;
            _lWorkingList.Add(neighbour);
        }
        for (; offset < 0 && front > 0; offset++)
        {
            var neighbour = Battle.GetRoundPlayer(front - 1, character.isLeftSide, isContainBulk: true);
            if (!neighbour) break;
            front = neighbour.runData.battleStandPos;
            data.SetWaitBattlePosition(front);
            neighbour.runData.SetWaitBattlePosition(front + data.iBulk);
            _lWorkingList.Add(neighbour);
        }
    }

    /// <summary>The position of the character's new slot; its current position when the scene with the slots is gone.</summary>
    static Vector3 PlaceOf(KZCharacterBase character)
    {
        var slot = Battle.GetBattleStandPosAgent(character.runData.waitSetBattleStandPos, character.isLeftSide, character.runData.iBulk);
        return slot ? slot.Transform.Position : character.Transform.Position;
    }

    /// <summary>
    /// Moves a character to its new slot. One that takes part in the running skill stays where it is, because the skill's cutscene takes
    /// it to the slot.
    /// </summary>
    /// <inheritdoc cref="Slide"/>
    void SlideUnlessStaged(KZCharacterBase character, AgentType agentType, KZCharacterBase? pacer = null)
    {
        if (ReleasedSkill is { } skill && skill.IsTakingPart(character))
        {
            CreateMoveAgent(character, Vector3.Zero, duration: 0, speed: 0, (int)agentType);
            _staged.Add(character);
        }
        else Slide(character, agentType, pacer);
    }

    /// <summary>Corrects the positions of characters that were already on their way back from the skill when their slot changed.</summary>
    void PutStagedOnSlots()
    {
        foreach (var character in _staged)
            if (!character.IsDeadState() && character.runData.battleStandPos >= 0) character.Transform.Position = PlaceOf(character);
        _staged.Clear();
    }

    /// <summary>Moves a character from its current position to its new slot. Returns the duration in seconds.</summary>
    /// <param name="pacer">The character whose speed decides the duration; null for the moving one.</param>
    float Slide(KZCharacterBase character, AgentType agentType, KZCharacterBase? pacer = null)
    {
        var place = PlaceOf(character);
        float distance = (place - character.Transform.Position).Length;
        int speed = (pacer ? pacer : character).iMoveSpeed;
        float duration = speed > 0 ? distance / speed : 0;
        CreateMoveAgent(character, place, duration, character.iMoveSpeed, (int)agentType);
        return duration;
    }
}
