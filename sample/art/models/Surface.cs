using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Modelling;

/// <summary>Which bones a point of a surface follows, and how much.</summary>
delegate IReadOnlyList<(Bone Bone, float Weight)> Hold(Vector3 at);

/// <summary>All that has one material. Its forms are rings of points, joined to tubes, bowls and balls.</summary>
sealed class Surface(string material, bool bright)
{
    /// <summary>A ring's middle, its radii to the side and to the front, and its colour (0xRRGGBB).</summary>
    readonly record struct Ring(Vector3 Middle, Vector3 Side, Vector3 Front, int Color);

    public string Material => material;

    /// <summary>Shines by itself.</summary>
    public bool Bright => bright;

    public List<Vector3> Places { get; } = [];
    public List<Vector3> Normals { get; } = [];
    public List<int> Colors { get; } = [];
    public List<IReadOnlyList<(Bone Bone, float Weight)>> Holds { get; } = [];
    public List<int> Triangles { get; } = [];

    /// <summary>Rings around an axis, from its start on. Two at the same place make an edge.</summary>
    public void Turn(Hold hold, Vector3 start, Vector3 axis, int sides, params (float Along, float Width, float Depth, int Color)[] rings)
    {
        axis = Vector3.Normalize(axis);
        var side = Across(axis, MathF.Abs(axis.X) > 0.9f ? -Vector3.UnitY : Vector3.UnitX);
        var front = Vector3.Cross(side, axis);
        Join(hold, sides, [.. rings.Select(r => new Ring(start + axis * r.Along, side * r.Width, front * r.Depth, r.Color))]);
    }

    /// <summary>A round limb that may bend.</summary>
    public void Tube(Hold hold, int sides, params (Vector3 At, float Radius, int Color)[] rings)
    {
        var side = Vector3.Zero;
        Join(hold, sides, [.. rings.Select((ring, i) =>
        {
            var way = Vector3.Normalize(rings[i..].Select(r => r.At).FirstOrDefault(at => at != ring.At, ring.At) - rings[..i].Select(r => r.At).LastOrDefault(at => at != ring.At, ring.At));
            side = Across(way, side != Vector3.Zero ? side : MathF.Abs(way.X) > 0.9f ? Vector3.UnitZ : Vector3.UnitX);
            return new Ring(ring.At, side * ring.Radius, Vector3.Cross(side, way) * ring.Radius, ring.Color);
        })]);
    }

    /// <summary>An egg whose colour changes from the lower to the upper end of its axis.</summary>
    public void Ball(Hold hold, Vector3 middle, Vector3 radius, int low, int high, int rings, int sides, Vector3? axis = null) =>
        Turn(hold, middle, axis ?? Vector3.UnitY, sides, [.. Enumerable.Range(0, rings + 1).Select(i =>
        {
            var angle = MathF.PI * i / rings;
            var (along, width) = (-MathF.Cos(angle), MathF.Sin(angle));
            return (along * radius.Y, width * radius.X, width * radius.Z, Mix(low, high, along / 2 + 0.5f));
        })]);

    /// <summary>Colours what was added since there were so many points: there wholly, where the share is 1.</summary>
    public void Paint(int first, int color, Func<Vector3, float> share)
    {
        for (var i = first; i < Places.Count; i++) Colors[i] = Mix(Colors[i], color, share(Places[i]));
    }

    static int Mix(int from, int to, float share)
    {
        return Part(16) | Part(8) | Part(0);

        int Part(int shift) => (int)MathF.Round(float.Lerp(from >> shift & 255, to >> shift & 255, share)) << shift;
    }

    static Vector3 Across(Vector3 way, Vector3 wanted) => Vector3.Normalize(wanted - way * Vector3.Dot(wanted, way));

    void Join(Hold hold, int sides, Ring[] rings)
    {
        var first = Triangles.Count;
        var firstPlace = Places.Count;
        int[] starts = [.. rings.Select(ring => Add(ring, hold, sides))];
        for (var r = 1; r < rings.Length; r++)
        {
            var (low, high) = (rings[r - 1], rings[r]);
            if (low with { Color = high.Color } == high) continue;
            for (var i = 0; i < sides; i++)
            {
                int a = Point(low, starts[r - 1], i), b = Point(low, starts[r - 1], i + 1), c = Point(high, starts[r], i + 1), d = Point(high, starts[r], i);
                if (a != b) Triangles.AddRange([a, b, c]);
                if (c != d) Triangles.AddRange([a, c, d]);
            }
        }
        FaceOutwards(first, Places[firstPlace..].Aggregate((a, b) => a + b) / (Places.Count - firstPlace));
        SetNormals(first);

        int Point(Ring ring, int start, int i) => ring.Side == Vector3.Zero ? start : start + i % sides;
    }

    /// <summary>An empty ring is one point.</summary>
    int Add(Ring ring, Hold hold, int sides)
    {
        var start = Places.Count;
        for (var i = 0; i < (ring.Side == Vector3.Zero ? 1 : sides); i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / sides);
            Places.Add(ring.Middle + ring.Side * sin + ring.Front * cos);
            Normals.Add(Vector3.Zero);
            Colors.Add(ring.Color);
            Holds.Add(hold(Places[^1]));
        }
        return start;
    }

    void FaceOutwards(int first, Vector3 middle)
    {
        var outwards = 0f;
        for (var i = first; i < Triangles.Count; i += 3) outwards += Vector3.Dot(NormalAt(i), Places[Triangles[i]] - middle);
        if (outwards >= 0) return;
        for (var i = first; i < Triangles.Count; i += 3) (Triangles[i + 1], Triangles[i + 2]) = (Triangles[i + 2], Triangles[i + 1]);
    }

    void SetNormals(int first)
    {
        for (var i = first; i < Triangles.Count; i++) Normals[Triangles[i]] += NormalAt(i - (i - first) % 3);
        for (var i = first; i < Triangles.Count; i++) Normals[Triangles[i]] = Vector3.Normalize(Normals[Triangles[i]]);
    }

    /// <summary>As long as the triangle is large.</summary>
    Vector3 NormalAt(int triangle) =>
        Vector3.Cross(Places[Triangles[triangle + 1]] - Places[Triangles[triangle]], Places[Triangles[triangle + 2]] - Places[Triangles[triangle]]);
}
