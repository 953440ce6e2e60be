using System.Collections.Generic;
using static KZ.KZGameBattleStandPos;

namespace KZ;

// Abilities that bring further characters into the battle.
public static partial class KZBattleAbility
{
    /// <summary>Brings one monster of a pack to the source's side, behind the last one there.</summary>
    static void DoSummon(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        if (BattleCells.Texts(param) is not [var pack, _]) throw new BattleCellException(param, "DoSummon() error parameter length");
        if (!source || RoomOf(source.isLeftSide) < 1 || DrawMonster(pack) is not { } row) return;

        int slot = SlotCount;
        while (slot > 0 && !IsTaken(slot - 1, source.isLeftSide)) slot--;
        // An imprisoned character covers no slot, but needs one again when it is released.
        int bulk = KZCharacterRunData.BulkOf(row);
        if (bulk > RoomOf(source.isLeftSide) || slot + bulk > SlotCount) return;
        // No character has to make room, so those that only move within their own slots don't matter.
        if (Battle.curRound is not { } round || round.IsSideMoving(source.isLeftSide, toNewSlots: true)) return;
        var summoned = Battle.SpawnBattlePlayer(source, row.ID, (KZGameBattleStandPos)slot, playSpawnReel: true);
        if (!summoned) return;
        source.runData.summonedList.Add(summoned.instanceId);
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_SUMMON);
    }

    /// <summary>Kills the characters that the source has summoned, unless a shield absorbs the damage.</summary>
    static void DoDeSummon(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        const int All = 1, Surplus = 10;
        if (BattleCells.Int(param) != All || !source) return;
        // Copied, because a death can cause another summoning.
        foreach (int id in source.runData.summonedList.ToArray())
        {
            var summoned = Battle.GetRoundPlayer(id);
            if (summoned) summoned.runData.ReduceHp(summoned.runData.iCurHp + Surplus, context);
        }
    }

    /// <summary>Brings one monster of each pack to the target's side, in front of it or of the character at the given position.</summary>
    static void DoCall(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        string[] cells = BattleCells.Texts(param);
        if (cells.Length < 2) throw new BattleCellException(param, "a position and a pack are needed");
        int position = BattleCells.Int(cells[0], param);
        bool isLeft = target.isLeftSide;
        int slot = FindCallSlot(position > 0 ? KZGameBattleHelper.GetSDBattlePosition(position) : target.runData.battleStandPos, isLeft);
        var pushed = StandingFrom(slot, isLeft, out int end);

        int room = RoomOf(isLeft);
        int added = 0;
        bool canMove = CanMove(isLeft);
        for (int i = 1; i < cells.Length && slot < SlotCount && room > 0; i++)
        {
            if (DrawMonster(cells[i]) is not { } row) break;
            int bulk = KZCharacterRunData.BulkOf(row);
            if (bulk > room || end + bulk > SlotCount) break;
            // The random numbers are drawn even if no monster can join now, so that they don't depend on how long the moves take.
            if (canMove && Battle.SpawnBattlePlayer(target, row.ID, (KZGameBattleStandPos)slot, playSpawnReel: true)) added += bulk;
            slot += bulk;
            end += bulk;
            room -= bulk;
        }

        if (added > 0) PushBack(pushed, added, source, context);
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_SUMMON);
    }

    /// <summary>
    /// The slot for the called monsters: that of the character at the start slot or, if this is empty, of the next one in front of it. When
    /// the search meets the second slot of a character, the monsters come behind that character.
    /// </summary>
    static int FindCallSlot(KZGameBattleStandPos start, bool isLeft)
    {
        for (int slot = (int)start; slot >= 0; slot--)
        {
            var found = Battle.GetRoundPlayer(slot, isLeft, isContainBulk: true);
            if (!found) continue;
            int first = (int)found.runData.battleStandPos;
            return slot == first ? first : first + found.runData.iBulk;
        }
        return 0;
    }

    /// <summary>The characters that stand without a gap from the slot on.</summary>
    /// <param name="end">The slot behind the last one.</param>
    static List<KZCharacterBase> StandingFrom(int slot, bool isLeft, out int end)
    {
        List<KZCharacterBase> standing = [];
        for (end = slot; end < SlotCount; end += standing[^1].runData.iBulk)
        {
            var next = Battle.GetRoundPlayer(end, isLeft, isContainBulk: false);
            if (!next) break;
            standing.Add(next);
        }
        return standing;
    }

    static void PushBack(List<KZCharacterBase> characters, int slots, KZCharacterBase? source, KZBattleSkillContext context)
    {
        foreach (var character in characters)
        {
            // The skill's cutscene takes its caster back to the new slot.
            bool isCaster = character == source && KZBattleStatus.isSkilling && context.iSourceId == character.instanceId;
            if (!isCaster)
            {
                Battle.curRound!.DoOffsetMoving(character, slots);
                continue;
            }
            character.runData.SetWaitBattlePosition(character.runData.battleStandPos + slots);
            character.runData.DoSetWaitBattlePosition();
        }
    }

    /// <summary>Picks a random monster from a pack. Null when the pack is unknown, or the monster has no row.</summary>
    static SDCharacter? DrawMonster(string pack)
    {
        int id = Battle.RndMonsterInList(pack, new(Battle.sharedRandom));
        return id > 0 ? SDCharacter.GetElement(id).OrLog(id) : null;
    }
}
