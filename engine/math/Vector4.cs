/*
 * Does arithmetic on four floats, treating w like the other three in lengths, dot products and
 * comparisons. Normalized, Distance and the tolerant == build on Dot, and Lerp on LerpUnclamped.
 * Implicit conversions connect it with Vector3, and Quaternion.Angle uses its Length to measure
 * sums and differences of rotations.
 */
using System;

namespace Engine;

/// <summary>
/// Four floats that belong together.
/// <c>==</c> treats nearly equal vectors as equal, <c>Equals</c> only exact ones.
/// </summary>
public struct Vector4(float x, float y, float z, float w) : IEquatable<Vector4>
{
    public float x = x, y = y, z = z, w = w;

    public static Vector4 Zero => default;
    public static Vector4 One => new(1, 1, 1, 1);

    /// <summary>
    /// Includes w, so a vector with x, y and z at 0 and w at 2 gives 4.
    /// </summary>
    public readonly float LengthSquared => Dot(this, this);
    public readonly float Length => MathF.Sqrt(LengthSquared);

    /// <summary>The same direction with length 1; zero if this is too short to have one.</summary>
    public readonly Vector4 Normalized
    {
        get
        {
            var length = Length;
            // A NaN length also fails this test and gives zero.
            return length > Maths.NearlyEqual ? this / length : default;
        }
    }

    public void Normalize() => this = Normalized;

    public static Vector4 operator +(Vector4 a, Vector4 b) => new(a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w);
    public static Vector4 operator -(Vector4 a, Vector4 b) => new(a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w);
    public static Vector4 operator -(Vector4 a) => new(-a.x, -a.y, -a.z, -a.w);
    public static Vector4 operator *(Vector4 a, float factor) =>
        new(a.x * factor, a.y * factor, a.z * factor, a.w * factor);
    public static Vector4 operator *(float factor, Vector4 a) => a * factor;
    /// <summary>
    /// There is no check for 0, which gives infinities or NaN by the rules of floats; Normalized
    /// tests the length before it divides.
    /// </summary>
    public static Vector4 operator /(Vector4 a, float divisor) =>
        new(a.x / divisor, a.y / divisor, a.z / divisor, a.w / divisor);
    public static bool operator ==(Vector4 a, Vector4 b) =>
        (a - b).LengthSquared < Maths.NearlyEqual * Maths.NearlyEqual;
    public static bool operator !=(Vector4 a, Vector4 b) => !(a == b);

    /// <summary>
    /// W becomes 0, not 1, so code that needs another w must set it afterwards.
    /// </summary>
    public static implicit operator Vector4(Vector3 v) => new(v.x, v.y, v.z, 0);
    /// <summary>
    /// Cuts w off without dividing by it: (2, 4, 6, 2) becomes (2, 4, 6). Going to Vector3 and back
    /// therefore loses w.
    /// </summary>
    public static implicit operator Vector3(Vector4 v) => new(v.x, v.y, v.z);

    public static float Dot(Vector4 a, Vector4 b) => a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    public static float Distance(Vector4 a, Vector4 b) => (a - b).Length;
    public static Vector4 Scale(Vector4 a, Vector4 b) => new(a.x * b.x, a.y * b.y, a.z * b.z, a.w * b.w);
    public static Vector4 Lerp(Vector4 from, Vector4 to, float share) => LerpUnclamped(from, to, Maths.Clamp01(share));
    /// <summary>
    /// Doesn't normalise, so halfway between two unit vectors the result is shorter than 1 unless
    /// they are equal.
    /// </summary>
    public static Vector4 LerpUnclamped(Vector4 from, Vector4 to, float share) => from + (to - from) * share;

    /// <summary>
    /// Must cover the same four fields as GetHashCode, so that equal values have equal hashes.
    /// </summary>
    public readonly bool Equals(Vector4 other) =>
        x.Equals(other.x) && y.Equals(other.y) && z.Equals(other.z) && w.Equals(other.w);
    public override readonly bool Equals(object? other) => other is Vector4 v && Equals(v);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z, w);
    public override readonly string ToString() => $"({x}, {y}, {z}, {w})";
}
