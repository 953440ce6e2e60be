namespace Engine;

/// <summary>
/// Lets a script component draw over the finished picture with <see cref="Gui"/>, once a frame while it is active and enabled.
/// </summary>
public interface IGui
{
    void OnGui();
}
