/*
 * Raises one of many events, picked by a key that the listeners also receive, so one delegate can
 * serve several keys. RaiseEvent passes the key to Raise, which does nothing when no listener was
 * ever added for it; OnRaise unpacks the values for each listener.
 */
using System;

namespace Veltra.Framework.Events;

/// <summary>Events by key. Their listeners get the key, then the raised values.</summary>
public sealed class EventSet<TKey> : EventSetBase<TKey, Action<TKey>, object?>, IEventRaiser<TKey> where TKey : notnull
{
    public void RaiseEvent(TKey evtKey) => Raise(evtKey);

    protected override void OnRaise(in TKey evtKey, Action<TKey> dele, in object? raiseData, in object? extra) => dele(evtKey);
}

/// <summary>
/// The key fills the first place of IEventRaiser, so this has the raiser shape of a two-value
/// event.
/// </summary>
public sealed class EventSet<TKey, T> : EventSetBase<TKey, Action<TKey, T>, T>, IEventRaiser<TKey, T> where TKey : notnull
{
    public void RaiseEvent(TKey evtKey, T raiseData) => Raise(evtKey, raiseData);

    protected override void OnRaise(in TKey evtKey, Action<TKey, T> dele, in T raiseData, in object? extra) => dele(evtKey, raiseData);
}

public sealed class EventSet<TKey, T1, T2>
    : EventSetBase<TKey, Action<TKey, T1, T2>, VariableBundle<T1, T2>>, IEventRaiser<TKey, T1, T2> where TKey : notnull
{
    public void RaiseEvent(TKey evtKey, T1 raiseData1, T2 raiseData2) => Raise(evtKey, new(raiseData1, raiseData2));

    protected override void OnRaise(in TKey evtKey, Action<TKey, T1, T2> dele, in VariableBundle<T1, T2> raiseData, in object? extra) =>
        dele(evtKey, raiseData.Variable1, raiseData.Variable2);
}
