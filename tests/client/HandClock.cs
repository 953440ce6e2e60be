/*
 * Stands still until a test calls Move, which advances the time, shortens what is left of each
 * timer and rings those that are due on the caller's thread. CreateTimer adds to the list and
 * Dispose removes from it, both under the lock on that list, so code under test may use timers
 * from other threads.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading;
using System.Threading.Tasks;

namespace Tests;

/// <summary>A clock whose time a test moves on.</summary>
sealed class HandClock : TimeProvider
{
    readonly List<HandTimer> _timers = [];
    /// <summary>
    /// Only grows, while the list shrinks: with three made and one left, two have ended.
    /// </summary>
    int _made;
    DateTimeOffset _now = new(2021, 7, 21, 4, 7, 21, TimeSpan.Zero);

    public int Timers
    {
        get { lock (_timers) return _timers.Count; }
    }

    /// <summary>How many timers have fired or were disposed.</summary>
    public int EndedTimers
    {
        get { lock (_timers) return _made - _timers.Count; }
    }

    /// <summary>
    /// Has to fit GetTimestamp, which returns ticks, or elapsed times would come out wrong.
    /// </summary>
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => _now;

    public override long GetTimestamp() => _now.Ticks;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new HandTimer(this, () => callback(state)) { Left = dueTime };
        lock (_timers)
        {
            _timers.Add(timer);
            _made++;
        }
        return timer;
    }

    public void Move(TimeSpan time)
    {
        _now += time;
        HandTimer[] due;
        lock (_timers)
        {
            _timers.ForEach(timer => timer.Left -= time);
            // Copied under the lock and rung after it, since ringing removes timers and a callback
            // may add some. A timer of 5 seconds has 2 left after Move of 3, and rings when 2 more
            // pass.
            due = [.. _timers.Where(timer => timer.Left <= TimeSpan.Zero)];
        }
        foreach (var timer in due) timer.Ring();
    }

    sealed class HandTimer(HandClock clock, Action ring) : ITimer
    {
        public TimeSpan Left { get; set; }

        public void Ring()
        {
            // Leaves the list before the callback runs, so the callback already finds it among the
            // ended ones.
            Dispose();
            ring();
        }

        public bool Change(TimeSpan dueTime, TimeSpan period) => throw new NotSupportedException();

        public void Dispose()
        {
            lock (clock._timers) clock._timers.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
