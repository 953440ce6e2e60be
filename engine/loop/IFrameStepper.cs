namespace Engine;

/// <summary>Whoever runs the frames, and so decides when the next one comes and how long it is: the player's loop or a test.</summary>
public interface IFrameStepper
{
    void Step();
}
