/*
 * Registers listeners per key with a value, which removal doesn't ask for.
 */
namespace Veltra.Framework.Events;

public interface IEventSetExtra<TEventKey, TDelegate, TExtra>
{
    void AddListener(TEventKey evtKey, TDelegate callback, TExtra extra);
    bool RemoveListener(TEventKey evtKey, TDelegate callback);
}
