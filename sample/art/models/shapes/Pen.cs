using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Modelling;

/// <summary>
/// Adds shapes to a figure. Every shape is a row of rings; two rings at the same place make a hard edge.
/// Positions are relative to the pen's origin, and the shapes follow its hold.
/// </summary>
sealed record Pen(List<Shape> Shapes, Hold Hold, Vector3 Origin)
{
    int? _sides;
    float _arc = 360;
    bool _curved;

    public Finish Finish { get; private init; }

    /// <summary>Its shapes shine by themselves.</summary>
    public Pen Bright => this with { Finish = Finish.Bright };

    /// <summary>Rounds the outline off by a further ring between every two.</summary>
    public Pen Curved => this with { _curved = true };

    /// <summary>Without it, larger shapes get more sides.</summary>
    public Pen Sides(int sides) => this with { _sides = sides };

    /// <summary>Draws only that many degrees around the front; with a negative number, around the back.</summary>
    public Pen Arc(float degrees) => this with { _arc = degrees };

    public Pen At(float x, float y, float z) => At(new(x, y, z));

    public Pen At(Vector3 offset) => this with { Origin = Origin + offset };

    /// <summary>Oval rings around an axis, as turned on a lathe.</summary>
    public Shape TurnAlong(Vector3 axis, params (float Along, float Width, float Depth, int Color)[] rings) =>
        Join(Around(default, axis, rings));

    /// <summary>Round rings around an axis.</summary>
    public Shape TurnAlong(Vector3 axis, params (float Along, float Radius, int Color)[] rings) =>
        TurnAlong(axis, [.. rings.Select(ring => (ring.Along, ring.Radius, ring.Radius, ring.Color))]);

    /// <summary>Round rings above one another.</summary>
    public Shape Turn(params (float Y, float Radius, int Color)[] rings) => TurnAlong(Vector3.UnitY, rings);

    /// <summary>Oval rings above one another.</summary>
    public Shape Turn(params (float Y, float Width, float Depth, int Color)[] rings) => TurnAlong(Vector3.UnitY, rings);

    /// <summary>Round rings along a path.</summary>
    public Shape Tube(params (Vector3 At, float Radius, int Color)[] rings)
    {
        var path = rings.Select(ring => ring.At).Distinct().ToList();
        var side = MathF.Abs(Vector3.Normalize(path[1] - path[0]).X) > 0.9f ? Vector3.UnitZ : Vector3.UnitX;
        return Join([.. rings.Select(ring =>
        {
            var i = path.IndexOf(ring.At);
            var way = Vector3.Normalize(path[Math.Min(i + 1, path.Count - 1)] - path[Math.Max(i - 1, 0)]);
            side = Across(way, side);
            return new Ring(ring.At, side * ring.Radius, Vector3.Cross(side, way) * ring.Radius, ring.Color);
        })]);
    }

    /// <summary>A tube of one colour.</summary>
    public Shape Tube(int color, params (float X, float Y, float Z, float Radius)[] rings) =>
        Tube([.. rings.Select(ring => (new Vector3(ring.X, ring.Y, ring.Z), ring.Radius, color))]);

    /// <summary>A stretched ball. The radius's y lies along the axis, at whose upper end it takes the second colour.</summary>
    public Shape Egg(Vector3 middle, Vector3 radius, int color, int? top = null, Vector3? axis = null)
    {
        var steps = (_sides ?? SidesFor(MathF.Max(radius.X, radius.Z))) / 2 + 1;
        return Join(Around(middle, axis ?? Vector3.UnitY, [.. Enumerable.Range(0, steps + 1).Select(step =>
        {
            var (width, below) = float.SinCosPi((float)step / steps);
            return (-below * radius.Y, width * radius.X, width * radius.Z, Colors.Mix(color, top ?? color, 0.5f - below / 2));
        })]));
    }

    public Shape Ball(Vector3 middle, float radius, int color, int? top = null) => Egg(middle, new Vector3(radius), color, top);

    /// <summary>A flat pointed shape, such as a feather, a reed or a blade, whose flat side looks in a direction.</summary>
    public Shape Leaf(Vector3 from, Vector3 to, float width, Vector3 facing, int color, int tip)
    {
        var normal = Across(Vector3.Normalize(to - from), facing);
        var side = Vector3.Cross(Vector3.Normalize(to - from), normal);
        return Sides(4).Join([Section(0, 0.45f), Section(0.55f, 1), Section(1, 0)]);

        Ring Section(float share, float size) =>
            new(Vector3.Lerp(from, to, share), side * width * size, normal * width * size * 0.3f, Colors.Mix(color, tip, share));
    }

