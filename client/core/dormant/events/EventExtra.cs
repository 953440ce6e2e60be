/*
 * Typed events with zero to three raised values, where each listener also has a value of its own.
 * AddListener in EventExtraBase stores that value beside the delegate. RaiseEvent packs the raised
 * values into one argument for Raise, which calls OnRaise once per registration with the stored
 * extra.
 */
using System;

namespace Veltra.Framework.Events;

/// <summary>An event whose listeners get the raised values, then the value that they were added with.</summary>
public sealed class EventExtra<TExtra> : EventExtraBase<Action<TExtra>, object?, TExtra>, IEventRaiser
{
    /// <summary>
    /// The raised data is null here; only the stored extra reaches the listener.
    /// </summary>
    public void RaiseEvent() => Raise(EVT_KEY);

    protected override void OnRaise(in int evtKey, Action<TExtra> dele, in object? raiseData, in TExtra extra) => dele(extra);
}

public sealed class EventExtra<T, TExtra> : EventExtraBase<Action<T, TExtra>, T, TExtra>, IEventRaiser<T>
{
    public void RaiseEvent(T raiseData) => Raise(EVT_KEY, raiseData);

    protected override void OnRaise(in int evtKey, Action<T, TExtra> dele, in T raiseData, in TExtra extra) => dele(raiseData, extra);
}

public sealed class EventExtra<T1, T2, TExtra>
    : EventExtraBase<Action<T1, T2, TExtra>, VariableBundle<T1, T2>, TExtra>, IEventRaiser<T1, T2>
{
    public void RaiseEvent(T1 raiseData1, T2 raiseData2) => Raise(EVT_KEY, new(raiseData1, raiseData2));

    /// <summary>
    /// With 1 and 2 raised and listeners added with 7 and 8, the calls are dele(1, 2, 7) and
    /// dele(1, 2, 8).
    /// </summary>
    protected override void OnRaise(in int evtKey, Action<T1, T2, TExtra> dele, in VariableBundle<T1, T2> raiseData, in TExtra extra) =>
        dele(raiseData.Variable1, raiseData.Variable2, extra);
}

public sealed class EventExtra<T1, T2, T3, TExtra>
    : EventExtraBase<Action<T1, T2, T3, TExtra>, VariableBundle<T1, T2, T3>, TExtra>, IEventRaiser<T1, T2, T3>
{
    public void RaiseEvent(T1 raiseData1, T2 raiseData2, T3 raiseData3) => Raise(EVT_KEY, new(raiseData1, raiseData2, raiseData3));

    protected override void OnRaise(
        in int evtKey, Action<T1, T2, T3, TExtra> dele, in VariableBundle<T1, T2, T3> raiseData, in TExtra extra) =>
        dele(raiseData.Variable1, raiseData.Variable2, raiseData.Variable3, extra);
}
