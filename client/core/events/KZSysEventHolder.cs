namespace KZ;

/// <summary>Identifies a group of registrations on the event bus, so that they can be removed together.</summary>
public interface KZSysEventHolder;

/// <summary>A plain holder, for classes that don't implement the interface themselves.</summary>
public sealed class KZSysEvtObj : KZSysEventHolder;
