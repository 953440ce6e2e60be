using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

// Characters change their slots when the ranks close after a death, when two change places, and when an ability pushes somebody.
// All moves that are planned together end together.
public sealed partial class KZGameBattleRound
{
    /// <summary>The values of <see cref="nRoundState"/>.</summary>
    const int MoveIdle = 0, Moving = 1, MoveDone = 2;

    /// <summary>Why characters move.</summary>
    const int DeadMove = 1, SwitchMove = 2, SkillMove = 3;

    /// <summary>The types of a <see cref="BattleRoundMoveAgent"/>.</summary>
    const int WalkAgent = 1, OffsetAgent = 2, InsertAgent = 3;

    readonly List<BattleRoundMoveAgent> _lMovingAgents = [];
    readonly HashSet<int> _hSetMovingChars = [];
    readonly List<KZCharacterBase> _lWorkingList = [];

    /// <summary>The actors of a skill that got a new slot in it.</summary>
    readonly List<KZCharacterBase> _staged = [];

    int _nMoveType;

    /// <summary>0 nobody moves, 1 somebody does, 2 all have arrived in this tick.</summary>
    public int nRoundState { get; private set; }

    /// <summary>The skill's cutscene has given the sign for the moves that the skill causes.</summary>
    public bool IsDoMovingRePosition { get; set; }

    /// <summary>The side, true for the left one, that somebody is just joining: his first buffs run before he has his slot.</summary>
    internal bool? JoinedSide { get; set; }

    /// <summary>
    /// Whether somebody of the side has yet to reach its slot. Until then an ability can't move anybody there, since it would plan with
    /// slots that are being left.
    /// </summary>
    /// <param name="toNewSlots">Leaves out those who keep their slots.</param>
    public bool IsSideMoving(bool isLeft, bool toNewSlots = false) =>
        JoinedSide == isLeft || _lMovingAgents.Exists(agent => agent.moveChar!.isLeftSide == isLeft && (!toNewSlots || agent.ChangesSlot));

    /// <summary>
    /// Plans a move to the slot that lies so far behind, or with a negative offset before, the character's. With 0 it moves to the middle
    /// of its slots, after a change of size.
    /// </summary>
    public void DoOffsetMoving(KZCharacterBase character, int offset)
    {
        if (!IsFighting(character) || (offset == 0 && _hSetMovingChars.Contains(character.instanceId))) return;
        Logger.LogLineChannel(LoggerChannel.Battle, "Start DoOffsetMoving");
        _nMoveType = SkillMove;
        character.runData.SetWaitBattlePosition(character.runData.battleStandPos + offset);
        SlideUnlessStaged(character, OffsetAgent);
    }

    /// <summary>
    /// Moves the character past so many neighbours, which take its place: towards the back, or with a negative offset towards the front.
    /// Does nothing while its side is moving.
    /// </summary>
    /// <param name="hasSkillReturn">The cutscene that takes the character back from a skill brings it to its new slot.</param>
    public void DoInsertMoving(KZCharacterBase character, int offset, bool hasSkillReturn)
    {
        if (offset == 0 || !IsFighting(character) || character.runData.battleStandPos < 0 || IsSideMoving(character.isLeftSide)) return;
        Logger.LogLineChannel(LoggerChannel.Battle, "Start DoInsertMoving{0}", offset);
        PlanInsert(character, offset);
        if (_lWorkingList.Count == 0) return;

        _nMoveType = SkillMove;
        foreach (var neighbour in _lWorkingList)
        {
            Logger.LogLineChannel(LoggerChannel.Battle, "pTargetMoving DoInsertMoving{0}", neighbour.runData.waitSetBattleStandPos);
            SlideUnlessStaged(neighbour, InsertAgent, character);
        }
        if (hasSkillReturn) SlideUnlessStaged(character, InsertAgent);
        else Slide(character, InsertAgent);
    }

    /// <summary>Starts to move a character.</summary>
    /// <param name="duration">In seconds. With 0 the character stays where it is, but takes its new slot.</param>
    public void CreateMoveAgent(KZCharacterBase character, Vector3 destination, float duration, float speed, int moveType)
    {
        var agent = Battle.GetCachedMoveAgent(character, destination, duration, speed, moveType);
        agent.Init();
        _lMovingAgents.Add(agent);
        if (!_hSetMovingChars.Add(character.instanceId)) Logger.LogBreak("CreateMoveAgent repeat");
        nRoundState = Moving;
    }

    /// <summary>Lets those who are left close ranks.</summary>
    public void DoDeadMoving()
    {
        Logger.LogLineChannel(LoggerChannel.Battle, "Start Dead Moving");
        _nMoveType = DeadMove;
        nRoundState = Moving;
        ConfirmDoDeadMove(Battle.SelfRoundPlayers.Values);
        ConfirmDoDeadMove(Battle.EnemyRoundPlayers.Values);
    }

    /// <summary>Brings a character that stands on no slot back into its side, behind all others, who close ranks.</summary>
    public void DoJoinMoving(KZCharacterBase character)
    {
        if (!IsFighting(character)) return;
        _nMoveType = SkillMove;
        int free = ConfirmDoDeadMove(SideOf(character), isWalking: false);
        character.runData.SetWaitBattlePosition(free);
        Slide(character, OffsetAgent);
    }

