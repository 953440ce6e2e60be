/*
 * Adds and removes listeners per key; removal needs the key used for adding.
 */
namespace Veltra.Framework.Events;

public interface IEventSet<TEventKey, TDelegate>
{
    void AddListener(TEventKey evtKey, TDelegate callback);
    bool RemoveListener(TEventKey evtKey, TDelegate callback);
}
