namespace Engine;

/// <summary>The result codes of the sound engine. Plain numbers, because scripts pass them on.</summary>
public static class SoundResult
{
    public const int Success = 1, NotFound = 2, BrokenFile = 3, NoObject = 4;

    /// <summary>The game has no sound packages.</summary>
    public const int Off = 5;
}
