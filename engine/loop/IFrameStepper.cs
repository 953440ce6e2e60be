namespace Engine;

/// <summary>Runs the frames, and so decides when the next one begins and how long it is: the player's loop or a test.</summary>
public interface IFrameStepper
{
    void Step();

    /// <summary>Passes a finger's event on to the game, which takes it in the next frame.</summary>
    void Push(in InputRecord record) => Input.Push(record);
}
