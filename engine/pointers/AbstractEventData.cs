namespace Engine.Pointers;

/// <summary>What all events of the event system have.</summary>
public abstract class AbstractEventData
{
    /// <summary>A handler can set it for those that hear of the same event after it. Each event begins without.</summary>
    public bool Used { get; set; }
}
