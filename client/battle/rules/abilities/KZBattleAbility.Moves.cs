using System;
using static KZ.KZGameBattleStandPos;

namespace KZ;

// Abilities that move characters to other slots. They do nothing on a side that is still moving, because its slots are about to change.
public static partial class KZBattleAbility
{
    const int SlotCount = KZGameBattleMgr.SlotsOfSide;

    /// <summary>Pushes the character past N neighbours: to the back, or with a negative number to the front.</summary>
    static void DoKnockMove(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier) =>
        Battle.curRound?.DoInsertMoving(target, BattleCells.Int(param), hasSkillReturn: true);

    /// <summary>
    /// Pushes the character back by a random number of places. The parameter limits that number, and so do the neighbours on the side with
    /// more of them.
    /// </summary>
    static void DoShuffle(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        int most = BattleCells.Int(param);
        if (most < 0) throw new BattleCellException(param, "a distance can't be negative");
        int inFront = 0, behind = 0;
        int slot = (int)target.runData.battleStandPos;
        while (IsTaken(slot - inFront - 1, target.isLeftSide)) inFront++;
        while (IsTaken(slot + behind + 1, target.isLeftSide)) behind++;

        int places = RandomHelper.MTRandomInt(0, Math.Min(Math.Max(inFront, behind), most) + 1, Battle.sharedRandom);
        Battle.curRound?.DoInsertMoving(target, places, hasSkillReturn: true);
    }

    /// <summary>Imprisons the character: it stays visible, but covers no slot until it is released.</summary>
    static void DoPrision(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        var runData = target.runData;
        if (runData.battleStandPos == _E_POS_INVALID || !CanMove(target.isLeftSide)) return;
        runData.lastBattleStandPos = runData.battleStandPos;
        runData.battleStandPos = _E_POS_INVALID;
    }

    /// <summary>Releases an imprisoned character to its old slot or, if that is taken, to the end of its side, which closes ranks.</summary>
    static void DoRelease(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        var runData = target.runData;
        if (runData.battleStandPos != _E_POS_INVALID || !CanMove(target.isLeftSide)) return;
        int old = (int)runData.lastBattleStandPos;
        runData.lastBattleStandPos = _E_POS_INVALID;
        if (!IsTaken(old, target.isLeftSide) && !IsTaken(old + runData.iBulk - 1, target.isLeftSide))
        {
            runData.SetBattlePosition(old);
            return;
        }

        Battle.curRound!.DoJoinMoving(target);
    }

    static bool CanMove(bool isLeft) => Battle.curRound is { } round && !round.IsSideMoving(isLeft);

    static bool IsTaken(int slot, bool isLeft) => slot is >= 0 and < SlotCount && Battle.GetRoundPlayer(slot, isLeft, isContainBulk: true);

    /// <summary>The number of free slots on a side. Those of imprisoned characters aren't free.</summary>
    static int RoomOf(bool isLeft)
    {
        int room = SlotCount;
        foreach (var (_, character) in isLeft ? Battle.SelfRoundPlayers : Battle.EnemyRoundPlayers) room -= character.runData.iBulk;
        return room;
    }
}
