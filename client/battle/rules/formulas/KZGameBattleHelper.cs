using static KZ.KZSkillRangeType;

namespace KZ;

/// <summary>Comparisons for a stable sort of characters and tips, and tests for the slots on which characters stand.</summary>
public static class KZGameBattleHelper
{
    /// <param name="p">Counts from 1, as in the tables.</param>
    public static KZGameBattleStandPos GetSDBattlePosition(int p) => (KZGameBattleStandPos)(p - 1);

    /// <summary>The fastest first, and dying or dead characters behind all others.</summary>
    public static int CompareBattleSpeed(KZCharacterBase x, KZCharacterBase y)
    {
        bool isXOut = x.IsDeadState();
        bool isYOut = y.IsDeadState();
        if (isXOut || isYOut) return isXOut.CompareTo(isYOut);
        return y.runData.fCurSpeedDelta.CompareTo(x.runData.fCurSpeedDelta);
    }

    /// <summary>From the front to the back.</summary>
    public static int CompareBattlePos(KZCharacterBase x, KZCharacterBase y) =>
        ((int)x.runData.battleStandPos).CompareTo((int)y.runData.battleStandPos);

    public static int CompareBattleTip(KZBattleTipNode x, KZBattleTipNode y) => x.EffectPriority.CompareTo(y.EffectPriority);

    /// <summary>Whether the character covers the slot. An imprisoned one covers none.</summary>
    public static bool IsCharacterInBattlePos(KZGameBattleStandPos pos, KZCharacterBase character)
    {
        var first = character.runData.battleStandPos;
        if (first < KZGameBattleStandPos._E_POS_FIRST) return false;
        return pos == first || pos == first + character.runData.iBulk - 1;
    }

    public static bool IsSkillValidForStandpoint(SDBattleSkill skill, KZCharacterBase character) =>
        IsSkillValidForTargetpoint(character, SelfPositions(skill));

    public static bool IsSkillValidForTargetpoint(KZCharacterBase target, SDBattleSkill? skill) =>
        skill is not null && IsSkillValidForTargetpoint(target, TargetPositions(skill));

    /// <param name="positions">Count from 1.</param>
    public static bool IsSkillValidForTargetpoint(KZCharacterBase target, int[]? positions)
    {
        if (positions is null) return false;
        foreach (int position in positions)
            if (IsCharacterInBattlePos(GetSDBattlePosition(position), target)) return true;
        return false;
    }

    public static bool IsSkillHasValidTarget(KZCharacterBase source, SDBattleSkill skill)
    {
        var range = (KZSkillRangeType)skill.SkillTarget;
        if (range == Self) return true;
        if (range is not (Enemy or Friend or FriendWithoutSelf)) return false;

        var battle = KZGameBattleMgr.getInstance;
        bool isLeft = source.isLeftSide == (range != Enemy);
        int[] positions = TargetPositions(skill);
        foreach (var (_, character) in isLeft ? battle.SelfRoundPlayers : battle.EnemyRoundPlayers)
        {
            if (range == FriendWithoutSelf && character == source) continue;
            if (IsSkillValidForTargetpoint(character, positions)) return true;
        }
        return false;
    }

    /// <summary>The positions from which the skill can be used. They count from 1.</summary>
    internal static int[] SelfPositions(SDBattleSkill skill) =>
        BattleCells.IntsOrNone(skill.SelfPosition, nameof(SDBattleSkill), skill.ID, nameof(skill.SelfPosition));

    /// <summary>The positions that the skill reaches. They count from 1.</summary>
    internal static int[] TargetPositions(SDBattleSkill skill) =>
        BattleCells.IntsOrNone(skill.TargetPosition, nameof(SDBattleSkill), skill.ID, nameof(skill.TargetPosition));

    /// <summary>A result that changes a skill replaces the last one; any other is only kept when there is none yet.</summary>
    public static KZBattleFunctionReturn? GetLastReturn(KZBattleFunctionReturn? last, KZBattleFunctionReturn? ret)
    {
        bool changesSkill = ret is { skillClone: not null } or { passiveSkillClone: not null };
        return changesSkill ? ret : last ?? ret;
    }
}
