using System.Collections.Generic;
using System.Threading;
using Engine;

namespace KZ;

/// <summary>
/// The event bus of the client's own code. It belongs to the main thread; other threads raise events through
/// <see cref="PushEventDelay"/> alone.
/// </summary>
public sealed class KZSysEventMgr : SingletonPtr<KZSysEventMgr>
{
    public delegate void KZEventDelegate(KZSysEventCtx? ctx);

    readonly record struct LinkKeyAndTrigger(KZSysEventType key, KZEventDelegate trigger);

    static readonly Dictionary<int, KZEventDelegate?> _deleDictParams = [];
    static readonly Dictionary<KZSysEventHolder, List<LinkKeyAndTrigger>> _holderDelegates = new(ReferenceEqualityComparer.Instance);

    readonly Lock _lockObj = new();
    readonly Queue<KZSysEventWaitCmd> _lWaitCmds = [];

    static KZSysEventMgr() => Game.Ended += static () =>
    {
        _deleDictParams.Clear();
        _holderDelegates.Clear();
    };

    /// <summary>A handler that is registered twice runs twice.</summary>
    public static void RegEvent(KZSysEventType cmd, KZEventDelegate trigger, KZSysEventHolder? holder = null)
    {
        _deleDictParams[(int)cmd] = _deleDictParams.GetValueOrDefault((int)cmd) + trigger;
        if (holder is null) return;
        if (!_holderDelegates.TryGetValue(holder, out var links)) _holderDelegates[holder] = links = [];
        links.Add(new(cmd, trigger));
    }

    /// <summary>Removes the last registration of that method on that target.</summary>
    public static void UnRegEvent(KZSysEventType cmd, KZEventDelegate trigger)
    {
        if (_deleDictParams.TryGetValue((int)cmd, out var chain)) _deleDictParams[(int)cmd] = chain - trigger;
    }

    public static void UnRegAll(KZSysEventType cmd) => _deleDictParams.Remove((int)cmd);

    public static void UnRegByHolder(KZSysEventHolder holder)
    {
        if (!_holderDelegates.Remove(holder, out var links)) return;
        foreach (var link in links) UnRegEvent(link.key, link.trigger);
    }

    /// <summary>Runs the registered handlers in their order. An exception skips the remaining ones and reaches the caller.</summary>
    public static void PushEvent(KZSysEventType cmd, KZSysEventCtx? ctx = null)
    {
        if (cmd != KZSysEventType.None && _deleDictParams.TryGetValue((int)cmd, out var chain)) chain?.Invoke(ctx);
    }

    /// <summary>Queues the event for the main thread. Its delay, in ticks, starts when all earlier delayed events have fired.</summary>
    public static void PushEventDelay(KZSysEventType cmd, KZSysEventCtx? ctx, int delayFrame) =>
        getInstance.AddWait(new() { cmdType = cmd, cmdCtx = ctx, cmdDelay = delayFrame });

    public void AddWait(KZSysEventWaitCmd pWait)
    {
        lock (_lockObj) _lWaitCmds.Enqueue(pWait);
    }

    /// <summary>Fires at most one delayed event. Delays count calls of this method, and a frame in a battle makes three.</summary>
    public void TickEventCmd(float dt)
    {
        if (_lWaitCmds.Count == 0) return;
        KZSysEventWaitCmd? head;
        lock (_lockObj)
        {
            if (!_lWaitCmds.TryPeek(out head) || head.cmdDelay-- > 1) return;
            _lWaitCmds.Dequeue();
        }
        PushEvent(head.cmdType, head.cmdCtx);
    }
}
