using System;

namespace Engine;

/// <summary>
/// The geometry of a collider: a box with rounded edges, in any rotation. A sphere is a point with a radius,
/// a capsule a line along its y with a radius; a plain box has radius 0.
/// </summary>
struct Shape
{
    const int Tries = 32;
    const float Exact = 1e-5f;

    public Vector3 Center, X, Y, Z, Half;
    public float Radius;

    public static Shape Point(Vector3 at) => new() { Center = at, X = Vector3.Right, Y = Vector3.Up, Z = Vector3.Forward };

    /// <summary>Half the size of its axis-aligned bounds.</summary>
    public readonly Vector3 Extents => new(Reach(Vector3.Right), Reach(Vector3.Up), Reach(Vector3.Forward));

    /// <summary>How far it reaches from its centre in a direction.</summary>
    public readonly float Reach(Vector3 direction) =>
        MathF.Abs(Vector3.Dot(X, direction)) * Half.x
        + MathF.Abs(Vector3.Dot(Y, direction)) * Half.y
        + MathF.Abs(Vector3.Dot(Z, direction)) * Half.z
        + Radius;

    /// <summary>The point that lies farthest in a direction; the middle of them where a whole edge or side does.</summary>
    public readonly Vector3 Farthest(Vector3 direction) => Center + direction * Radius
        + X * (Half.x * Side(Vector3.Dot(X, direction)))
        + Y * (Half.y * Side(Vector3.Dot(Y, direction)))
        + Z * (Half.z * Side(Vector3.Dot(Z, direction)));

    /// <summary>The point itself if it lies inside, else the nearest one that does.</summary>
    public readonly Vector3 Nearest(Vector3 point)
    {
        var way = ToAxes(point - Center);
        var core = Center + FromAxes(way - Outside(way, Half));
        return Vector3.MoveTowards(core, point, Radius);
    }

    /// <summary>
    /// The gap between two shapes, or how deep they are in each other as a negative number. The normal is the direction in which
    /// this one gets out on the shortest way. Between boxes the gap is no true distance, but it is 0 exactly when they touch,
    /// and it shrinks evenly as they approach.
    /// </summary>
    public readonly float GapTo(in Shape other, out Vector3 normal)
    {
        if (Radius > 0 || other.Radius > 0)
        {
            var way = Radius > 0 ? other.WayToLine(this) : -WayToLine(other);
            var length = way.Length;
            normal = way.Normalized;
            if (normal.LengthSquared > 0) return length - Radius - other.Radius;
        }
        // Separating axes: the normals of both boxes' sides, and the cross products of one edge of each.
        ReadOnlySpan<Vector3> axes = X.Equals(other.X) && Y.Equals(other.Y) ? [X, Y, Z] :
        [
            other.X, other.Y, other.Z, X, Y, Z,
            Vector3.Cross(X, other.X).Normalized, Vector3.Cross(X, other.Y).Normalized, Vector3.Cross(X, other.Z).Normalized,
            Vector3.Cross(Y, other.X).Normalized, Vector3.Cross(Y, other.Y).Normalized, Vector3.Cross(Y, other.Z).Normalized,
            Vector3.Cross(Z, other.X).Normalized, Vector3.Cross(Z, other.Y).Normalized, Vector3.Cross(Z, other.Z).Normalized,
        ];
        var between = Center - other.Center;
        var widest = float.NegativeInfinity;
        normal = default;
        foreach (var axis in axes)
        {
            var along = Vector3.Dot(between, axis);
            var gap = MathF.Abs(along) - Reach(axis) - other.Reach(axis);
            // Of equal gaps the first wins, whatever the rounding. Parallel edges have no cross product.
            if (gap <= widest + Exact || axis.LengthSquared == 0) continue;
            widest = gap;
            normal = along < 0 ? -axis : axis;
        }
        return widest;
    }

    /// <summary>
    /// How far this shape can go in a direction until only the margin is left to the other one; false if it passes by or moves away.
    /// </summary>
    public readonly bool Sweep(Vector3 direction, float distance, in Shape other, float margin, out float travelled, out Vector3 normal)
    {
        travelled = 0;
        var moved = this;
        // The gap is a convex function of the way, so these steps come close quickly and never go too far.
        for (var i = 0; ; i++)
        {
            var gap = moved.GapTo(other, out normal) - margin;
            var closing = -Vector3.Dot(direction, normal);
            if (closing <= Exact || gap > closing * (distance - travelled)) return false;
            if (gap <= Exact || i == Tries) return true;
            travelled += gap / closing;
            moved.Center = Center + direction * travelled;
        }
    }

    /// <summary>The shortest way from this box to the core of a sphere or capsule; zero if that reaches inside.</summary>
    readonly Vector3 WayToLine(in Shape line)
    {
        Vector3 middle = ToAxes(line.Center - Center), half = ToAxes(line.Y * line.Half.y);
        return FromAxes(Outside(middle + half * NearestOnLine(middle, half), Half));
    }

    /// <summary>
    /// Where a line (-1 to 1) comes closest to the box. The slope of the squared distance rises along the line, and is linear between
    /// the planes of the box's sides.
    /// </summary>
    readonly float NearestOnLine(Vector3 middle, Vector3 half)
    {
        float low = -1, high = 1;
        if (Slope(low, middle, half) >= 0) return low;
        if (Slope(high, middle, half) <= 0) return high;
        Vector3 toMax = Half - middle, toMin = -Half - middle;
        ReadOnlySpan<float> corners =
            [toMax.x / half.x, toMin.x / half.x, toMax.y / half.y, toMin.y / half.y, toMax.z / half.z, toMin.z / half.z];
        foreach (var at in corners)
        {
            if (!(at > low && at < high)) continue;
            if (Slope(at, middle, half) > 0) high = at;
            else low = at;
        }
        float falling = Slope(low, middle, half), rising = Slope(high, middle, half);
        return low + (high - low) * (falling / (falling - rising));
    }

    readonly float Slope(float at, Vector3 middle, Vector3 half) => Vector3.Dot(Outside(middle + half * at, Half), half);

    readonly Vector3 ToAxes(Vector3 way) => new(Vector3.Dot(way, X), Vector3.Dot(way, Y), Vector3.Dot(way, Z));
    readonly Vector3 FromAxes(Vector3 way) => X * way.x + Y * way.y + Z * way.z;

    static Vector3 Outside(Vector3 point, Vector3 half) => point - Vector3.Max(-half, Vector3.Min(half, point));

    static float Side(float slope) => slope > 1e-3f ? 1 : slope < -1e-3f ? -1 : 0;
}
