namespace KZ;

/// <summary>Base of a character's six states. Each character has one object of each, for its whole life.</summary>
public class KZCharacterState
{
    public enum StateType { E_NONE = -1, E_IDLE, E_MOVE, E_SKILL, E_BUSY, E_DIEING, E_DEAD }

    protected const float CrossTime = 0.1f;
    protected const int DefaultWay = 0, OverrideWay = 1;

    /// <summary>Null while the state isn't current.</summary>
    protected KZCharacterBase? m_pCharacter;

    /// <summary>The seconds of all stays in this state together; entering it again doesn't reset them.</summary>
    protected float m_fStateElapsed;

    /// <summary>False in the states that leave the animation to the battle's cutscenes.</summary>
    protected bool m_bIsRunDefaultStateAnim = true;

    /// <summary>The animation that takes the default one's place while <see cref="StateAnimWay"/> is 1.</summary>
    public string UsingStateAnim { get; set; } = "";

    /// <summary>
    /// 0 plays the default animation, 1 <see cref="UsingStateAnim"/> when the character has it; any other value plays nothing.
    /// </summary>
    public int StateAnimWay { get; set; }

    public virtual StateType getStateType => StateType.E_NONE;
    public virtual string DefaultStateAnim => KZPlayableGraphBindingComponent.IdleClip;

    public virtual void OnWillEnterState() { }
    public virtual void EnterState() { }
    public virtual void OnWillExitState() { }
    public virtual void ExitState() { }
    public virtual void TickState(float deltaTime) => m_fStateElapsed += deltaTime;

    public void SetStateHolder(KZCharacterBase? ch) => m_pCharacter = ch;

    public void ClearStateHolder() => SetStateHolder(null);

    /// <summary>Plays the animation on the holder, at speed 1.</summary>
    public void RunStateAnim(string anim, float crossTime)
    {
        if (!m_pCharacter) return;
        m_pCharacter.RunStateAnim(anim, crossTime, doSetInput: true);
        m_pCharacter.SetAnimSpeed(1);
    }

    public bool CouldRunStateAnim(string anim) => m_pCharacter && m_pCharacter.CouldRunStateAnim(anim);

    public void RunDefaultStateAnim()
    {
        if (!m_bIsRunDefaultStateAnim || StateAnimWay is not (DefaultWay or OverrideWay)) return;
        RunStateAnim(CanRunOverride ? UsingStateAnim : DefaultStateAnim, CrossTime);
    }

    protected bool CanRunOverride => StateAnimWay == OverrideWay && CouldRunStateAnim(UsingStateAnim);
}
