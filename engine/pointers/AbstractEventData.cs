namespace Engine.Pointers;

/// <summary>Base of the data of all events of the event system.</summary>
public abstract class AbstractEventData
{
    /// <summary>A handler can set it for the later handlers of the same event. It is reset before each event.</summary>
    public bool Used { get; set; }
}
