namespace Engine.Events;

/// <summary>An event without value.</summary>
public class WiredEvent : EventBase<EventAction>
{
    public void Invoke() => Raise<object?, object?>(null, null, static (listener, _) => listener());
}

/// <summary>An event with one value.</summary>
public class WiredEvent<T> : EventBase<EventAction<T>>
{
    public void Invoke(T value) => Raise(value, value, static (listener, value) => listener(value));
}

/// <summary>An event with two values; wired calls can take the first.</summary>
public class WiredEvent<T1, T2> : EventBase<EventAction<T1, T2>>
{
    public void Invoke(T1 first, T2 second) =>
        Raise(first, (first, second), static (listener, values) => listener(values.first, values.second));
}

/// <summary>An event with three values; wired calls can take the first.</summary>
public class WiredEvent<T1, T2, T3> : EventBase<EventAction<T1, T2, T3>>
{
    public void Invoke(T1 first, T2 second, T3 third) =>
        Raise(first, (first, second, third), static (listener, values) => listener(values.first, values.second, values.third));
}
