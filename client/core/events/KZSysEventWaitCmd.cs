namespace KZ;

/// <summary>A delayed event in the queue.</summary>
public sealed class KZSysEventWaitCmd
{
    public KZSysEventType cmdType;
    public KZSysEventCtx? cmdCtx;

    /// <summary>Ticks that are left. Only the oldest command counts down.</summary>
    public int cmdDelay;
}
