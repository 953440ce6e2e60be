using System;

namespace Veltra.Framework;

/// <summary>The framework's clock: whole seconds since 1970, UTC.</summary>
public static class TimeUtil
{
    public static readonly DateTime TIME1970 = new(1970, 1, 1);

    public static long Now => DateTimeToTick(DateTime.UtcNow);

    /// <summary>Too coarse to time anything: a float of this size moves in steps of 128 seconds.</summary>
    public static float NowTime => Now;

    public static long DateTimeToTick(DateTime date) => (date.ToUniversalTime() - TIME1970).Ticks / TimeSpan.TicksPerSecond;
}
