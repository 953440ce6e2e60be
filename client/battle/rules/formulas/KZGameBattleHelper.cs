namespace KZ;

/// <summary>Orders of characters and tips, and who stands where.</summary>
public static class KZGameBattleHelper
{
    /// <param name="p">Counts from 1, as in the tables.</param>
    public static KZGameBattleStandPos GetSDBattlePosition(int p) => (KZGameBattleStandPos)(p - 1);

    public static int CompareBattleSpeed(KZCharacterBase x, KZCharacterBase y) => throw Skeleton.Todo;

    public static int CompareBattlePos(KZCharacterBase x, KZCharacterBase y) => throw Skeleton.Todo;

    public static int CompareBattleTip(KZBattleTipNode x, KZBattleTipNode y) => throw Skeleton.Todo;

    public static bool IsCharacterInBattlePos(KZGameBattleStandPos pos, KZCharacterBase character) => throw Skeleton.Todo;

    public static bool IsSkillValidForStandpoint(SDBattleSkill skill, KZCharacterBase character) => throw Skeleton.Todo;

    public static bool IsSkillValidForTargetpoint(KZCharacterBase target, SDBattleSkill? skill) => throw Skeleton.Todo;

    /// <param name="positions">Count from 1.</param>
    public static bool IsSkillValidForTargetpoint(KZCharacterBase target, int[]? positions) => throw Skeleton.Todo;

    public static bool IsSkillHasValidTarget(KZCharacterBase source, SDBattleSkill skill) => throw Skeleton.Todo;

    public static KZBattleFunctionReturn? GetLastReturn(KZBattleFunctionReturn? last, KZBattleFunctionReturn? ret) => throw Skeleton.Todo;
}
