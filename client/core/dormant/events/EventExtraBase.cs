namespace Veltra.Framework.Events;

/// <summary>A single event whose listeners each get their own value.</summary>
public abstract class EventExtraBase<TDelegate, TRaiseData, TExtra>
    : EventSetImplementation<int, TDelegate, TRaiseData, TExtra>, IEventExtra<TDelegate, TExtra> where TDelegate : class
{
    protected const int EVT_KEY = 0;

    public virtual void AddListener(TDelegate callback, TExtra extra) => Add(EVT_KEY, callback, extra);

    public virtual bool RemoveListener(TDelegate callback) => Remove(EVT_KEY, callback);
}
