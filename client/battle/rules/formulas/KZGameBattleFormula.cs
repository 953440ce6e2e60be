namespace KZ;

/// <summary>The arithmetic of a battle. Every roll draws once from the battle's generator.</summary>
public static class KZGameBattleFormula
{
    public static float GetTotalAttrValue(KZCharacterBase? character, KZCharacterAttrType type) =>
        character ? GetTotalAttrValue(character.runData, type) : 0;

    public static float GetTotalAttrValue(KZCharacterRunData? runData, KZCharacterAttrType type) => runData?.GetAttrTotalValue(type) ?? 0;

    public static bool HitSkillAccurateFormula(KZCharacterBase source, KZCharacterBase target, SDBattleSkill skill, KZBattleSkillContext context) =>
        throw Skeleton.Todo;

    public static bool HitCritAccurateFormula(KZCharacterBase source, KZCharacterBase target, SDBattleSkill skill, KZBattleSkillContext context) =>
        throw Skeleton.Todo;

    public static bool HitPassiveSkillAccurateFormula(
        KZCharacterBase holder, KZCharacterBase? target, SDPassiveSkill passive, KZBattleSkillContext context) =>
        throw Skeleton.Todo;

    public static bool HitTriggerAccurateFormula(SDBattleTrigger trigger) => throw Skeleton.Todo;

    public static float CalculateSkillDamageFormula(
        KZCharacterBase source, KZCharacterBase target, SDBattleSkill skill, KZBattleSkillContext context) =>
        throw Skeleton.Todo;

    /// <param name="calcType">0 draws the spread, 1 takes the lowest, others the highest.</param>
    public static float CalculateNormalDamageFormula(KZCharacterBase target, float damage, KZBattleSkillContext context, int calcType) =>
        throw Skeleton.Todo;

    public static float CalculateCritDamageFormula(KZCharacterBase character, float damage, SDBattleSkill skill, KZBattleSkillContext context) =>
        throw Skeleton.Todo;
}
