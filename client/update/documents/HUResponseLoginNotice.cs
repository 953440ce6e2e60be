namespace KZ;

/// <summary>Whether the game servers are open: then <see cref="success"/> is 1.</summary>
public sealed class HUResponseLoginNotice
{
    public int status = -1, success;

    /// <summary>What players read while they are closed.</summary>
    public string tip = "";
}
