namespace KZ;

/// <summary>An event that waits for its turn.</summary>
public sealed class KZSysEventWaitCmd
{
    public KZSysEventType cmdType;
    public KZSysEventCtx? cmdCtx;

    /// <summary>Ticks that are left. Only the oldest command counts down.</summary>
    public int cmdDelay;
}
