using System;

namespace Engine;

/// <summary>A box along the axes: its middle and half its size.</summary>
public struct Bounds : IEquatable<Bounds>
{
    public Vector3 center, extents;

    public Bounds(Vector3 center, Vector3 size)
    {
        this.center = center;
        extents = size / 2;
    }

    public static Bounds MinMax(Vector3 min, Vector3 max) => new((min + max) / 2, max - min);

    /// <summary>The smallest box that holds all points; there must be one.</summary>
    public static Bounds Around(ReadOnlySpan<Vector3> points)
    {
        var (min, max) = (points[0], points[0]);
        foreach (var point in points) (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        return MinMax(min, max);
    }

    public readonly Vector3 Min => center - extents;
    public readonly Vector3 Max => center + extents;

    public Vector3 Size
    {
        readonly get => extents * 2;
        set => extents = value / 2;
    }

    public static bool operator ==(Bounds a, Bounds b) => a.center == b.center && a.extents == b.extents;
    public static bool operator !=(Bounds a, Bounds b) => !(a == b);

    public void Encapsulate(Vector3 point) => this = MinMax(Vector3.Min(Min, point), Vector3.Max(Max, point));
    public void Encapsulate(Bounds other) => this = MinMax(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public readonly bool Contains(Vector3 point)
    {
        var way = point - center;
        return MathF.Abs(way.x) <= extents.x && MathF.Abs(way.y) <= extents.y && MathF.Abs(way.z) <= extents.z;
    }

    public readonly bool Intersects(Bounds other)
    {
        Vector3 way = other.center - center, reach = extents + other.extents;
        return MathF.Abs(way.x) <= reach.x && MathF.Abs(way.y) <= reach.y && MathF.Abs(way.z) <= reach.z;
    }

    /// <summary>Where a ray enters the box, along its direction; 0 if it starts inside.</summary>
    public readonly bool Intersects(Ray ray, out float distance)
    {
        Vector3 min = Min, max = Max;
        float enter = 0, leave = float.PositiveInfinity;
        distance = 0;
        if (!Narrow(ray.origin.x, ray.direction.x, min.x, max.x, ref enter, ref leave) ||
            !Narrow(ray.origin.y, ray.direction.y, min.y, max.y, ref enter, ref leave) ||
            !Narrow(ray.origin.z, ray.direction.z, min.z, max.z, ref enter, ref leave)) return false;
        distance = enter;
        return true;
    }

    public readonly bool Equals(Bounds other) => center.Equals(other.center) && extents.Equals(other.extents);
    public override readonly bool Equals(object? other) => other is Bounds b && Equals(b);
    public override readonly int GetHashCode() => HashCode.Combine(center, extents);
    public override readonly string ToString() => $"(center {center}, extents {extents})";

    static bool Narrow(float origin, float direction, float min, float max, ref float enter, ref float leave)
    {
        if (direction == 0) return origin >= min && origin <= max;
        float a = (min - origin) / direction, b = (max - origin) / direction;
        enter = MathF.Max(enter, MathF.Min(a, b));
        leave = MathF.Min(leave, MathF.Max(a, b));
        return enter <= leave;
    }
}
