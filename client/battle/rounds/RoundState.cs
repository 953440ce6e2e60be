namespace KZ;

/// <summary>The steps through which a round leads each turn.</summary>
public enum RoundState
{
    None = 0,
    NewTurn = 1,

    /// <summary>The character loses its turn, and a tip says so.</summary>
    OmitShow = 2,

    /// <summary>The character may act.</summary>
    Action = 3,

    /// <summary>Its skill or its change of places is shown.</summary>
    Skilling = 4,

    /// <summary>The dead are taken away and the others close ranks.</summary>
    DeadMove = 5,

    NextRoundTurn = 6,
}
