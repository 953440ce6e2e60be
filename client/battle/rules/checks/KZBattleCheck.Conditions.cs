using System;
using System.Collections.Generic;
using System.Linq;

namespace KZ;

// One test for each kind of condition. Each throws a BattleCellException when its parameters can't be used.
public static partial class KZBattleCheck
{
    /// <param name="para">1 if the character must have such a buff, else 0; how to compare the tag; the tag.</param>
    public static bool DoCheckTag(string para, KZCharacterBase character, KZBattleSkillContext skillContext)
    {
        if (BattleCells.Texts(para) is not [var want, var matchType, var tag]) throw WrongLength(para, nameof(DoCheckTag));
        bool hasBuff = character.buffContainer.GetBuffListByTag(tag, BattleCells.Int(matchType, para)).Count > 0;
        return hasBuff == (BattleCells.Int(want, para) == 1);
    }

    /// <param name="para">How to compare, and the share of the maximum HP.</param>
    public static bool DoCheckHP(string para, KZCharacterBase character, KZBattleSkillContext skillContext)
    {
        if (BattleCells.Floats(para) is not [var compare, var share]) throw WrongLength(para, nameof(DoCheckHP));
        float ratio = (float)character.runData.iCurHp / character.runData.iMaxHp;
        return Compare((int)compare, ratio, share) ?? throw WrongType(para, nameof(DoCheckHP));
    }

    /// <param name="para">1: the skill has hit critically; 0: it hasn't.</param>
    public static bool DoCheckCrit(string para, KZCharacterBase character, KZBattleSkillContext skillContext)
    {
        if (BattleCells.Ints(para) is not [var want]) throw WrongLength(para, nameof(DoCheckCrit));
        if (want is not (0 or 1)) throw WrongType(para, nameof(DoCheckCrit));
        return skillContext.skillHitTag == KZSkillHitType.Crit == (want == 1);
    }

    /// <param name="para">The character's side, and its killer's: 1 is the right side, 2 the left one, and 0 any.</param>
    public static bool DoCheckKill(string para, KZCharacterBase character, KZBattleSkillContext skillContext)
    {
        if (BattleCells.Ints(para) is not [var victimSide, var killerSide]) throw WrongLength(para, nameof(DoCheckKill));
        bool isVictimSide = victimSide switch
        {
            0 => true,
            1 => !character.isLeftSide,
            2 => character.isLeftSide,
            _ => false,
        };
        if (!isVictimSide || killerSide is not (1 or 2)) return isVictimSide;
        var killer = KZGameBattleMgr.getInstance.GetRoundPlayer(skillContext.iSourceKillerId);
        return killer && killer.isLeftSide == (killerSide == 2);
    }

    /// <param name="para">"1|tags": the character has all of them; "0|tags": it has none.</param>
    public static bool DoCheckNPCTag(string para, KZCharacterBase character, KZBattleSkillContext skillContext)
    {
        if (BattleCells.Rows(para) is not [var mode, var tags]) throw WrongLength(para, nameof(DoCheckNPCTag));
        string[] own = BattleCells.Texts(character.runData.sdCharacter?.NPCTag), listed = BattleCells.Texts(tags);
        return BattleCells.Int(mode, para) switch
        {
            1 => Array.TrueForAll(listed, tag => own.Contains(tag)),
            0 => !Array.Exists(listed, tag => own.Contains(tag)),
            _ => true,
        };
    }

    /// <param name="para">Slots, from 1. Only the slot on which the character stands is checked, not the second one that it covers.</param>
    public static bool DoCheckBattlePosition(string para, KZCharacterBase character, KZBattleSkillContext skillContext)
    {
        int[] positions = BattleCells.Ints(para);
        if (positions.Length == 0) throw WrongLength(para, nameof(DoCheckBattlePosition));
        foreach (int position in positions)
        {
            if (character.runData.battleStandPos == KZGameBattleHelper.GetSDBattlePosition(position)) return true;
        }
        return false;
    }

    /// <param name="para">How to compare, and the number of slots that the character fills.</param>
    public static bool DoCheckShape(string para, KZCharacterBase character, KZBattleSkillContext skillContext)
    {
        if (BattleCells.Ints(para) is not [var compare, var bulk]) throw WrongLength(para, nameof(DoCheckShape));
        return Compare(compare, character.runData.iBulk, bulk) ?? false;
    }

    /// <param name="para">Tags of buffs, one of which the character was immune to in this context.</param>
    public static bool DoCheckImmuneBuff(string para, KZCharacterBase character, KZBattleSkillContext skillContext)
    {
        if (skillContext.immutesBuffs?.GetValueOrDefault(character.instanceId) is not { } buffs) return false;
        string[] tags = BattleCells.Texts(para);
        return buffs.Exists(buff => tags.Contains(SDBattleBuff.GetElement(buff)?.Tag));
    }

    /// <param name="para">A trigger, how to compare, and how often its ability has run in this context.</param>
    public static bool DoCheckTriggerExeNum(string para, KZCharacterBase character, KZBattleSkillContext skillContext)
    {
        if (BattleCells.Texts(para) is not [var trigger, var compare, var count, ..]) throw WrongLength(para, nameof(DoCheckTriggerExeNum));
        int runs = skillContext.triggerExecCount?.GetValueOrDefault(trigger) ?? 0;
        return Compare(BattleCells.Int(compare, para), runs, BattleCells.Int(count, para)) ?? false;
    }

    /// <summary>1 is above, 2 equal, 3 below; null for any other comparison.</summary>
    static bool? Compare(int comparison, float value, float with) => comparison switch
    {
        1 => value > with,
        2 => value == with,
        3 => value < with,
        _ => null,
    };

    static BattleCellException WrongLength(string para, string test) => new(para, $"{test}() error parameter length.");

    static BattleCellException WrongType(string para, string test) => new(para, $"{test}() error parameter check type.");
}
