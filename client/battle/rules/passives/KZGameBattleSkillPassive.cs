/*
 * Runs the triggers of one SDPassiveSkill row when the row's moment comes. The four skill hooks go
 * through TryInRange, which tests the other character against the row's range, while turn start
 * and death go straight to TryDoPassiveTrigger. That method filters by moment, check and roll,
 * runs the triggers in order and may replace the row for later calls.
 */
using System;
using static KZ.BattleProcedureExecType;

namespace KZ;

/// <summary>A passive skill of one character: at its row's moment it may run triggers.</summary>
public sealed class KZGameBattleSkillPassive : KZGameBattleIProcedure
{
    readonly KZCharacterBase _pHolder;

    /// <summary>A trigger can replace it by a changed copy.</summary>
    SDPassiveSkill _pSDPassive;

    /// <exception cref="ArgumentException">The id has no row.</exception>
    public KZGameBattleSkillPassive(string passiveId, KZCharacterBase holder)
    {
        _pHolder = holder;
        _pSDPassive = SDPassiveSkill.GetElement(passiveId)
            ?? throw new ArgumentException($"SDPassiveSkill has no row {passiveId}", nameof(passiveId));
    }

    public override KZBattleFunctionReturn? OnRoundTurnBegin() => TryDoPassiveTrigger(EXEC_ON_ROUND_TURN_START, new(), _pHolder);

    public override KZBattleFunctionReturn? WhenReleaseSkillToTarget(KZBattleSkillContext context, KZCharacterBase target) =>
        TryInRange(EXEC_ON_RELEASE_SKILL, context, target);

    public override KZBattleFunctionReturn? WhenBeTargetByReleasedSkill(KZBattleSkillContext context, KZCharacterBase source) =>
        TryInRange(EXEC_ON_BE_TARGET_SKILL, context, source);

    public override KZBattleFunctionReturn? WhenSkillHitTarget(KZBattleSkillContext context, KZCharacterBase target) =>
        TryInRange(EXEC_ON_SKILL_HIT_TARGET, context, target);

    public override KZBattleFunctionReturn? WhenBeHitByReleasedSkill(KZBattleSkillContext context, KZCharacterBase source) =>
        TryInRange(EXEC_ON_BE_HIT_BY_SKILL, context, source);

    /// <summary>
    /// The row's range isn't tested here, so only its CheckID can narrow down whose death counts.
    /// </summary>
    public override KZBattleFunctionReturn? OnACharacterDead(KZCharacterBase dead, KZBattleSkillContext context) =>
        TryDoPassiveTrigger(EXEC_ON_DEAD, context, dead);

    /// <summary>Returns what the triggers changed; null when the skill didn't act.</summary>
    /// <param name="other">The character that the checks look at and the triggers aim at.</param>
    public KZBattleFunctionReturn? TryDoPassiveTrigger(BattleProcedureExecType phase, KZBattleSkillContext context, KZCharacterBase other)
    {
        if (phase != (BattleProcedureExecType)_pSDPassive.ExePhase) return null;
        if (!KZBattleCheck.Check(_pSDPassive.CheckID, _pHolder, other, context)) return null;
        // Rolled last, because each roll takes a number from the battle's shared generator: a call
        // at another moment must not shift the rolls that follow.
        if (!KZGameBattleFormula.HitPassiveSkillAccurateFormula(_pHolder, other, _pSDPassive, context)) return null;

        KZBattleFunctionReturn? kept = null;
        // Each trigger runs, even after one that returned null. If the results are plain, skill
        // change, plain, the second is kept; of two changes, the later one.
        foreach (string id in BattleCells.Ids(_pSDPassive.TriggerID))
            kept = KZGameBattleHelper.GetLastReturn(kept, KZBattleTrigger.ProcessTrigger(id, _pHolder, other, context, 1));
        HandleReturn(kept, context);
        return kept;
    }

    public void HandleReturn(KZBattleFunctionReturn? result, KZBattleSkillContext context)
    {
        // The changed row stays for the life of this object, so its moment, range, check, rate and
        // triggers all apply from the next call on.
        if (result?.passiveSkillClone is { } changed) _pSDPassive = changed;
    }

    KZBattleFunctionReturn? TryInRange(BattleProcedureExecType phase, KZBattleSkillContext context, KZCharacterBase other) =>
        KZBattleCheck.CheckSkillRangeType(_pHolder, other, (KZSkillRangeType)_pSDPassive.ExeTag)
            ? TryDoPassiveTrigger(phase, context, other)
            : null;
}
