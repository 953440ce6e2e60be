namespace Engine;

/// <summary>Names for the two values of <see cref="Screen.NeverSleep"/>.</summary>
public static class SleepTimeout
{
    public const bool Never = true, SystemSetting = false;
}
