namespace Engine.Pointers;

/// <summary>
/// Gets the keys and the typed text while it has the focus. A press on it or on something below it gives it the focus, a
/// press anywhere else takes it away.
/// </summary>
public interface IKeyTarget
{
    void OnFocusGained();

    /// <summary>A key or a text, in its place among the events of the pointers.</summary>
    void OnKey(in InputRecord record);

    /// <summary>Not told to one that has been switched off or destroyed.</summary>
    void OnFocusLost();
}
