/*
 * Pairs a start point with a direction, from which PointAt gets the position at a distance along
 * the line.
 */
using System;

namespace Engine;

/// <summary>A half line; the constructor makes its direction one unit long.</summary>
public struct Ray(Vector3 origin, Vector3 direction) : IEquatable<Ray>
{
    /// <summary>
    /// Only the constructor normalises: a direction assigned later stays as given. One too short to
    /// normalise becomes zero, and PointAt then stays at the origin for finite distances.
    /// </summary>
    public Vector3 origin = origin, direction = direction.Normalized;

    public readonly Vector3 PointAt(float distance) => origin + direction * distance;

    public readonly bool Equals(Ray other) => origin.Equals(other.origin) && direction.Equals(other.direction);
    public override readonly bool Equals(object? other) => other is Ray r && Equals(r);
    public override readonly int GetHashCode() => HashCode.Combine(origin, direction);
    public override readonly string ToString() => $"(origin {origin}, direction {direction})";
}
