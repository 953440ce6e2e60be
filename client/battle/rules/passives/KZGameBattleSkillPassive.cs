namespace KZ;

/// <summary>A passive skill of one character.</summary>
public sealed class KZGameBattleSkillPassive : KZGameBattleIProcedure
{
    public KZGameBattleSkillPassive(string passiveId, KZCharacterBase holder) => throw Skeleton.Todo;

    public override KZBattleFunctionReturn? OnRoundTurnBegin() => throw Skeleton.Todo;

    public override KZBattleFunctionReturn? WhenReleaseSkillToTarget(KZBattleSkillContext context, KZCharacterBase target) =>
        throw Skeleton.Todo;

    public override KZBattleFunctionReturn? WhenBeTargetByReleasedSkill(KZBattleSkillContext context, KZCharacterBase source) =>
        throw Skeleton.Todo;

    public override KZBattleFunctionReturn? WhenSkillHitTarget(KZBattleSkillContext context, KZCharacterBase target) => throw Skeleton.Todo;

    public override KZBattleFunctionReturn? WhenBeHitByReleasedSkill(KZBattleSkillContext context, KZCharacterBase source) =>
        throw Skeleton.Todo;

    public override KZBattleFunctionReturn? OnACharacterDead(KZCharacterBase dead, KZBattleSkillContext context) => throw Skeleton.Todo;
}
