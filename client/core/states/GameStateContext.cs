namespace KZ;

/// <summary>What outlasts the states.</summary>
public sealed class GameStateContext : SingletonPtr<GameStateContext>
{
    /// <summary>Set by the developers' login screen.</summary>
    public bool IsAppStartFromSceneStart;
}
