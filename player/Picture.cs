using Engine;

namespace Player;

/// <summary>Keeps the picture of the last frame, which is gone once it has been shown.</summary>
static class Picture
{
    /// <summary>The frame to keep; one in which the game quits is the last one too. None: no picture is wanted.</summary>
    public static int? Frame { get; set; }

    public static byte[] Png { get; private set; } = [];

    [FramePart(Phase.FrameEnd, int.MaxValue)]
    static void Keep()
    {
        if (Frame is { } frame && (Time.Frame == frame || Application.IsQuitting)) Png = Screen.CapturePng();
    }
}
