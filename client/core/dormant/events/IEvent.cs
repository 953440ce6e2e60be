using System;

namespace Veltra.Framework.Events;

/// <summary>An event as its listeners see it. To raise it takes an <see cref="IEventRaiser"/>.</summary>
public interface IEvent : IEvent<Action>;

public interface IEvent<TDelegate>
{
    void AddListener(TDelegate callback);
    bool RemoveListener(TDelegate callback);
}
