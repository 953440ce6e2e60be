namespace KZ;

/// <summary>Tells everybody's passive skills and domains of the moments of a battle: the living only, passives first.</summary>
public static class KZBattleProcedures
{
    public static void TurnBegin(KZCharacterBase holder) => throw Skeleton.Todo;

    /// <summary>The skill's release at one target: first the source's procedures, then the target's.</summary>
    public static void Release(KZBattleSkillContext context, KZCharacterBase source, KZCharacterBase target) => throw Skeleton.Todo;

    /// <summary>One hit: first the source's procedures, then the target's.</summary>
    public static void Hit(KZBattleSkillContext context, KZCharacterBase source, KZCharacterBase target) => throw Skeleton.Todo;

    /// <summary>A death, on everybody, heroes first.</summary>
    public static void Death(KZCharacterBase dead, KZBattleSkillContext context) => throw Skeleton.Todo;
}
