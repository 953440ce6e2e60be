/*
 * Times an event push, log lines that are dropped and actions posted from several threads. The
 * constructor registers the handler, creates the main thread manager and sets the log filter, and
 * the measured methods depend on all three. The two peers do the same work with a plain dictionary
 * and a locked list. Handlers and posted actions alike end in raising count.
 */
using System;
using System.Collections.Generic;
using System.Threading;
using Engine;
using KZ;

namespace Bench.core;

public sealed class ServiceMeasures : MeasuredGame
{
    const int Threads = 4, Posts = 1_000_000;

    readonly Dictionary<int, Action<KZSysEventCtx?>> handlers = [];
    readonly KZSysEventCtx payload = new();
    readonly List<Action> list = [];
    readonly Lock listLock = new();
    readonly Action action;
    KZSysEventType type = KZSysEventType.BATTLE_START;
    int count;

    public ServiceMeasures()
    {
        // Kept in a field, so posting hands over the same delegate a million times and creates
        // none.
        action = () => count++;
        handlers[(int)type] = Handle;
        KZSysEventMgr.RegEvent(type, Handle);
        MainThreadManager.Create();
        Log.Filter = LogKind.Error;
    }

    [Measure("event push to one handler", Peer = nameof(LookUpAndCall), Target = 2, TargetBytes = 0)]
    public void Push() => KZSysEventMgr.PushEvent(type, payload);

    public void LookUpAndCall() => handlers[(int)type](payload);

    [Measure("a logger's line that the filter drops, plain", TargetBytes = 0)]
    public void DroppedLine() => Logger.LogLine("The ferry has left");

    /// <summary>To format this argument would throw.</summary>
    [Measure("a logger's line that the filter drops, with arguments", TargetBytes = 0)]
    public void DroppedFormat() => Logger.LogDetail("{0} has left", this);

    [Measure("1,000,000 actions posted from four threads, then run", Peer = nameof(PlainList), Target = 2)]
    public void Posted()
    {
        OnThreads(() => MainThreadManager.Run(action));
        MainThreadManager.Instance!.HandleActions();
    }

    public void PlainList()
    {
        OnThreads(() => { lock (listLock) list.Add(action); });
        foreach (var posted in list) posted();
        // Without clearing, the next run would call these actions again.
        list.Clear();
    }

    public override string ToString() => throw new InvalidOperationException("A dropped line was put together");

    static void OnThreads(Action post)
    {
        var threads = new Thread[Threads];
        // The loop variable is a reference into the array, so the assignment fills the slot that
        // Join reads below. Each thread posts 1,000,000 / 4 = 250,000 times.
        foreach (ref var thread in threads.AsSpan())
            (thread = new(() => { for (var i = 0; i < Posts / Threads; i++) post(); })).Start();
        foreach (var thread in threads) thread.Join();
    }

    void Handle(KZSysEventCtx? ctx) => count++;
}
