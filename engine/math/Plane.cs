using System;

namespace Engine;

/// <summary>A plane: all points p with <c>Dot(normal, p) + distance == 0</c>.</summary>
public struct Plane(Vector3 normal, float distance) : IEquatable<Plane>
{
    public Vector3 normal = normal.Normalized;
    public float distance = distance;

    public Plane(Vector3 normal, Vector3 point) : this(normal, -Vector3.Dot(normal.Normalized, point)) { }

    /// <summary>Through three points, which run clockwise when seen from the side of the normal.</summary>
    public Plane(Vector3 a, Vector3 b, Vector3 c) : this(Vector3.Cross(b - a, c - a), a) { }

    /// <summary>How far a point lies on the side of the normal; negative on the other side.</summary>
    public readonly float DistanceTo(Vector3 point) => Vector3.Dot(normal, point) + distance;

    /// <summary>Where a ray meets the plane. A negative distance, and false, if that lies behind its start.</summary>
    public readonly bool Intersects(Ray ray, out float along)
    {
        var slope = Vector3.Dot(ray.direction, normal);
        along = MathF.Abs(slope) < 1e-6f ? 0 : -DistanceTo(ray.origin) / slope;
        return along > 0;
    }

    public readonly bool Equals(Plane other) => normal.Equals(other.normal) && distance.Equals(other.distance);
    public override readonly bool Equals(object? other) => other is Plane p && Equals(p);
    public override readonly int GetHashCode() => HashCode.Combine(normal, distance);
    public override readonly string ToString() => $"(normal {normal}, distance {distance})";
}
