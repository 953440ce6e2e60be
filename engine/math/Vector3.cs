/*
 * Does arithmetic on points and directions in space, and adds the geometry that Quaternion and Ray
 * build on. Dot and Cross are the base: lengths and the tolerant == come from the first, angles
 * from both together. Project serves ProjectOnPlane, and Lerp clamps before it calls
 * LerpUnclamped. SmoothDamp is the one helper with state between calls, held by the caller in the
 * speed it passes by reference.
 */
using System;

namespace Engine;

/// <summary>
/// A point or direction in space: left-handed, y up, objects look along +z.
/// <c>==</c> treats nearly equal vectors as equal, <c>Equals</c> only exact ones.
/// </summary>
public struct Vector3(float x, float y, float z) : IEquatable<Vector3>
{
    public float x = x, y = y, z = z;

    public static Vector3 Zero => default;
    public static Vector3 One => new(1, 1, 1);
    public static Vector3 Up => new(0, 1, 0);
    public static Vector3 Down => new(0, -1, 0);
    public static Vector3 Left => new(-1, 0, 0);
    public static Vector3 Right => new(1, 0, 0);
    public static Vector3 Forward => new(0, 0, 1);
    public static Vector3 Back => new(0, 0, -1);

    public readonly float LengthSquared => Dot(this, this);
    public readonly float Length => MathF.Sqrt(LengthSquared);

    /// <summary>The same direction with length 1; zero if this is too short to have one.</summary>
    public readonly Vector3 Normalized
    {
        get
        {
            var length = Length;
            // Callers rely on the exact zero for a missing direction: Quaternion.AngleAxis and
            // FromTo test for it and return Identity.
            return length > Maths.NearlyEqual ? this / length : default;
        }
    }

    public void Normalize() => this = Normalized;

    public static Vector3 operator +(Vector3 a, Vector3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static Vector3 operator -(Vector3 a, Vector3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);
    public static Vector3 operator -(Vector3 a) => new(-a.x, -a.y, -a.z);
    public static Vector3 operator *(Vector3 a, float factor) => new(a.x * factor, a.y * factor, a.z * factor);
    public static Vector3 operator *(float factor, Vector3 a) => a * factor;
    public static Vector3 operator /(Vector3 a, float divisor) => new(a.x / divisor, a.y / divisor, a.z / divisor);
    public static bool operator ==(Vector3 a, Vector3 b) =>
        (a - b).LengthSquared < Maths.NearlyEqual * Maths.NearlyEqual;
    public static bool operator !=(Vector3 a, Vector3 b) => !(a == b);

    /// <summary>
    /// Positive for directions less than a right angle apart, 0 at a right angle, negative beyond.
    /// SignedAngle and SmoothDamp need only this sign.
    /// </summary>
    public static float Dot(Vector3 a, Vector3 b) => a.x * b.x + a.y * b.y + a.z * b.z;

    /// <summary>
    /// Order matters, as swapping the arguments flips the result: Right with Up gives Forward, Up
    /// with Right gives Back. Parallel vectors give zero.
    /// </summary>
    public static Vector3 Cross(Vector3 a, Vector3 b) =>
        new(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);

    public static float Distance(Vector3 a, Vector3 b) => (a - b).Length;
    public static Vector3 Scale(Vector3 a, Vector3 b) => new(a.x * b.x, a.y * b.y, a.z * b.z);
    public static Vector3 Min(Vector3 a, Vector3 b) =>
        new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y), MathF.Min(a.z, b.z));
    public static Vector3 Max(Vector3 a, Vector3 b) =>
        new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y), MathF.Max(a.z, b.z));
    public static Vector3 Lerp(Vector3 from, Vector3 to, float share) => LerpUnclamped(from, to, Maths.Clamp01(share));
    public static Vector3 LerpUnclamped(Vector3 from, Vector3 to, float share) => from + (to - from) * share;

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float step)
    {
        var way = to - from;
        var length = way.Length;
        // Never passes the target: from 0 to 10 along x, a step of 2 gives 2 and a step of 12
        // gives 10. A negative step moves away, and the test for length 0 then prevents a division
        // by zero.
        return length == 0 || length <= step ? to : from + way * (step / length);
    }

    /// <summary>The unsigned angle between two directions, in degrees.</summary>
    public static float Angle(Vector3 a, Vector3 b) => MathF.Atan2(Cross(a, b).Length, Dot(a, b)) * Maths.Degrees;

    /// <summary>The angle from one direction to the other, in degrees, positive if it turns about the axis.</summary>
    public static float SignedAngle(Vector3 a, Vector3 b, Vector3 axis) =>
        Dot(Cross(a, b), axis) < 0 ? -Angle(a, b) : Angle(a, b);

    /// <summary>
    /// Dividing by the squared length means that onto needn't be normalised: (3, 4, 0) onto (2, 0,
    /// 0) is 6 / 4 times (2, 0, 0), thus (3, 0, 0). A zero onto gives zero, so ProjectOnPlane then
    /// returns v unchanged.
    /// </summary>
    public static Vector3 Project(Vector3 v, Vector3 onto)
    {
        var squared = onto.LengthSquared;
        return squared > 0 ? onto * (Dot(v, onto) / squared) : default;
    }

    public static Vector3 ProjectOnPlane(Vector3 v, Vector3 normal) => v - Project(v, normal);

    /// <summary>See <see cref="Maths.SmoothDamp"/>.</summary>
    public static Vector3 SmoothDamp(
        Vector3 from, Vector3 to, ref Vector3 speed, float smoothTime, float seconds,
        float greatestSpeed = float.PositiveInfinity)
    {
        // No time has passed, so the speed is left as it was for the next call.
        if (seconds <= 0) return from;
        var way = from - to;
        var reach = greatestSpeed * Maths.Usable(smoothTime);
        // Shortens the offset to the reach but keeps its direction, which limits how hard a
        // distant target pulls.
        var near = way.Length > reach ? way * (reach / way.Length) : way;
        var (decay, frequency) = Maths.Spring(smoothTime, seconds);
        var pull = (speed + near * frequency) * seconds;
        // From - near is the target itself, or a nearer point on the way to it if the offset was
        // cut. The offset from that point is what decays.
        var next = from - near + (near + pull) * decay;
        // A remaining offset that no longer points the same way as the first means the target is
        // reached or passed. With offsets of 2 before and -0.1 after, the product is -0.2, so it
        // stops on the target instead of swinging about it.
        if (Dot(next - to, way) <= 0)
        {
            speed = default;
            return to;
        }
        // Must come after pull, which needs the old speed. The caller has to keep this value and
        // pass it in again, or the motion starts afresh with each call.
        speed = (speed - pull * frequency) * decay;
        return next;
    }

    public readonly bool Equals(Vector3 other) => x.Equals(other.x) && y.Equals(other.y) && z.Equals(other.z);
    public override readonly bool Equals(object? other) => other is Vector3 v && Equals(v);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z);
    public override readonly string ToString() => $"({x}, {y}, {z})";
}
