using System;
using System.Runtime.CompilerServices;
using Fast = System.Numerics.Matrix4x4;

namespace Engine;

/// <summary>
/// A transformation of column vectors. The fields lie column by column, as the graphics interface reads them.
/// </summary>
public struct Matrix4x4 : IEquatable<Matrix4x4>
{
    public float m00, m10, m20, m30;
    public float m01, m11, m21, m31;
    public float m02, m12, m22, m32;
    public float m03, m13, m23, m33;

    public static Matrix4x4 Identity => new() { m00 = 1, m11 = 1, m22 = 1, m33 = 1 };

    public float this[int row, int column]
    {
        readonly get => Unsafe.Add(ref Unsafe.AsRef(in m00), Index(row, column));
        set => Unsafe.Add(ref m00, Index(row, column)) = value;
    }

    /// <summary>What becomes of one unit along x, y and z, and of the origin, without projection.</summary>
    internal readonly Vector3 AxisX => new(m00, m10, m20);
    internal readonly Vector3 AxisY => new(m01, m11, m21);
    internal readonly Vector3 AxisZ => new(m02, m12, m22);
    internal readonly Vector3 Origin => new(m03, m13, m23);

    /// <summary>The inverse; all zeros if the matrix is singular.</summary>
    public readonly Matrix4x4 Inverse => Fast.Invert(AsFast(), out var inverse) ? Of(inverse) : default;

    public readonly Matrix4x4 Transpose => Of(Fast.Transpose(AsFast()));
    public readonly float Determinant => AsFast().GetDeterminant();

    // The runtime's matrix has the same memory layout but acts on row vectors, so the factors are swapped.
    public static Matrix4x4 operator *(in Matrix4x4 a, in Matrix4x4 b) => Of(b.AsFast() * a.AsFast());

    public static Vector4 operator *(in Matrix4x4 m, Vector4 v) => new(
        m.m00 * v.x + m.m01 * v.y + m.m02 * v.z + m.m03 * v.w,
        m.m10 * v.x + m.m11 * v.y + m.m12 * v.z + m.m13 * v.w,
        m.m20 * v.x + m.m21 * v.y + m.m22 * v.z + m.m23 * v.w,
        m.m30 * v.x + m.m31 * v.y + m.m32 * v.z + m.m33 * v.w);

    public static bool operator ==(in Matrix4x4 a, in Matrix4x4 b) => a.Equals(b);
    public static bool operator !=(in Matrix4x4 a, in Matrix4x4 b) => !a.Equals(b);

    /// <summary>Scales, then turns, then moves.</summary>
    public static Matrix4x4 TRS(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        float x = rotation.x, y = rotation.y, z = rotation.z, w = rotation.w;
        float x2 = 2 * x, y2 = 2 * y, z2 = 2 * z;
        return new()
        {
            m00 = (1 - y * y2 - z * z2) * scale.x, m01 = (x * y2 - w * z2) * scale.y, m02 = (x * z2 + w * y2) * scale.z, m03 = position.x,
            m10 = (x * y2 + w * z2) * scale.x, m11 = (1 - x * x2 - z * z2) * scale.y, m12 = (y * z2 - w * x2) * scale.z, m13 = position.y,
            m20 = (x * z2 - w * y2) * scale.x, m21 = (y * z2 + w * x2) * scale.y, m22 = (1 - x * x2 - y * y2) * scale.z, m23 = position.z,
            m33 = 1,
        };
    }

    /// <summary>A view along -z with clip depth -1 to 1; <paramref name="degrees"/> is its height.</summary>
    public static Matrix4x4 Perspective(float degrees, float aspect, float near, float far)
    {
        var zoom = 1 / MathF.Tan(degrees * (Maths.Radians / 2));
        return new()
        {
            m00 = zoom / aspect,
            m11 = zoom,
            m22 = (far + near) / (near - far), m23 = 2 * far * near / (near - far),
            m32 = -1,
        };
    }

    /// <summary>A view along -z without vanishing point, with clip depth -1 to 1.</summary>
    public static Matrix4x4 Orthographic(float left, float right, float bottom, float top, float near, float far) => new()
    {
        m00 = 2 / (right - left), m03 = (left + right) / (left - right),
        m11 = 2 / (top - bottom), m13 = (bottom + top) / (bottom - top),
        m22 = 2 / (near - far), m23 = (far + near) / (near - far),
        m33 = 1,
    };

    /// <summary>Transforms a point, with division by the last row: for projections.</summary>
    public readonly Vector3 MultiplyPoint(Vector3 point) =>
        MultiplyPoint3x4(point) / (m30 * point.x + m31 * point.y + m32 * point.z + m33);

    /// <summary>Transforms a point by a matrix without projection.</summary>
    public readonly Vector3 MultiplyPoint3x4(Vector3 point) => new(
        m00 * point.x + m01 * point.y + m02 * point.z + m03,
        m10 * point.x + m11 * point.y + m12 * point.z + m13,
        m20 * point.x + m21 * point.y + m22 * point.z + m23);

    /// <summary>Transforms a direction: turned and scaled, not moved.</summary>
    public readonly Vector3 MultiplyVector(Vector3 direction) => new(
        m00 * direction.x + m01 * direction.y + m02 * direction.z,
        m10 * direction.x + m11 * direction.y + m12 * direction.z,
        m20 * direction.x + m21 * direction.y + m22 * direction.z);

    public readonly bool Equals(Matrix4x4 other) => AsFast().Equals(other.AsFast());
    public override readonly bool Equals(object? other) => other is Matrix4x4 m && Equals(m);
    public override readonly int GetHashCode() => AsFast().GetHashCode();

    public override readonly string ToString() =>
        $"({m00}, {m01}, {m02}, {m03}; {m10}, {m11}, {m12}, {m13}; " +
        $"{m20}, {m21}, {m22}, {m23}; {m30}, {m31}, {m32}, {m33})";

    static int Index(int row, int column) => (uint)row < 4 && (uint)column < 4
        ? column * 4 + row
        : throw new ArgumentOutOfRangeException($"A matrix has no element [{row}, {column}]");

    readonly Fast AsFast() => Unsafe.BitCast<Matrix4x4, Fast>(this);
    static Matrix4x4 Of(Fast m) => Unsafe.BitCast<Fast, Matrix4x4>(m);
}
