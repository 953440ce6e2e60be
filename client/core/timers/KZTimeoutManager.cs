using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>Timeouts in real time. They fire in a fixed step, never early. Steps skip the check until the next one is due.</summary>
public sealed class KZTimeoutManager : SingletonMono<KZTimeoutManager>
{
    readonly record struct TimeoutObject(double dueTime, Action<long, object?>? timeoutDelegate, object? timeoutParameter);

    static long sequence;

    readonly SortedDictionary<long, TimeoutObject> timeoutDic = [];
    bool bWaitCheck;

    static KZTimeoutManager() => Game.Ended += static () => sequence = 0;

    /// <summary>The callback gets the id that is returned here, and the parameter.</summary>
    public long CreateTimeout(Action<long, object?>? callback, float time, object? parameter = null)
    {
        timeoutDic.Add(++sequence, new(WallClock.Seconds + time, callback, parameter));
        SetTimeout();
        return sequence;
    }

    public void ClearTimeout(long id, bool doCallback = false)
    {
        if (!timeoutDic.Remove(id, out var timeout)) return;
        SetTimeout();
        if (doCallback) timeout.timeoutDelegate?.Invoke(id, timeout.timeoutParameter);
    }

    public void ClearAllTimeout()
    {
        timeoutDic.Clear();
        SetTimeout();
    }

    /// <summary>Asks for a check in the next fixed step.</summary>
    public void SetTimeout() => bWaitCheck = true;

    protected override void FixedStep()
    {
        if (bWaitCheck) CheckTimeout();
    }

    void CheckTimeout()
    {
        CancelLater(SetTimeout);
        bWaitCheck = false;
        var now = WallClock.Seconds;
        foreach (var (id, _) in timeoutDic.Where(pair => pair.Value.dueTime <= now).ToArray())
        {
            // An exception must not skip the other callbacks, nor the scheduling of the next check.
            try { ClearTimeout(id, true); }
            catch (Exception e) { Log.Exception(e, $"Timeout {id}"); }
        }
        if (timeoutDic.Count == 0) return;
        var nextDue = timeoutDic.Values.Min(static timeout => timeout.dueTime);
        CallLater(SetTimeout, (float)(nextDue - now));
    }
}
