/*
 * Generates the built-in meshes from formulas and keeps one of each kind until the game ends.
 * Ready looks in the cache first; otherwise the method for the shape fills a Builder, and Build
 * turns the collected lists into a Mesh. Rows adds no vertices but counts on the order in which
 * they were added, so the side of a shape goes in first, from index 0. Callers share the result,
 * so changing such a mesh changes it for all of them.
 */
using System;
using System.Collections.Generic;

namespace Engine;

public sealed partial class Mesh
{
    const int Around = 24, Rings = 8;

    static readonly Dictionary<PrimitiveKind, Mesh> s_ready = [];

    static Mesh() => Game.Ended += s_ready.Clear;

    /// <summary>
    /// A built-in mesh, shared by all callers: a sphere or cube one unit wide, a capsule or cylinder two units high, a quad of one unit
    /// that is seen along +z, a plane ten units wide that is seen from above.
    /// </summary>
    public static Mesh Ready(PrimitiveKind kind)
    {
        // The second test rejects a cached mesh that no longer counts as existing; a new one then
        // takes its entry.
        if (s_ready.TryGetValue(kind, out var known) && known) return known;
        // An unknown kind throws before the assignment, so nothing is stored for it.
        return s_ready[kind] = kind switch
        {
            PrimitiveKind.Sphere => Turned(kind, 0),
            PrimitiveKind.Capsule => Turned(kind, 0.5f),
            PrimitiveKind.Cylinder => Cylinder(),
            PrimitiveKind.Cube => Cube(),
            PrimitiveKind.Plane => Plane(),
            PrimitiveKind.Quad => Quad(),
            _ => throw new ArgumentOutOfRangeException(nameof(kind), kind, "There is no such mesh"),
        };
    }

    static Mesh Quad()
    {
        var builder = new Builder();
        builder.Face(new(-0.5f, -0.5f, 0), Vector3.Right, Vector3.Up);
        return builder.Build(PrimitiveKind.Quad);
    }

    static Mesh Plane()
    {
        var builder = new Builder();
        builder.Face(new(-5, 0, -5), Vector3.Right * 10, Vector3.Forward * 10);
        return builder.Build(PrimitiveKind.Plane);
    }

    static Mesh Cube()
    {
        var builder = new Builder();
        ReadOnlySpan<(Vector3 Right, Vector3 Up)> faces =
        [
            (Vector3.Right, Vector3.Up), (Vector3.Left, Vector3.Up), (Vector3.Forward, Vector3.Up),
            (Vector3.Back, Vector3.Up), (Vector3.Right, Vector3.Forward), (Vector3.Right, Vector3.Back),
        ];
        // The corner is half a unit outwards, left and down from the centre. For right (1, 0, 0)
        // and up (0, 1, 0) the negated cross product is (0, 0, -1), which gives (-0.5, -0.5,
        // -0.5).
        foreach (var (right, up) in faces) builder.Face((Vector3.Cross(right, up) * -1 - right - up) / 2, right, up);
        return builder.Build(PrimitiveKind.Cube);
    }

    static Mesh Cylinder()
    {
        var builder = new Builder();
        for (var side = -1; side <= 1; side += 2)
            for (var i = 0; i <= Around; i++)
            {
                // Step 24 repeats the place of step 0 with u = 1 instead of 0; sharing one vertex
                // would squeeze the whole texture backwards into the last piece.
                var way = Way(i);
                builder.Add(way / 2 + new Vector3(0, side, 0), way, new((float)i / Around, side > 0 ? 1 : 0));
            }
        builder.Rows(0, Around, 1);
        for (var side = -1; side <= 1; side += 2) builder.Disc(new(0, side, 0), side);
        return builder.Build(PrimitiveKind.Cylinder);
    }

