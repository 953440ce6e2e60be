using System;
using System.Collections.Generic;
using System.Timers;

namespace KZ;

/// <summary>Repeating timers in real time, independent of the frames. Their actions are posted to the main thread.</summary>
public sealed class TimerManager : SingletonPtr<TimerManager>
{
    readonly List<Timer> allTimers = [];

    /// <param name="interval">In milliseconds, counted from <see cref="StartTimer"/>.</param>
    public Timer CreateTimer(Action onTimeElapsed, double interval)
    {
        var timer = new Timer(interval);
        timer.Elapsed += (_, _) => MainThreadManager.Run(onTimeElapsed);
        allTimers.Add(timer);
        return timer;
    }

    public void StartTimer(Timer? timer) => timer?.Start();

    /// <summary>Disposes the timer, so it can't be started again.</summary>
    public void StopTimer(Timer? timer) => timer?.Dispose();

    public void RemoveTimer(Timer timer)
    {
        if (allTimers.Remove(timer)) StopTimer(timer);
    }

    public void StopAll()
    {
        allTimers.ForEach(StopTimer);
        allTimers.Clear();
    }

    protected override void OnDestroy() => StopAll();
}
