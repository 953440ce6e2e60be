/*
 * Raises one event with ten listeners, each of which adds 2 * 0.5 = 1 to Sum, so a raise adds 10.
 */
using Veltra.Framework.Events;

namespace Bench.core;

public sealed class EventMeasures
{
    readonly Event<int, float> _event = new();

    public EventMeasures()
    {
        for (var i = 0; i < 10; i++) _event.AddListener((whole, part) => Sum += whole * part);
    }

    public float Sum { get; private set; }

    [Measure("an event with two values raised to ten listeners", TargetBytes = 0)]
    public void Raise() => _event.RaiseEvent(2, 0.5f);
}
