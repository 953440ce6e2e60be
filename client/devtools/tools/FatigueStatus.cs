using Engine;

namespace KZ;

/// <summary>The player's age, as the scripts have learnt it for the limits on playing time.</summary>
public static class FatigueStatus
{
    public static int FatigueAge;

    static FatigueStatus() => Game.Ended += static () => FatigueAge = 0;
}
