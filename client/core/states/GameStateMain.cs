namespace KZ;

/// <summary>The main menu, which is its scene and nothing else: it ticks nothing, so it never enters itself or reports a finished load.</summary>
public sealed class GameStateMain() : GameState(GameStateId.Main)
{
    public override string defaultLevelName => "KZMain";

    public override void Tick(float dt) { }
}