    /// <summary>Directions around the upright axis, from the front on. The shift is a share of one step.</summary>
    public static IEnumerable<Vector3> Round(int count, float shift = 0) =>
        Enumerable.Range(0, count).Select(i => float.SinCosPi(2 * (i + shift) / count)).Select(way => new Vector3(way.SinPi, 0, way.CosPi));

    static int SidesFor(float radius) => 2 * (int)Math.Clamp(MathF.Round(MathF.Sqrt(radius) * 19), 2, 11);

    static Vector3 Across(Vector3 way, Vector3 wanted) => Vector3.Normalize(wanted - way * Vector3.Dot(wanted, way));

    static Ring[] Around(Vector3 start, Vector3 axis, (float Along, float Width, float Depth, int Color)[] rings)
    {
        axis = Vector3.Normalize(axis);
        var side = MathF.Abs(axis.Y) > 0.7f ? Across(axis, Vector3.UnitX) : Vector3.Normalize(Vector3.Cross(Vector3.UnitY, axis));
        var front = Vector3.Cross(side, axis);
        return [.. rings.Select(ring => new Ring(start + axis * ring.Along, side * ring.Width, front * ring.Depth, ring.Color))];
    }

    /// <summary>Adds the middle of a Catmull-Rom curve between every two rings.</summary>
    static IEnumerable<Ring> Subdivide(Ring[] rings)
    {
        for (var i = 0; i + 1 < rings.Length; i++)
        {
            var (low, high) = (rings[i], rings[i + 1]);
            yield return low;
            if (low.Coincides(high)) continue;
            var (before, after) = (rings[Math.Max(i - 1, 0)], rings[Math.Min(i + 2, rings.Length - 1)]);
            yield return new(Middle(r => r.Middle), Middle(r => r.Side), Middle(r => r.Front), Colors.Mix(low.Color, high.Color, 0.5f));

            Vector3 Middle(Func<Ring, Vector3> part) => (9 * (part(low) + part(high)) - part(before) - part(after)) / 16;
        }
        yield return rings[^1];
    }

    Shape Join(Ring[] rings)
    {
        if (_curved) rings = [.. Subdivide(rings)];
        var sides = _sides ?? SidesFor(rings.Max(ring => MathF.Max(ring.Side.Length(), ring.Front.Length())));
        var perRing = _arc == 360 ? sides : sides + 1;
        List<Vector3> points = [];
        List<int> colors = [], starts = [], triangles = [];
        foreach (var ring in rings)
        {
            starts.Add(points.Count);
            for (var i = 0; i < (ring.IsPoint ? 1 : perRing); i++)
            {
                points.Add(ring.At(float.DegreesToRadians(MathF.Abs(_arc) * ((float)i / sides - 0.5f) + (_arc < 0 ? 180 : 0))));
                colors.Add(ring.Color);
            }
        }
        for (var r = 1; r < rings.Length; r++)
        {
            if (rings[r - 1].Coincides(rings[r])) continue;
            for (var i = 0; i < sides; i++)
            {
                if (!rings[r - 1].IsPoint) triangles.AddRange([Point(r - 1, i), Point(r - 1, i + 1), Point(r, i + 1)]);
                if (!rings[r].IsPoint) triangles.AddRange([Point(r - 1, i), Point(r, i + 1), Point(r, i)]);
            }
        }
        if (Volume(points, triangles) < 0) triangles.Reverse();
        Shapes.Add(new(this, points, colors, triangles));
        return Shapes[^1];

        int Point(int ring, int i) => starts[ring] + (rings[ring].IsPoint ? 0 : i % perRing);
    }

    /// <summary>Negative when the triangles face inwards.</summary>
    static float Volume(List<Vector3> points, List<int> triangles)
    {
        var middle = points.Aggregate(Vector3.Add) / points.Count;
        return triangles.Select(i => points[i] - middle).Chunk(3).Sum(t => Vector3.Dot(t[0], Vector3.Cross(t[1], t[2])));
    }
}
