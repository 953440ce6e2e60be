namespace Engine.Pointers;

/// <summary>
/// Gets the keys and the typed text while it has the focus. A press on it or on something below it gives it the focus, a
/// press anywhere else takes it away.
/// </summary>
public interface IKeyTarget
{
    void OnFocusGained();

    /// <summary>A key press or typed text, delivered in order with the pointer events.</summary>
    void OnKey(in InputRecord record);

    /// <summary>Not called on a component that has been disabled or destroyed.</summary>
    void OnFocusLost();
}
