namespace Player;

/// <summary>One thing that the command line has the player do.</summary>
abstract record Order
{
    /// <summary>Taps a control as soon as it can be hit.</summary>
    public sealed record Press(string Control) : Order;

    /// <summary>Plays the next battle until it is decided.</summary>
    public sealed record Battle : Order;

    /// <summary>Plays one journey, from the menu and back.</summary>
    public sealed record Journey(bool Wins) : Order;

    /// <summary>Plays a journey until its first battle is won, and leaves it there.</summary>
    public sealed record FirstBattle : Order;
}
