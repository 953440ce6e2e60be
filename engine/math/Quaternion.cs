using System;
using System.Runtime.CompilerServices;
using Fast = System.Numerics.Quaternion;

namespace Engine;

/// <summary>
/// A rotation. Euler angles are degrees, applied about z, then x, then y. <c>==</c> treats nearly equal
/// rotations as equal, <c>Equals</c> only exact ones.
/// </summary>
public struct Quaternion(float x, float y, float z, float w) : IEquatable<Quaternion>
{
    public float x = x, y = y, z = z, w = w;

    public static Quaternion Identity => new(0, 0, 0, 1);

    public readonly Quaternion Normalized
    {
        get
        {
            var length = MathF.Sqrt(Dot(this, this));
            return length > 0 ? new(x / length, y / length, z / length, w / length) : Identity;
        }
    }

    /// <summary>The Euler angles of this rotation, each from 0 to 360.</summary>
    public Vector3 EulerAngles
    {
        readonly get => ToEuler();
        set => this = Euler(value);
    }

    public static Quaternion operator *(Quaternion a, Quaternion b) => new(
        a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y,
        a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
        a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x,
        a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z);

    public static Vector3 operator *(Quaternion rotation, Vector3 v)
    {
        var axis = new Vector3(rotation.x, rotation.y, rotation.z);
        var turn = 2 * Vector3.Cross(axis, v);
        return v + rotation.w * turn + Vector3.Cross(axis, turn);
    }

    public static bool operator ==(Quaternion a, Quaternion b) => Dot(a, b) > 1 - 1e-6f;
    public static bool operator !=(Quaternion a, Quaternion b) => !(a == b);

    public static float Dot(Quaternion a, Quaternion b) => a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;

    /// <summary>The rotation back.</summary>
    public static Quaternion Inverse(Quaternion a) => new(-a.x, -a.y, -a.z, a.w);

    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.x, degrees.y, degrees.z);

    public static Quaternion Euler(float x, float y, float z)
    {
        const float half = Maths.Radians / 2;
        var (sx, cx) = MathF.SinCos(x * half);
        var (sy, cy) = MathF.SinCos(y * half);
        var (sz, cz) = MathF.SinCos(z * half);
        return new(
            cy * sx * cz + sy * cx * sz,
            sy * cx * cz - cy * sx * sz,
            cy * cx * sz - sy * sx * cz,
            cy * cx * cz + sy * sx * sz);
    }

    public static Quaternion AngleAxis(float degrees, Vector3 axis)
    {
        axis = axis.Normalized;
        if (axis.LengthSquared == 0) return Identity;
        var (sine, cosine) = MathF.SinCos(degrees * (Maths.Radians / 2));
        return new(axis.x * sine, axis.y * sine, axis.z * sine, cosine);
    }

    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Vector3.Up);

    /// <summary>Turns +z to <paramref name="forward"/> and +y as near to <paramref name="up"/> as can be.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        var z = forward.Normalized;
        var x = Vector3.Cross(up.Normalized, z).Normalized;
        return x.LengthSquared == 0 ? FromTo(Vector3.Forward, z) : FromAxes(x, Vector3.Cross(z, x), z);
    }

    /// <summary>The shortest rotation that turns one direction into another.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        from = from.Normalized;
        to = to.Normalized;
        if (from.LengthSquared == 0 || to.LengthSquared == 0) return Identity;
        // Between opposite directions any axis across will do.
        if (from == -to)
            return AngleAxis(180, Vector3.Cross(from, MathF.Abs(from.x) < 0.7f ? Vector3.Right : Vector3.Up));
        var axis = Vector3.Cross(from, to);
        return new Quaternion(axis.x, axis.y, axis.z, (from + to).LengthSquared / 2).Normalized;
    }

    /// <summary>The angle of the rotation that leads from one to the other, 0 to 180 degrees.</summary>
    public static float Angle(Quaternion a, Quaternion b)
    {
        // The arc cosine of the product would lose small angles in the rounding.
        var difference = new Vector4(a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w).Length;
        var sum = new Vector4(a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w).Length;
        return 4 * Maths.Degrees * MathF.Atan2(MathF.Min(difference, sum), MathF.Max(difference, sum));
    }

    public static Quaternion Lerp(Quaternion from, Quaternion to, float share) => LerpUnclamped(from, to, Maths.Clamp01(share));

    /// <summary>Goes on turning where the share is below 0 or above 1. The result is normalised.</summary>
    public static Quaternion LerpUnclamped(Quaternion from, Quaternion to, float share) =>
        Of(Fast.Lerp(from.AsFast(), to.AsFast(), share));

    public static Quaternion Slerp(Quaternion from, Quaternion to, float share) =>
        SlerpUnclamped(from, to, Maths.Clamp01(share));

    // Normalised, because callers feed each result into the next frame's call and errors would add up.
    public static Quaternion SlerpUnclamped(Quaternion from, Quaternion to, float share) =>
        Of(Fast.Slerp(from.AsFast(), to.AsFast(), share)).Normalized;

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float degrees)
    {
        var way = Angle(from, to);
        return way == 0 || way <= degrees ? to : SlerpUnclamped(from, to, degrees / way);
    }

    public readonly bool Equals(Quaternion other) =>
        x.Equals(other.x) && y.Equals(other.y) && z.Equals(other.z) && w.Equals(other.w);

    public override readonly bool Equals(object? other) => other is Quaternion q && Equals(q);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z, w);
    public override readonly string ToString() => $"({x}, {y}, {z}, {w})";

    /// <summary>The rotation that turns the axes of space into these three.</summary>
    static Quaternion FromAxes(Vector3 x, Vector3 y, Vector3 z) => Of(Fast.CreateFromRotationMatrix(new(
        x.x, x.y, x.z, 0,
        y.x, y.y, y.z, 0,
        z.x, z.y, z.z, 0,
        0, 0, 0, 1)));

    // Half the sum and half the difference of the angles about y and z can be read off exactly, even where the
    // angle about x comes near a right angle. There one of the two is lost and z is taken as 0.
    readonly Vector3 ToEuler()
    {
        double upper = Math.Sqrt(Square(w + x) + Square(y - z)), lower = Math.Sqrt(Square(w - x) + Square(y + z));
        var difference = Math.Atan2(y - z, w + x);
        var sum = Math.Atan2(y + z, w - x);
        if (lower < 1e-6) sum = difference;
        else if (upper < 1e-6) difference = sum;
        return new(
            Positive(2 * Math.Atan2(upper, lower) - Math.PI / 2),
            Positive(sum + difference),
            Positive(sum - difference));

        static double Square(double value) => value * value;
    }

    // An angle that is a rounding error short of a full turn must read as 0.
    static float Positive(double radians)
    {
        var degrees = radians * (180 / Math.PI) % 360;
        if (degrees < 0) degrees += 360;
        return degrees < 360 - 1e-4 ? (float)degrees : 0;
    }

    readonly Fast AsFast() => Unsafe.BitCast<Quaternion, Fast>(this);
    static Quaternion Of(Fast q) => Unsafe.BitCast<Fast, Quaternion>(q);
}
