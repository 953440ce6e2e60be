namespace KZ;

/// <summary>
/// The main menu, which consists only of its scene. Its tick is empty, so it is never entered and never finishes loading.
/// </summary>
public sealed class GameStateMain() : GameState(GameStateId.Main)
{
    public override string defaultLevelName => "KZMain";

    public override void Tick(float dt) { }
}
