namespace KZ;

/// <summary>Evaluates lists of check rows.</summary>
public static class KZBattleCheck
{
    /// <summary>True when every row passes; an absent list passes.</summary>
    public static bool Check(string? checkIds, KZCharacterBase? source, KZCharacterBase? target, KZBattleSkillContext context) =>
        throw Skeleton.Todo;

    public static bool CheckSkillRangeType(KZCharacterBase source, KZCharacterBase target, KZSkillRangeType range) => throw Skeleton.Todo;
}
