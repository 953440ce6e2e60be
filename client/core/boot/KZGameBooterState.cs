using Engine;

namespace KZ;

/// <summary>What the scripts learn of how they were started.</summary>
public static class KZGameBooterState
{
    /// <summary>False after a re-login, true again after a repair.</summary>
    public static bool IsFirstRun = true;

    /// <summary>What the start screen's canvas keeps on this screen: its width (0) or its height (1).</summary>
    public static float CanvasMatchWidthOrHeight;

    static KZGameBooterState() => Game.Ended += static () => (IsFirstRun, CanvasMatchWidthOrHeight) = (true, 0);

    public static bool IsNeedChannelReview() => KZNetWorkContext.IsChannelReview;
}
