namespace Engine;

/// <summary>Plays a state of the animator beside it.</summary>
public sealed class StatePlayer : ScriptComponent
{
    public string state = "";

    protected override void EnableStep() => Object.Get<Animator>()!.Play(state);
}
