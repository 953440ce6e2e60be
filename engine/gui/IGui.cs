namespace Engine;

/// <summary>Script components with it draw over the finished picture with <see cref="Gui"/>, once a frame while they are active and enabled.</summary>
public interface IGui
{
    void OnGui();
}
