namespace Engine;

/// <summary>What a log line is. The numbers are what <see cref="Log.Filter"/> compares.</summary>
public enum LogKind
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}
