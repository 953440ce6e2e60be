/*
 * Does arithmetic in the plane on two floats; operators and static helpers return new values, and
 * only Normalize or a write to a field changes one in place. Length, Normalized, Distance and the
 * tolerant == all rest on the dot product of a vector with itself. Implicit conversions let a
 * Vector2 and a Vector3 stand in for each other.
 */
using System;

namespace Engine;

/// <summary>
/// A point, direction or size in the plane.
/// <c>==</c> treats nearly equal vectors as equal, <c>Equals</c> only exact ones.
/// </summary>
public struct Vector2(float x, float y) : IEquatable<Vector2>
{
    public float x = x, y = y;

    public static Vector2 Zero => default;
    public static Vector2 One => new(1, 1);
    public static Vector2 Up => new(0, 1);
    public static Vector2 Down => new(0, -1);
    public static Vector2 Left => new(-1, 0);
    public static Vector2 Right => new(1, 0);

    public readonly float LengthSquared => Dot(this, this);
    public readonly float Length => MathF.Sqrt(LengthSquared);

    /// <summary>The same direction with length 1; zero if this is too short to have one.</summary>
    public readonly Vector2 Normalized
    {
        get
        {
            var length = Length;
            // The threshold keeps a zero or tiny length out of the division, which would otherwise
            // give NaN or magnify rounding noise.
            return length > Maths.NearlyEqual ? this / length : default;
        }
    }

    /// <summary>
    /// Overwrites the value it is called on, so on a copy, such as one returned by a property, the
    /// result is lost.
    /// </summary>
    public void Normalize() => this = Normalized;

    public static Vector2 operator +(Vector2 a, Vector2 b) => new(a.x + b.x, a.y + b.y);
    public static Vector2 operator -(Vector2 a, Vector2 b) => new(a.x - b.x, a.y - b.y);
    public static Vector2 operator -(Vector2 a) => new(-a.x, -a.y);
    public static Vector2 operator *(Vector2 a, float factor) => new(a.x * factor, a.y * factor);
    public static Vector2 operator *(float factor, Vector2 a) => a * factor;
    public static Vector2 operator /(Vector2 a, float divisor) => new(a.x / divisor, a.y / divisor);
    /// <summary>
    /// Compares squares to save the root. Any NaN component makes the result false, so such a
    /// vector is not even equal to itself here.
    /// </summary>
    public static bool operator ==(Vector2 a, Vector2 b) =>
        (a - b).LengthSquared < Maths.NearlyEqual * Maths.NearlyEqual;
    public static bool operator !=(Vector2 a, Vector2 b) => !(a == b);

    /// <summary>
    /// Drops z without a cast in the source, so a point in space passed as a Vector2 loses its
    /// depth.
    /// </summary>
    public static implicit operator Vector2(Vector3 v) => new(v.x, v.y);
    public static implicit operator Vector3(Vector2 v) => new(v.x, v.y, 0);

    public static float Dot(Vector2 a, Vector2 b) => a.x * b.x + a.y * b.y;
    public static float Distance(Vector2 a, Vector2 b) => (a - b).Length;
    public static Vector2 Scale(Vector2 a, Vector2 b) => new(a.x * b.x, a.y * b.y);
    /// <summary>
    /// Works on each component by itself, so the result may be neither input: (1, 5) and (2, 3)
    /// give (1, 3).
    /// </summary>
    public static Vector2 Min(Vector2 a, Vector2 b) => new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y));
    public static Vector2 Max(Vector2 a, Vector2 b) => new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y));
    public static Vector2 Lerp(Vector2 from, Vector2 to, float share) => LerpUnclamped(from, to, Maths.Clamp01(share));
    /// <summary>
    /// A share outside 0 to 1 runs past the ends: from (0, 0) to (10, 0), 1.5 gives (15, 0).
    /// </summary>
    public static Vector2 LerpUnclamped(Vector2 from, Vector2 to, float share) => from + (to - from) * share;

    /// <summary>The unsigned angle between two directions, in degrees.</summary>
    public static float Angle(Vector2 a, Vector2 b) => MathF.Abs(SignedAngle(a, b));

    /// <summary>The angle from one direction to the other, in degrees, positive if counter-clockwise.</summary>
    public static float SignedAngle(Vector2 a, Vector2 b) =>
        MathF.Atan2(a.x * b.y - a.y * b.x, Dot(a, b)) * Maths.Degrees;

    /// <summary>
    /// Float.Equals takes NaN as equal to NaN, which lets a vector be found again as a key in
    /// hashed collections. The tolerant == could not agree with GetHashCode, since nearly equal
    /// values hash differently.
    /// </summary>
    public readonly bool Equals(Vector2 other) => x.Equals(other.x) && y.Equals(other.y);
    public override readonly bool Equals(object? other) => other is Vector2 v && Equals(v);
    public override readonly int GetHashCode() => HashCode.Combine(x, y);
    public override readonly string ToString() => $"({x}, {y})";
}
