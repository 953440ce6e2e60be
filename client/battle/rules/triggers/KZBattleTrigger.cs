namespace KZ;

/// <summary>Runs trigger rows: checks, chance, ability and tips.</summary>
public static class KZBattleTrigger
{
    public enum TipFireType { None = -1, Any = 0, Hit = 1, Miss = 2, Gain = 3, Reduce = 4 }

    /// <param name="source">Null for items.</param>
    /// <param name="multiplier">Scales the ability's amounts.</param>
    public static KZBattleFunctionReturn? ProcessTrigger(
        string? triggerId, KZCharacterBase? source, KZCharacterBase? target, KZBattleSkillContext skillContext, int multiplier) =>
        throw Skeleton.Todo;
}
