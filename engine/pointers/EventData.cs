namespace Engine.Pointers;

/// <summary>An event on its way through its handlers.</summary>
public class EventData : AbstractEventData
{
    /// <summary>What is being told at this moment.</summary>
    public TriggerKind Kind { get; internal set; }
}
