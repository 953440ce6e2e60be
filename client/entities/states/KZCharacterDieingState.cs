namespace KZ;

/// <summary>Waits for the death animation, which the battle plays, and then requests Dead.</summary>
public sealed class KZCharacterDieingState : KZCharacterState
{
    /// <summary>Only the first death waits so long, because the elapsed time is never reset.</summary>
    const float LeastSeconds = 0.2f;

    public KZCharacterDieingState() => m_bIsRunDefaultStateAnim = false;

    public override StateType getStateType => StateType.E_DIEING;
    public override string DefaultStateAnim => "Common_Dead";

    public override void TickState(float deltaTime)
    {
        base.TickState(deltaTime);
        if (m_fStateElapsed < LeastSeconds || !m_pCharacter) return;
        if (m_pCharacter.IsFinishedAnim(DefaultStateAnim)) m_pCharacter.SetNextStateType(StateType.E_DEAD);
    }
}
