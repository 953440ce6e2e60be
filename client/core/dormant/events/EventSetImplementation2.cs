namespace Veltra.Framework.Events;

/// <summary>The same for classes whose listeners may be removed by any caller.</summary>
public abstract class EventSetImplementation2<TEventKey, TDelegate, TRaiseData, TExtra>
    : EventSetImplementation<TEventKey, TDelegate, TRaiseData, TExtra> where TEventKey : notnull where TDelegate : class
{
    public bool RemoveListen(TEventKey evtKey, TDelegate callback) => Remove(evtKey, callback);
}
