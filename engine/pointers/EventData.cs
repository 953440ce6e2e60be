namespace Engine.Pointers;

/// <summary>An event on its way through its handlers.</summary>
public class EventData : AbstractEventData
{
    /// <summary>The kind of event that is being sent.</summary>
    public TriggerKind Kind { get; internal set; }
}
