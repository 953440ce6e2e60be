/*
 * Lets listeners register with a value; removal takes the delegate alone.
 */
namespace Veltra.Framework.Events;

public interface IEventExtra<TDelegate, TExtra>
{
    void AddListener(TDelegate callback, TExtra extra);
    bool RemoveListener(TDelegate callback);
}
