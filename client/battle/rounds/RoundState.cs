namespace KZ;

/// <summary>The steps of a turn.</summary>
public enum RoundState
{
    None = 0,
    NewTurn = 1,

    /// <summary>The character loses its turn, and a tip says so.</summary>
    OmitShow = 2,

    /// <summary>The round waits for the character's action.</summary>
    Action = 3,

    /// <summary>The round waits until the skill has been shown or the change of places has ended.</summary>
    Skilling = 4,

    /// <summary>Dead characters leave the battle, and the others close ranks.</summary>
    DeadMove = 5,

    NextRoundTurn = 6,
}
