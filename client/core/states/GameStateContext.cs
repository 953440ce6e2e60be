namespace KZ;

/// <summary>Data that is kept across state changes.</summary>
public sealed class GameStateContext : SingletonPtr<GameStateContext>
{
    /// <summary>True once the client's own login screen has been shown.</summary>
    public bool IsAppStartFromSceneStart;
}
