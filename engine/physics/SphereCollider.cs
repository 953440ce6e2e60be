using System;

namespace Engine;

/// <summary>A sphere; it stays one however its object is stretched.</summary>
public sealed class SphereCollider : Collider
{
    [Saved("center")] public Vector3 Center { get; set { field = value; Changed(); } }
    [Saved("radius")] public float Radius { get; set { field = value; Changed(); } } = 0.5f;

    private protected override Shape? Measure(Vector3 scale) =>
        new Shape { Center = Center, Radius = Radius * MathF.Max(scale.x, MathF.Max(scale.y, scale.z)) };
}
