namespace KZ;

/// <summary>Whether the game servers are open: then <see cref="success"/> is 1.</summary>
public sealed class HUResponseLoginNotice
{
    public int status = -1, success;

    /// <summary>The text that players see while the servers are closed.</summary>
    public string tip = "";
}
