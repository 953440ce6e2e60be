using System;
using static KZ.KZGameBattleStandPos;

namespace KZ;

// Who stands where. A side that is still moving moves nobody else, because slots that are being left can't be planned with.
public static partial class KZBattleAbility
{
    const int SlotCount = 4;

    /// <summary>Pushes the character past so many neighbours: to the back, or with a negative number to the front.</summary>
    static void DoKnockMove(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier) =>
        Battle.curRound?.DoInsertMoving(target, BattleCells.Int(param), hasSkillReturn: true);

    /// <summary>Pushes the character back by a drawn number of places, at most the longer row of neighbours on either side.</summary>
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

    /// <summary>The character stays in the picture, but covers no slot until it is released.</summary>
    static void DoPrision(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        var runData = target.runData;
        if (runData.battleStandPos == _E_POS_INVALID || !CanMove(target.isLeftSide)) return;
        runData.lastBattleStandPos = runData.battleStandPos;
        runData.battleStandPos = _E_POS_INVALID;
    }

    /// <summary>The character takes its slot again. If others stand there, they close ranks, and it stands behind them.</summary>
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

    /// <summary>The slots of a side that nobody needs. The imprisoned need theirs as well.</summary>
    static int RoomOf(bool isLeft)
    {
        int room = SlotCount;
        foreach (var (_, character) in isLeft ? Battle.SelfRoundPlayers : Battle.EnemyRoundPlayers) room -= character.runData.iBulk;
        return room;
    }
}
