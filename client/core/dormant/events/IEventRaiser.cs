/*
 * Separates raising from listening, so that code can be handed the one without the other.
 */
namespace Veltra.Framework.Events;

public interface IEventRaiser
{
    void RaiseEvent();
}

public interface IEventRaiser<T>
{
    void RaiseEvent(T value);
}

public interface IEventRaiser<T1, T2>
{
    void RaiseEvent(T1 value1, T2 value2);
}

public interface IEventRaiser<T1, T2, T3>
{
    void RaiseEvent(T1 value1, T2 value2, T3 value3);
}
