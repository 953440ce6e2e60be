/*
 * Opens the protected Add and Remove to callers, with the key as their choice. AddListener leaves
 * the extra slot null, as listeners here bring no value.
 */
namespace Veltra.Framework.Events;

/// <summary>Many events, told apart by a key.</summary>
public abstract class EventSetBase<TEventKey, TDelegate, TRaiseData>
    : EventSetImplementation<TEventKey, TDelegate, TRaiseData, object?>, IEventSet<TEventKey, TDelegate>
    where TEventKey : notnull where TDelegate : class
{
    public virtual void AddListener(TEventKey evtKey, TDelegate callback) => Add(evtKey, callback);

    public virtual bool RemoveListener(TEventKey evtKey, TDelegate callback) => Remove(evtKey, callback);
}
