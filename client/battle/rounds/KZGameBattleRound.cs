namespace KZ;

/// <summary>One round: everybody who lives acts in turn, the fastest first, until no one has action points left.</summary>
public sealed partial class KZGameBattleRound
{
    /// <summary>The turns that were started in this round.</summary>
    public int roundActionIndex { get; private set; }

    /// <summary>Whose turn it is.</summary>
    public KZCharacterBase? curPlayer { get; private set; }

    public RoundState curRoundState { get; private set; }

    public bool IsRoundFinish => throw Skeleton.Todo;

    public void StartRound() => throw Skeleton.Todo;

    public void TickRound(float dt) => throw Skeleton.Todo;

    public void EndWholeRound(bool isDispatch) => throw Skeleton.Todo;

    public void OnSkillWillFinish(KZGameBattleSkill skill) => throw Skeleton.Todo;

    /// <summary>False when the round doesn't take a command now; then nothing has changed.</summary>
    public bool ReleaseSkill(KZBattleSkillContext skillCtx) => throw Skeleton.Todo;

    /// <inheritdoc cref="ReleaseSkill"/>
    public bool DoSwitchPos(KZCharacterBase target) => throw Skeleton.Todo;

    /// <inheritdoc cref="ReleaseSkill"/>
    public bool DoPass() => throw Skeleton.Todo;

    /// <summary>Whether the round would take a command now.</summary>
    public bool IsTakingCommand => throw Skeleton.Todo;
}
