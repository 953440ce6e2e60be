using System.Collections.Generic;
using Engine.Events;

namespace Engine.Pointers;

/// <summary>
/// Turns pointer events of its object into wired events. It handles only the kinds that it has entries for; all others go on
/// to the next object above.
/// </summary>
public sealed class EventTrigger : UIComponent
{
    public sealed class TriggerEvent : WiredEvent<PointerData>;

    /// <summary>What happens at one kind of event.</summary>
    public sealed class Entry
    {
        [Saved] public TriggerKind Kind { get; set; }
        [Saved] public TriggerEvent Event { get; set; } = new();
    }

    [Saved] public List<Entry> Entries { get; set; } = [];

    internal bool Handles(TriggerKind kind)
    {
        foreach (var entry in Entries)
            if (entry.Kind == kind) return true;
        return false;
    }

    internal void Raise(TriggerKind kind, PointerData data)
    {
        // A listener may change the list.
        for (var i = 0; i < Entries.Count; i++)
            if (Entries[i].Kind == kind) Entries[i].Event.Invoke(data);
    }
}
