namespace KZ;

/// <summary>Plays nothing. Only <see cref="KZCharacterBase.ForceSetState(StateType)"/> leads out of it.</summary>
public sealed class KZCharacterDeadState : KZCharacterState
{
    public KZCharacterDeadState() => m_bIsRunDefaultStateAnim = false;

    public override StateType getStateType => StateType.E_DEAD;
    public override string DefaultStateAnim => "Common_Dead";
}
