/*
 * Starts the inherited default animation on entry, the idle clip unless overridden.
 */
namespace KZ;

public sealed class KZCharacterBusyState : KZCharacterState
{
    public override StateType getStateType => StateType.E_BUSY;

    public override void EnterState() => RunDefaultStateAnim();
}
