namespace Veltra.Framework.Network;

/// <summary>A connection to the game server.</summary>
public abstract partial class Session
{
    static int s_sIDx = 101;

    readonly int _nSessionID = s_sIDx++;
}
