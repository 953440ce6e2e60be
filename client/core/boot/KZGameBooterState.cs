using Engine;

namespace KZ;

/// <summary>Tells the scripts how they were started.</summary>
public static class KZGameBooterState
{
    /// <summary>False after a re-login, true again after a repair.</summary>
    public static bool IsFirstRun = true;

    /// <summary>Whether the start screen's canvas is scaled to match the screen's width (0) or its height (1).</summary>
    public static float CanvasMatchWidthOrHeight;

    static KZGameBooterState() => Game.Ended += static () =>
    {
        IsFirstRun = true;
        CanvasMatchWidthOrHeight = 0;
    };

    public static bool IsNeedChannelReview() => KZNetWorkContext.IsChannelReview;
}
