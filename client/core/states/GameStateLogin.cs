namespace KZ;

/// <summary>The state of the login screen.</summary>
[Awaits("UIManager", "override OnEnterState: behind the base, queue PushUI of _UI_LOGIN")]
public sealed class GameStateLogin() : GameState(GameStateId.Login)
{
    public override string defaultLevelName => "KZLogin";
}
