/*
 * Gives a character the attribute bonuses of one SDDomain row and runs the row's trigger at a
 * single battle moment. OnProcessData has to run before any trigger can, because the holder is
 * found through the run data that it stores. KZBattleProcedures calls the hooks, and each passes
 * its own moment and the other character to TryDoDomainTrigger, which lets only the row's moment
 * through.
 */
using System;
using static KZ.BattleProcedureExecType;

namespace KZ;

/// <summary>A domain that a character has gained: bonuses to its attributes, and optionally a battle trigger.</summary>
public sealed class KZCharacterDomain : KZGameBattleIProcedure
{
    /// <summary>
    /// Cast from the row's Phase without a test. A number that no hook passes, such as 2 or 101,
    /// leaves the hooks without effect, and the domain then gives only its bonuses.
    /// </summary>
    readonly BattleProcedureExecType _eTriggerType;

    /// <exception cref="ArgumentException">The id has no row.</exception>
    public KZCharacterDomain(string domainID)
    {
        DomainID = domainID;
        sdDomain = SDDomain.GetElement(domainID) ?? throw new ArgumentException($"SDDomain has no row {domainID}", nameof(domainID));
        _eTriggerType = (BattleProcedureExecType)sdDomain.Phase;
    }

    public string DomainID { get; set; }
    public SDDomain sdDomain { get; }
    /// <summary>
    /// TryDoDomainTrigger doesn't need to ask this, since ProcessTrigger returns null for a zero
    /// id.
    /// </summary>
    public bool HasTrigger => !SDHelper.GetSDIsZeroString(sdDomain.TriggerID);

    /// <summary>Null until <see cref="OnProcessData"/>.</summary>
    public KZCharacterRunData? runData { get; private set; }

    KZCharacterBase? Holder => runData?.holder;

    /// <summary>Adds the bonuses. Those of the rates are whole numbers too, although the rates themselves are fractions.</summary>
    public void OnProcessData(KZCharacterRunData data)
    {
        data.TryAddCharacterAttr(KZCharacterAttrType.HP, sdDomain.HP);
        data.TryAddCharacterAttr(KZCharacterAttrType.Atk, sdDomain.Atk);
        data.TryAddCharacterAttr(KZCharacterAttrType.Hit, sdDomain.Hit);
        data.TryAddCharacterAttr(KZCharacterAttrType.HitRes, sdDomain.HitRes);
        data.TryAddCharacterAttr(KZCharacterAttrType.Crit, sdDomain.Crit);
        data.TryAddCharacterAttr(KZCharacterAttrType.CritRes, sdDomain.CritRes);
        data.TryAddCharacterAttr(KZCharacterAttrType.Spd, sdDomain.Spd);
        data.TryAddCharacterAttr(KZCharacterAttrType.ActionPoint, sdDomain.ActionPoint);
        // Stored after the bonuses, so on the first call the domain still has no holder, and can't
        // act, while they are added.
        runData = data;
    }

    /// <summary>The trigger's source and target are both the holder.</summary>
    public override KZBattleFunctionReturn? OnRoundTurnBegin() => TryDoDomainTrigger(EXEC_ON_ROUND_TURN_START, Holder, Holder, null);

    public override KZBattleFunctionReturn? WhenReleaseSkillToTarget(KZBattleSkillContext context, KZCharacterBase target) =>
        TryDoDomainTrigger(EXEC_ON_RELEASE_SKILL, Holder, target, context);

    public override KZBattleFunctionReturn? WhenBeTargetByReleasedSkill(KZBattleSkillContext context, KZCharacterBase source) =>
        TryDoDomainTrigger(EXEC_ON_BE_TARGET_SKILL, Holder, source, context);

    public override KZBattleFunctionReturn? WhenSkillHitTarget(KZBattleSkillContext context, KZCharacterBase target) =>
        TryDoDomainTrigger(EXEC_ON_SKILL_HIT_TARGET, Holder, target, context);

    public override KZBattleFunctionReturn? WhenBeHitByReleasedSkill(KZBattleSkillContext context, KZCharacterBase source) =>
        TryDoDomainTrigger(EXEC_ON_BE_HIT_BY_SKILL, Holder, source, context);

    /// <summary>
    /// The holder is the trigger's source, and the dead character its target, whoever did the
    /// killing.
    /// </summary>
    public override KZBattleFunctionReturn? OnACharacterDead(KZCharacterBase dead, KZBattleSkillContext context) =>
        TryDoDomainTrigger(EXEC_ON_DEAD, Holder, dead, context);

    /// <summary>Null when the domain didn't act.</summary>
    public KZBattleFunctionReturn? TryDoDomainTrigger(
        BattleProcedureExecType phase, KZCharacterBase? source, KZCharacterBase? target, KZBattleSkillContext? context)
    {
        if (phase != _eTriggerType || !Holder) return null;
        // At the start of a turn the target is the holder itself, so the row's range counts there
        // too, unlike for a passive skill.
        if (target && !KZBattleCheck.CheckSkillRangeType(Holder, target, (KZSkillRangeType)sdDomain.SkillTargetTag)) return null;
        // There is no roll here: the trigger row's own check and chance decide. KZBattleProcedures
        // drops the returned value, but new targets or a changed skill still reach the running
        // skill, because ProcessTrigger stores them in the shared context.
        return KZBattleTrigger.ProcessTrigger(sdDomain.TriggerID, source, target, context ?? new(), 1);
    }
}
