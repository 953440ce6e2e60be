using Engine;

namespace KZ;

/// <summary>A flag that nothing in the client reads or writes.</summary>
public static class KZStatus
{
    public static bool IsBuildInCommand;

    static KZStatus() => Game.Ended += static () => IsBuildInCommand = false;
}
