/*
 * Times a log line that the filter drops, and puts the earlier filter back at the end.
 */
using System;
using Engine;

namespace Bench.engine.log;

public sealed class LogMeasures : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor's body, so this still sees the old filter.
    /// </summary>
    readonly LogKind before = Log.Filter;
    int count;

    public LogMeasures() => Log.Filter = LogKind.Error;

    [Measure("a log line that the filter drops", TargetBytes = 0)]
    public void Dropped() => Log.Line($"{count++} of {this} at {DateTime.UnixEpoch}");

    public void Dispose() => Log.Filter = before;
}
