using System.Numerics;

namespace Modelling;

/// <summary>What a biped holds in its right hand. It is modelled upright, with the grip at the origin and its front along +z.</summary>
/// <param name="Tip">The working end.</param>
sealed record Prop(PropKind Kind, Vector3 Tip)
{
    /// <summary>How far a pole reaches below the grip, or how far a bow's string lies behind it.</summary>
    public float Butt { get; init; }

    /// <summary>The left hand has one too, and strikes with it.</summary>
    public bool Paired { get; init; }
}
