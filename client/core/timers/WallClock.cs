using System;
using Engine;

namespace KZ;

/// <summary>The real-time clock of the timeouts and the framework's timers, and the seed of what differs from run to run.</summary>
static class WallClock
{
    static WallClock() => Game.Ended += static () => Source = TimeProvider.System;

    public static TimeProvider Source { get; set; } = TimeProvider.System;

    /// <summary>Seconds since 1970. A double, because a float of this size moves in steps of two minutes.</summary>
    public static double Seconds => (Source.GetUtcNow() - DateTimeOffset.UnixEpoch).TotalSeconds;
}
