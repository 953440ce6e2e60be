using System;

namespace Engine;

/// <summary>A cylinder with round ends that stands along its object's y axis.</summary>
public class CapsuleCollider : Collider
{
    [Saved("center")] public Vector3 Center { get; set { field = value; Changed(); } }
    [Saved("radius")] public float Radius { get; set { field = value; Changed(); } } = 0.5f;

    /// <summary>With both ends.</summary>
    [Saved("height")] public float Height { get; set { field = value; Changed(); } } = 2;

    private protected override Shape? Measure(Vector3 scale)
    {
        var radius = Radius * MathF.Max(scale.x, scale.z);
        return new Shape { Center = Center, Half = new(0, MathF.Max(0, Height * scale.y / 2 - radius), 0), Radius = radius };
    }
}
