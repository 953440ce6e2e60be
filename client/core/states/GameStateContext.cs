namespace KZ;

/// <summary>Data that is kept across state changes.</summary>
public sealed class GameStateContext : SingletonPtr<GameStateContext>
{
    /// <summary>Set by the developers' login screen.</summary>
    public bool IsAppStartFromSceneStart;
}
