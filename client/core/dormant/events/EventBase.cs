/*
 * Narrows the keyed listener store to a single event: adding, removing and raising share one
 * constant key and so one list.
 */
namespace Veltra.Framework.Events;

/// <summary>A single event.</summary>
public abstract class EventBase<TDelegate, TRaiseData> : EventSetImplementation<int, TDelegate, TRaiseData, object?>, IEvent<TDelegate>
    where TDelegate : class
{
    protected const int EVT_KEY = 0;

    public virtual void AddListener(TDelegate callback) => Add(EVT_KEY, callback);

    public virtual bool RemoveListener(TDelegate callback) => Remove(EVT_KEY, callback);
}
