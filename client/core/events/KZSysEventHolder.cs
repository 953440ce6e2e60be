namespace KZ;

/// <summary>Stands for a group of registrations on the event bus, so that they can be taken back together.</summary>
public interface KZSysEventHolder;

/// <summary>A holder that is nothing else.</summary>
public sealed class KZSysEvtObj : KZSysEventHolder;
