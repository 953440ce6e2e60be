namespace Engine;

/// <summary>A sound bank and those of its events that an <see cref="EventRow"/> offers.</summary>
public sealed class EventGroup
{
    public string bank = "";
    public string[] events = [];
}
