/*
 * Opens the login screen once the base class has loaded the scene.
 */
namespace KZ;

/// <summary>The state of the login screen.</summary>
public sealed class GameStateLogin() : GameState(GameStateId.Login)
{
    public override string defaultLevelName => "KZLogin";

    public override void OnEnterState()
    {
        // Creates the canvas before the push.
        base.OnEnterState();
        UIManager.PushUI(UITypes._UI_LOGIN, isDirect: false);
    }
}