    /// <summary>
    /// Brings the imprisoned of an idle side back, behind the others. Without a buff that releases them the battle would never end.
    /// </summary>
    internal void ReleaseImprisoned()
    {
        bool isReleasing = false;
        foreach (var one in Battle.SelfRoundPlayers.Values.Concat(Battle.EnemyRoundPlayers.Values))
        {
            var data = one.runData;
            if (data.battleStandPos >= 0 || !Battle.IsSideIdle(one.isLeftSide)) continue;
            Logger.LogLineChannel(LoggerChannel.Battle, "{0} is released, because nobody of its side has acted for too long", one.Name);
            // Keeps them in their old order while the side closes ranks.
            data.battleStandPos = data.lastBattleStandPos + KZGameBattleMgr.SlotsOfSide;
            data.lastBattleStandPos = KZGameBattleStandPos._E_POS_INVALID;
            isReleasing = true;
        }
        if (isReleasing) DoDeadMoving();
    }

    /// <summary>Moves the source to the target's place, and everybody from there on towards the source's old place.</summary>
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
        // Towards the back it ends where the target has ended.
        DoOffsetMoving(source, to - from + (to > from ? target.runData.iBulk - source.runData.iBulk : 0));
        _nMoveType = SwitchMove;
    }

    static IEnumerable<KZCharacterBase> SideOf(KZCharacterBase character) =>
        (character.isLeftSide ? Battle.SelfRoundPlayers : Battle.EnemyRoundPlayers).Values;

    /// <summary>False for the dead that have left, whom a buff can still name as its source.</summary>
    internal static bool IsFighting(KZCharacterBase character) => Battle.GetRoundPlayer(character.instanceId) == character;

    /// <summary>The imprisoned change places with nobody.</summary>
    static bool CanSwitch(KZCharacterBase source, KZCharacterBase target) =>
        target && target != source && target.isLeftSide == source.isLeftSide && !target.IsDeadState() &&
        source.runData.battleStandPos >= 0 && target.runData.battleStandPos >= 0;

    void UpdateRePositonStatePlayers(float dt)
    {
        if (nRoundState == MoveIdle) IsDoMovingRePosition = false;
        // A skill's cutscene tells when the moves belong into the picture. What an item or a buff has moved goes at once.
        else if (_nMoveType == SkillMove && ReleasedSkill is not null && !IsDoMovingRePosition) return;
        else if (nRoundState == MoveDone) EndMoves();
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
        if (_lMovingAgents.Count == 0) nRoundState = MoveDone;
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
        nRoundState = MoveIdle;
        if (_nMoveType == SwitchMove) SetRoundState(RoundState.NextRoundTurn);
        else if (_nMoveType == SkillMove && curRoundState == RoundState.Action && !_bIsDoneRoundAction) ResumeTurn();
    }

    /// <summary>Gives everybody the first free slot, from the front on. Returns the slot that is free behind them.</summary>
    int ConfirmDoDeadMove(IEnumerable<KZCharacterBase> side, bool isWalking = true)
    {
        int free = 0;
        foreach (var character in side.Where(static one => one.runData.battleStandPos >= 0).OrderBy(static one => one.runData.battleStandPos))
        {
            var data = character.runData;
            data.SetWaitBattlePosition(free);
            free += data.iBulk;
            if (data.waitSetBattleStandPos == data.battleStandPos) continue;
            float duration = Slide(character, WalkAgent);
            if (isWalking && duration > 0) character.MoveByDir(character.isLeftSide ? 1 : -1, 0, 0, 1);
        }
        return free;
    }

    /// <summary>Lists the neighbours that the character passes, and gives everybody its slot to come.</summary>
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

    /// <summary>The place of the slot that the character has been given. When the scene is gone, it is where the character stands.</summary>
    static Vector3 PlaceOf(KZCharacterBase character)
    {
        var slot = Battle.GetBattleStandPosAgent(character.runData.waitSetBattleStandPos, character.isLeftSide, character.runData.iBulk);
        return slot ? slot.Transform.Position : character.Transform.Position;
    }

    /// <summary>An actor of the running skill only takes its new slot: the skill itself brings it there in the end.</summary>
    /// <inheritdoc cref="Slide"/>
    void SlideUnlessStaged(KZCharacterBase character, int agentType, KZCharacterBase? pacer = null)
    {
        if (ReleasedSkill is { } skill && skill.IsTakingPart(character))
        {
            CreateMoveAgent(character, Vector3.Zero, 0, 0, agentType);
            _staged.Add(character);
        }
        else Slide(character, agentType, pacer);
    }

    /// <summary>For those whose slot has changed when they were already on their way back.</summary>
    void PutStagedOnSlots()
    {
        foreach (var character in _staged)
            if (!character.IsDeadState() && character.runData.battleStandPos >= 0) character.Transform.Position = PlaceOf(character);
        _staged.Clear();
    }

    /// <summary>Moves a character from where it stands to the slot that it was given. Returns the seconds that this takes.</summary>
    /// <param name="pacer">Whose speed decides how long it takes; null for the character's own.</param>
    float Slide(KZCharacterBase character, int agentType, KZCharacterBase? pacer = null)
    {
        var place = PlaceOf(character);
        float distance = (place - character.Transform.Position).Length;
        int speed = (pacer ? pacer : character).iMoveSpeed;
        float duration = speed > 0 ? distance / speed : 0;
        CreateMoveAgent(character, place, duration, character.iMoveSpeed, agentType);
        return duration;
    }
}
