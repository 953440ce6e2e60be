using System;
using System.Numerics;

namespace Modelling;

/// <summary>A cross-section of a shape: its middle, its radii to the side and to the front, and its colour.</summary>
readonly record struct Ring(Vector3 Middle, Vector3 Side, Vector3 Front, int Color)
{
    public bool IsPoint => Side == Vector3.Zero;

    /// <summary>The angle is measured from the front, in radians.</summary>
    public Vector3 At(float angle) => Middle + Side * MathF.Sin(angle) + Front * MathF.Cos(angle);

    public bool Coincides(Ring other) => this with { Color = other.Color } == other;
}
