namespace Engine;

/// <summary>A component that moves members of its object and of those below it.</summary>
interface IAnimated
{
    /// <summary>Moves on by some game time and shows where it stands then.</summary>
    void Animate(float seconds);
}
