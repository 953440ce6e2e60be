/*
 * Raises events by key for listeners that each registered with their own value. The base class
 * keeps delegate and extra together under the key; RaiseEvent hands key and data to Raise, and
 * OnRaise spreads them out as key, raised values, extra.
 */
using System;

namespace Veltra.Framework.Events;

/// <summary>Events by key. Their listeners get the key, the raised values, then the value that they were added with.</summary>
public sealed class EventSetExtra<TKey, TExtra>
    : EventSetExtraBase<TKey, Action<TKey, TExtra>, object?, TExtra>, IEventRaiser<TKey> where TKey : notnull
{
    public void RaiseEvent(TKey evtKey) => Raise(evtKey);

    /// <summary>
    /// A delegate added twice under one key, with extras 1 and 2, is called with each in that
    /// order.
    /// </summary>
    protected override void OnRaise(in TKey evtKey, Action<TKey, TExtra> dele, in object? raiseData, in TExtra extra) =>
        dele(evtKey, extra);
}

public sealed class EventSetExtra<TKey, T, TExtra>
    : EventSetExtraBase<TKey, Action<TKey, T, TExtra>, T, TExtra>, IEventRaiser<TKey, T> where TKey : notnull
{
    public void RaiseEvent(TKey evtKey, T raiseData) => Raise(evtKey, raiseData);

    protected override void OnRaise(in TKey evtKey, Action<TKey, T, TExtra> dele, in T raiseData, in TExtra extra) =>
        dele(evtKey, raiseData, extra);
}

public sealed class EventSetExtra<TKey, T1, T2, TExtra>
    : EventSetExtraBase<TKey, Action<TKey, T1, T2, TExtra>, VariableBundle<T1, T2>, TExtra>, IEventRaiser<TKey, T1, T2> where TKey : notnull
{
    /// <summary>
    /// The bundle makes one argument of both values, since Raise takes a single piece of data.
    /// </summary>
    public void RaiseEvent(TKey evtKey, T1 raiseData1, T2 raiseData2) => Raise(evtKey, new(raiseData1, raiseData2));

    protected override void OnRaise(
        in TKey evtKey, Action<TKey, T1, T2, TExtra> dele, in VariableBundle<T1, T2> raiseData, in TExtra extra) =>
        dele(evtKey, raiseData.Variable1, raiseData.Variable2, extra);
}
