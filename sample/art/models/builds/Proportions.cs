using System.Numerics;

namespace Modelling;

/// <summary>A biped's measures.</summary>
/// <param name="Hip">The left hip joint.</param>
/// <param name="Shoulder">The left shoulder joint.</param>
/// <param name="Arm">From the shoulder to the middle of the hand.</param>
/// <param name="Girth">The trunk's half width and half depth, which the hands stay out of.</param>
sealed record Proportions(Vector2 Hip, Vector2 Shoulder, float Arm, Vector2 Girth, Oval Skull)
{
    /// <summary>How high the hands may go above the shoulders, in arm lengths.</summary>
    public float Headroom { get; init; } = 1;
}
