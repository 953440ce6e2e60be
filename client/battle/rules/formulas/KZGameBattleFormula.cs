using System;
using static KZ.KZCharacterAttrType;

namespace KZ;

/// <summary>
/// The arithmetic of a battle. Every roll takes one number from the battle's random generator, so the order of the calls matters. The
/// contexts aren't used.
/// </summary>
public static class KZGameBattleFormula
{
    const float LowestChance = 0.5f;

    /// <summary>Damage is spread between 0.8 and 1.2 times its base.</summary>
    const float LowestSpread = 0.8f, HighestSpread = 1.2f, SpreadWidth = 0.4f;

    public static float GetTotalAttrValue(KZCharacterBase? character, KZCharacterAttrType type) =>
        character ? GetTotalAttrValue(character.runData, type) : 0;

    public static float GetTotalAttrValue(KZCharacterRunData? runData, KZCharacterAttrType type) => runData?.GetAttrTotalValue(type) ?? 0;

    /// <summary>Hit type 1 always hits, without a roll. Type 2 uses only the skill's rate, the others the attributes as well.</summary>
    public static bool HitSkillAccurateFormula(
        KZCharacterBase? source, KZCharacterBase? target, SDBattleSkill skill, KZBattleSkillContext? context)
    {
        if (skill.SkillHitType == 1) return true;
        float roll = Roll();
        if (skill.SkillHitType == 2) return roll <= Math.Max(LowestChance, skill.SkillHit);

        float hit = GetTotalAttrValue(source, Hit);
        float resistance = GetTotalAttrValue(target, HitRes);
        float chance = Math.Max(LowestChance, hit + skill.SkillHit - 1 - resistance);
        bool isHit = roll <= chance;
        Logger.LogLineChannel(
            nameof(LoggerChannel.Battle), "HitSkillAccurateFormula {0} {1} {2} {3} hit:{4}", roll, hit, resistance, chance, isHit);
        return isHit;
    }

    public static bool HitCritAccurateFormula(
        KZCharacterBase? source, KZCharacterBase? target, SDBattleSkill skill, KZBattleSkillContext? context) =>
        Roll() <= GetTotalAttrValue(source, Crit) + skill.SkillCrit - GetTotalAttrValue(target, CritRes);

    /// <summary>A rate of 1 or more always fires, and any other half of the time.</summary>
    public static bool HitPassiveSkillAccurateFormula(
        KZCharacterBase? holder, KZCharacterBase? target, SDPassiveSkill passive, KZBattleSkillContext? context) =>
        Roll() <= Math.Max(LowestChance, passive.EXERate);

    public static bool HitTriggerAccurateFormula(SDBattleTrigger trigger) => Roll() <= trigger.TriggerHitRate;

    /// <summary>The base damage.</summary>
    public static float CalculateSkillDamageFormula(
        KZCharacterBase? source, KZCharacterBase? target, SDBattleSkill skill, KZBattleSkillContext? context) =>
        Math.Max(0, GetTotalAttrValue(source, Atk)) * skill.AtkMod;

    /// <param name="calcType">0 rolls for the spread, 1 takes the lowest, and any other number the highest.</param>
    public static float CalculateNormalDamageFormula(KZCharacterBase? target, float damage, KZBattleSkillContext? context, int calcType) =>
        damage * calcType switch
        {
            0 => DrawSpread(),
            1 => LowestSpread,
            _ => HighestSpread,
        };

    public static float CalculateCritDamageFormula(
        KZCharacterBase? character, float damage, SDBattleSkill skill, KZBattleSkillContext? context) =>
        skill.CritDmgMod * damage * DrawSpread();

    static float DrawSpread() => LowestSpread + SpreadWidth * Roll();

    static float Roll() => RandomHelper.MTRandom1(KZGameBattleMgr.getInstance.sharedRandom);
}
