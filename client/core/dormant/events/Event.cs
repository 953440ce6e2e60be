/*
 * Typed front ends for one event with zero to three values. RaiseEvent packs its values into a
 * single argument, the inherited Raise walks the listeners, and OnRaise unpacks the values for
 * each call. Listeners come and go through EventBase.
 */
using System;

namespace Veltra.Framework.Events;

/// <summary>An event whose listeners get the raised values.</summary>
public sealed class Event : EventBase<Action, object?>, IEvent, IEventRaiser
{
    /// <summary>
    /// Raise without data passes the default, so OnRaise gets null and ignores it.
    /// </summary>
    public void RaiseEvent() => Raise(EVT_KEY);

    protected override void OnRaise(in int evtKey, Action dele, in object? raiseData, in object? extra) => dele();
}

public sealed class Event<T> : EventBase<Action<T>, T>, IEventRaiser<T>
{
    public void RaiseEvent(T raiseData) => Raise(EVT_KEY, raiseData);

    protected override void OnRaise(in int evtKey, Action<T> dele, in T raiseData, in object? extra) => dele(raiseData);
}

public sealed class Event<T1, T2> : EventBase<Action<T1, T2>, VariableBundle<T1, T2>>, IEventRaiser<T1, T2>
{
    /// <summary>
    /// Raise takes one piece of data, so both values travel in a bundle: RaiseEvent(3, 5) ends in
    /// dele(3, 5).
    /// </summary>
    public void RaiseEvent(T1 raiseData1, T2 raiseData2) => Raise(EVT_KEY, new(raiseData1, raiseData2));

    protected override void OnRaise(in int evtKey, Action<T1, T2> dele, in VariableBundle<T1, T2> raiseData, in object? extra) =>
        dele(raiseData.Variable1, raiseData.Variable2);
}

public sealed class Event<T1, T2, T3> : EventBase<Action<T1, T2, T3>, VariableBundle<T1, T2, T3>>, IEventRaiser<T1, T2, T3>
{
    public void RaiseEvent(T1 raiseData1, T2 raiseData2, T3 raiseData3) => Raise(EVT_KEY, new(raiseData1, raiseData2, raiseData3));

    protected override void OnRaise(in int evtKey, Action<T1, T2, T3> dele, in VariableBundle<T1, T2, T3> raiseData, in object? extra) =>
        dele(raiseData.Variable1, raiseData.Variable2, raiseData.Variable3);
}
