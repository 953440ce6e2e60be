namespace KZ;

/// <summary>The abilities, by the names that the trigger rows use.</summary>
public static partial class KZBattleAbility
{
    public static KZBattleFunctionReturn? DoAbility(
        KZCharacterBase? source, KZCharacterBase? target, string abilityId, string? abilityParam, string? abilityExtraParam,
        int abilityTarget, int abilityRange, KZBattleSkillContext? skillContext, int multiplier) =>
        throw Skeleton.Todo;

    /// <param name="changeType">1 adds, 2 scales, 3 sets.</param>
    public static void ChangeCharacterAttr(
        ref KZBattleFunctionReturn functionReturn, KZCharacterRunData runData, KZCharacterAttrType attrType, int changeType, float changeValue) =>
        throw Skeleton.Todo;
}
