namespace Veltra.Framework.Events;

/// <summary>Many events, told apart by a key, whose listeners each get their own value.</summary>
public abstract class EventSetExtraBase<TEventKey, TDelegate, TRaiseData, TExtra>
    : EventSetImplementation<TEventKey, TDelegate, TRaiseData, TExtra>, IEventSetExtra<TEventKey, TDelegate, TExtra>
    where TEventKey : notnull where TDelegate : class
{
    public virtual void AddListener(TEventKey evtKey, TDelegate callback, TExtra extra) => Add(evtKey, callback, extra);

    public virtual bool RemoveListener(TEventKey evtKey, TDelegate callback) => Remove(evtKey, callback);
}
