namespace Engine;

/// <summary>A component that moves members of its object and of those below it.</summary>
interface IAnimated
{
    /// <summary>Advances by some game time and applies the resulting pose.</summary>
    void Animate(float seconds);
}
