namespace KZ;

/// <summary>The character uses a skill or is hit by one. The skill's cutscene animates it.</summary>
public sealed class KZCharacterSkillState : KZCharacterState
{
    public KZCharacterSkillState() => m_bIsRunDefaultStateAnim = false;

    public override StateType getStateType => StateType.E_SKILL;
}
