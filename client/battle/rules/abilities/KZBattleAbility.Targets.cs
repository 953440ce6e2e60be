using System;
using System.Collections.Generic;

namespace KZ;

// The choice of the characters that an ability is applied to, and the abilities that give a skill another target.
public static partial class KZBattleAbility
{
    /// <summary>The character that the range is built around; null when there is none.</summary>
    /// <param name="abilityTarget">
    /// 1 is the skill's current target, 2 its caster, 4 the source, 5 the character whose turn it is, and any other number the target.
    /// </param>
    public static KZCharacterBase? GetAbilityTarget(
        int abilityTarget, KZCharacterBase? source, KZCharacterBase? target, KZBattleSkillContext? skillContext) => abilityTarget switch
    {
        1 => CurrentTarget(skillContext),
        2 => skillContext is { iSourceId: > 0 } ? Battle.GetRoundPlayer(skillContext.iSourceId) : source,
        4 => source,
        5 => Battle.curRound?.curPlayer,
        _ => target,
    };

    /// <param name="abilityRange">
    /// 0 is the character alone, 1 its side, 2 the opposing side, 3 its side without the character. Any other number gives an empty list.
    /// </param>
    public static List<KZCharacterBase> GetAbilityTargetRange(KZCharacterBase? character, int abilityRange)
    {
        if (!character || abilityRange is < 0 or > 3) return [];
        if (abilityRange == 0) return [character];

        bool isLeft = character.isLeftSide == (abilityRange != 2);
        List<KZCharacterBase> range = [.. (isLeft ? Battle.GetCopySelfRoundPlayers() : Battle.GetCopyEnemyRoundPlayers()).Values];
        if (abilityRange == 3) range.Remove(character);
        return range;
    }

    /// <summary>Replaces the only target of a skill. Does nothing when the skill has another one, or several.</summary>
    public static void ChangeTarget(KZBattleSkillContext skillContext, KZCharacterBase from, KZCharacterBase to)
    {
        if (skillContext.iTargetsId is [var only] && only == from.instanceId) skillContext.iTargetsId[0] = to.instanceId;
    }

    static KZCharacterBase? CurrentTarget(KZBattleSkillContext? context)
    {
        if (context?.iTargetsId is not { } targets || context.targetIndex >= targets.Length) return null;
        return Battle.GetRoundPlayer(targets[context.targetIndex]);
    }

    /// <summary>The character becomes the skill's current target. The skill notices that when it processes the hit.</summary>
    static void DoTargetChange(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        if (context.ignoreChangeTarget != 0 || target.IsDeadState()) return;
        if (context.iTargetsId is not { } targets || context.targetIndex >= targets.Length) return;
        if (targets.Length > 1 && targets.Contains(target.instanceId)) return;
        targets[context.targetIndex] = target.instanceId;
        context.abilityTag = KZAbilityExecTag._EXECUTED;
    }

    static void DoIgnoreTargetChange(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier) =>
        context.ignoreChangeTarget = 1;
}
