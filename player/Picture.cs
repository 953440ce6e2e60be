using Engine;

namespace Player;

/// <summary>Captures the last frame for --screenshot, before it is presented and gone.</summary>
static class Picture
{
    public static bool IsWanted { get; set; }

    /// <summary>Set for the last frame. One in which the game quits is the last one too.</summary>
    public static bool IsLast { get; set; }

    public static byte[] Png { get; private set; } = [];

    [FramePart(Phase.FrameEnd, int.MaxValue)]
    static void Keep()
    {
        if (IsWanted && (IsLast || Application.IsQuitting)) Png = Screen.CapturePng();
    }
}
