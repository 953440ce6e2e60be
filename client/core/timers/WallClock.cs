using System;
using Engine;

namespace KZ;

/// <summary>The real time that timeouts and the framework's timers go by.</summary>
static class WallClock
{
    static WallClock() => Game.Ended += static () => Source = TimeProvider.System;

    public static TimeProvider Source { get; set; } = TimeProvider.System;

    /// <summary>Since 1970. A float would count these in steps of two minutes.</summary>
    public static double Seconds => (Source.GetUtcNow() - DateTimeOffset.UnixEpoch).TotalSeconds;
}