    /// <summary>A sphere, or a capsule when each half is moved away from the middle by a distance.</summary>
    static Mesh Turned(PrimitiveKind kind, float apart)
    {
        var builder = new Builder();
        for (var ring = 0; ring <= Rings * 2 + 1; ring++)
        {
            // The middle ring is there twice: once for each half.
            var upper = ring > Rings;
            // Runs from -90 to 90 degrees. Rings 8 and 9 both give 0, and ring 17 gives (16 / 8 -
            // 1) * 90 = 90. The row between 8 and 9 is the capsule's straight wall and has no
            // height in a sphere.
            var angle = ((upper ? ring - 1f : ring) / Rings - 1) * MathF.PI / 2;
            for (var i = 0; i <= Around; i++)
            {
                var way = Way(i) * MathF.Cos(angle) + new Vector3(0, MathF.Sin(angle), 0);
                var height = MathF.Sin(angle) / 2 + (upper ? apart : -apart);
                // Height over total height, so v goes from 0 to 1 without stretching the wall. A
                // capsule's lower middle ring is at -0.5, which gives -0.5 / 2 + 0.5 = 0.25.
                var uv = new Vector2((float)i / Around, height / (1 + 2 * apart) + 0.5f);
                builder.Add(way / 2 + new Vector3(0, upper ? apart : -apart, 0), way, uv);
            }
        }
        builder.Rows(0, Around, Rings * 2 + 1);
        return builder.Build(kind);
    }

    static Vector3 Way(int step) => new(MathF.Cos(step * MathF.Tau / Around), 0, MathF.Sin(step * MathF.Tau / Around));

    sealed class Builder
    {
        readonly List<Vector3> _vertices = [], _normals = [];
        readonly List<Vector2> _uv = [];
        readonly List<int> _triangles = [];

        public void Add(Vector3 vertex, Vector3 normal, Vector2 uv)
        {
            _vertices.Add(vertex);
            _normals.Add(normal);
            _uv.Add(uv);
        }

        /// <summary>Adds a rectangle from its lower left corner, as seen from outside.</summary>
        public void Face(Vector3 corner, Vector3 right, Vector3 up)
        {
            var first = _vertices.Count;
            // The order of the operands makes the normal point outwards: up (0, 1, 0) and right
            // (1, 0, 0) give (0, 0, -1), towards a viewer who looks along +z.
            var normal = Vector3.Cross(up, right).Normalized;
            Add(corner, normal, new(0, 0));
            Add(corner + up, normal, new(0, 1));
            Add(corner + up + right, normal, new(1, 1));
            Add(corner + right, normal, new(1, 0));
            _triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }

        /// <summary>Joins rows of vertices with quads, from the lowest up. Each row has <paramref name="pieces"/> + 1 vertices.</summary>
        public void Rows(int first, int pieces, int rows)
        {
            for (var row = 0; row < rows; row++)
                for (var i = 0; i < pieces; i++)
                {
                    // A row takes pieces + 1 numbers, so with 24 pieces vertex 0 lies below vertex
                    // 25.
                    var (low, high) = (first + row * (pieces + 1) + i, first + (row + 1) * (pieces + 1) + i);
                    _triangles.AddRange([low, high, high + 1, low, high + 1, low + 1]);
                }
        }

        /// <summary>Adds a cylinder's cap, facing up for side 1 and down for -1.</summary>
        public void Disc(Vector3 middle, int side)
        {
            var first = _vertices.Count;
            var normal = new Vector3(0, side, 0);
            for (var i = 0; i < Around; i++)
            {
                var way = Way(i);
                Add(middle + way / 2, normal, new(way.x / 2 + 0.5f, way.z / 2 + 0.5f));
                // A fan from the rim's first vertex, 22 triangles for 24 vertices. The order flips
                // with the side to stay clockwise from outside.
                if (i > 1) _triangles.AddRange(side > 0 ? [first, first + i, first + i - 1] : [first, first + i - 1, first + i]);
            }
        }

        public Mesh Build(PrimitiveKind kind)
        {
            var mesh = new Mesh
            {
                LastName = kind.ToString(),
                Vertices = [.. _vertices],
                Normals = [.. _normals],
                UV = [.. _uv],
                UV2 = [.. _uv],
            };
            // A new mesh has no submeshes, so the default index 0 appends the first.
            mesh.SetTriangles([.. _triangles]);
            return mesh;
        }
    }
}
