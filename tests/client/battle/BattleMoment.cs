namespace Tests;

/// <summary>The moments at which a battle is left in the tests of its ends.</summary>
public enum BattleMoment
{
    Opening,
    CameraTurn,
    Skill,

    /// <summary>The fighters return to their slots after a skill.</summary>
    TakeBack,

    ChangeOfPlaces,
    Bag,
    Details,
    Defeat,
    Drops,
}
