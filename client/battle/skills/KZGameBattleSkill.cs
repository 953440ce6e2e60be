namespace KZ;

/// <summary>One released skill. Entering it decides everything; what follows only shows it.</summary>
public sealed class KZGameBattleSkill
{
    /// <summary>Appends the skill to the manager's queue.</summary>
    public KZGameBattleSkill() => throw Skeleton.Todo;

    public KZBattleSkillContext skillContex { get; set; } = null!;
    public bool isEnteredSkill { get; private set; }
    public bool IsShouldFinish => throw Skeleton.Todo;

    public void EnterBattleSkill() => throw Skeleton.Todo;

    public void TickBattleSkill(float dt) => throw Skeleton.Todo;

    public void ExitBattleSkill() => throw Skeleton.Todo;

    public void FireHpTip() => throw Skeleton.Todo;

    public void FireMissTips() => throw Skeleton.Todo;
}
