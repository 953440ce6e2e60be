/*
 * Gives passive skills and domains one set of hooks, so that KZBattleProcedures can call both in
 * the same way. A subclass must answer the abstract hooks, while the virtual ones return null
 * unless overridden. The holder isn't a parameter, so each subclass has to know its own.
 */
namespace KZ;

/// <summary>Base class of passive skills and domains, whose methods are called at certain moments of a battle.</summary>
public abstract class KZGameBattleIProcedure
{
    public int ProcedureInstID { get; } = Utils.GenerateNextID();

    public abstract KZBattleFunctionReturn? OnRoundTurnBegin();

    public abstract KZBattleFunctionReturn? WhenReleaseSkillToTarget(KZBattleSkillContext context, KZCharacterBase target);

    public abstract KZBattleFunctionReturn? WhenBeTargetByReleasedSkill(KZBattleSkillContext context, KZCharacterBase source);

    public abstract KZBattleFunctionReturn? WhenSkillHitTarget(KZBattleSkillContext context, KZCharacterBase target);

    public abstract KZBattleFunctionReturn? WhenBeHitByReleasedSkill(KZBattleSkillContext context, KZCharacterBase source);

    public abstract KZBattleFunctionReturn? OnACharacterDead(KZCharacterBase dead, KZBattleSkillContext context);

    public virtual KZBattleFunctionReturn? OnRoundTurnFinish(KZBattleSkillContext context, KZCharacterBase source) => null;

    public virtual KZBattleFunctionReturn? OnExpired(KZBattleSkillContext context, KZCharacterBase source) => null;

    public virtual KZBattleFunctionReturn? OnForceRemoved(KZBattleSkillContext context, KZCharacterBase source) => null;

    /// <summary>
    /// Overwrites the last killer. In a context without a source the id is 0, which reads as nobody
    /// killed.
    /// </summary>
    public void HandleDeadContext(KZBattleSkillContext context) => context.iSourceKillerId = context.iSourceId;
}
