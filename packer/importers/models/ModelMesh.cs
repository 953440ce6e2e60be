/*
 * Joins the primitives of a glTF mesh into the flat lists of one engine mesh. Open settles which
 * source vertices a part uses and how its triangles index them. Each vertex list is then built by
 * going through the parts, and through each part's Vertices, in the same order, so that entry n of
 * every list belongs to the same vertex. SetTriangles shifts the parts' corners to fit the joined
 * lists, and SetWeights adds bones if there is a skin.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using SharpGLTF.Schema2;
using Numbers = System.Numerics;

namespace Packer;

/// <summary>A mesh on its way into an asset. Each of its parts becomes a submesh.</summary>
sealed class ModelMesh
{
    /// <summary>A primitive, the indices of the source vertices that it uses, and its triangles' corners as indices into those.</summary>
    sealed record Part(MeshPrimitive Source, int[] Vertices, int[] Corners);

    /// <summary>The most bones that one vertex can follow.</summary>
    const int MostBones = 4;

    readonly ModelSpace _space;
    readonly Part[] _parts;
    readonly DraftRecord _mesh = new(typeof(Engine.Mesh));

    public ModelMesh(SharpGLTF.Schema2.Mesh mesh, ModelSpace space)
    {
        _space = space;
        _parts = [.. mesh.Primitives.Select(Open)];
    }

    /// <summary>
    /// The record belongs to the instance, and a second call would write into the one already
    /// returned. Model therefore creates a ModelMesh for each pair of mesh and skin.
    /// </summary>
    public DraftRecord Describe(Skin? skin)
    {
        Set("vertices", _parts.SelectMany(Places));
        Set("normals", _parts.SelectMany(Normals));
        SetIfAny("COLOR_0", "colors", a => a.AsColorArray(1), c => (Color32)ModelSpace.Color(c), new Color32(255, 255, 255, 255));
        // In glTF v runs from the top, in the engine from the bottom.
        SetIfAny("TEXCOORD_0", "uv", a => a.AsVector2Array(), v => new Vector2(v.X, 1 - v.Y), default);
        SetIfAny("TEXCOORD_1", "uv2", a => a.AsVector2Array(), v => new Vector2(v.X, 1 - v.Y), default);
        SetTriangles();
        if (skin is not null) SetWeights(skin);
        return _mesh;
    }

    /// <summary>Without normals a surface is flat, and its triangles can't share vertices.</summary>
    static Part Open(MeshPrimitive part)
    {
        // The second and third corners are swapped, which reverses the winding: 0, 1, 2 becomes 0,
        // 2, 1.
        int[] corners = [.. part.GetTriangleIndices().SelectMany(t => new[] { t.Item1, t.Item3, t.Item2 })];
        // Without normals every corner becomes a vertex: a quad of two triangles with 4 source
        // vertices gets 6, numbered 0 to 5. With normals the source vertices stay and the corners
        // index them.
        return part.GetVertexAccessor("NORMAL") is null
            ? new(part, corners, [.. Enumerable.Range(0, corners.Length)])
            : new(part, [.. Enumerable.Range(0, part.GetVertexAccessor("POSITION").Count)], corners);
    }

    void Set<T>(string member, IEnumerable<T> values) => _mesh.Values[member] = Model.ListOf(values);

    void SetIfAny<T, TResult>(
        string attribute, string member, Func<Accessor, IReadOnlyList<T>> read, Func<T, TResult> convert, TResult otherwise)
    {
        // An attribute that no part has is left out of the mesh altogether.
        if (_parts.All(part => part.Source.GetVertexAccessor(attribute) is null)) return;
        Set(member, _parts.SelectMany(part =>
        {
            // A part without the attribute still fills its share, or the values of later parts
            // would slide onto the wrong vertices.
            if (part.Source.GetVertexAccessor(attribute) is not { } accessor) return part.Vertices.Select(_ => otherwise);
            var values = read(accessor);
            return part.Vertices.Select(i => convert(values[i]));
        }));
    }

    IEnumerable<Vector3> Places(Part part)
    {
        var places = part.Source.GetVertexAccessor("POSITION").AsVector3Array();
        return part.Vertices.Select(i => _space.Place(places[i]));
    }

    IEnumerable<Vector3> Normals(Part part)
    {
        if (part.Source.GetVertexAccessor("NORMAL")?.AsVector3Array() is { } normals)
            return part.Vertices.Select(i => ModelSpace.Direction(normals[i]));
        // Open gave such a part one vertex for each corner, so every three places are a triangle.
        // The cross product of two edges is its normal, repeated for the three corners: 0,0,0 and
        // 1,0,0 and 0,1,0 give 0,0,1.
        return Places(part).Chunk(3).SelectMany(t => Enumerable.Repeat(Vector3.Cross(t[1] - t[0], t[2] - t[0]).Normalized, 3));
    }

    void SetTriangles()
    {
        List<int> triangles = [], ends = [];
        var first = 0;
        foreach (var part in _parts)
        {
            // Corners count within their part, so they are shifted by the vertices of the parts
            // before: after a part with 4 vertices, corner 2 becomes 6. AddRange evaluates the
            // query at once, before "first" moves on.
            triangles.AddRange(part.Corners.Select(corner => first + corner));
            // Where the submesh stops in the joined list: two triangles and then one give the ends
            // 6 and 9.
            ends.Add(triangles.Count);
            first += part.Vertices.Length;
        }
        Set("triangles", triangles);
        Set("ends", ends);
    }

    void SetWeights(Skin skin)
    {
        var holds = _parts.SelectMany(Holds).ToArray();
        Set("bones", holds.Select(hold => hold.Bones));
        Set("weights", holds.Select(hold => hold.Weights));
        // Bind poses keep the order of the skin's joints. DescribeRenderer lists the bones in that
        // order too, and the vertices' bone indices count into it.
        Set("bindPoses", skin.InverseBindMatrices.SelectMany(_space.Columns));
    }

    /// <summary>For each vertex its four heaviest bones and their normalised weights.</summary>
    static IEnumerable<(Vector4 Bones, Vector4 Weights)> Holds(Part part)
    {
        // glTF stores bones in sets of four, JOINTS_0 with WEIGHTS_0 and so on. The range is lazy
        // and stops at the first set that is incomplete.
        var sets = Enumerable.Range(0, int.MaxValue)
            .Select(set => (Bones: Read("JOINTS_", set), Weights: Read("WEIGHTS_", set)))
            .TakeWhile(set => set.Bones is not null && set.Weights is not null)
            .ToArray();
        return part.Vertices.Select(i =>
        {
            // With two sets a vertex has eight candidates, of which the four heaviest stay.
            var most = sets.SelectMany(set => Enumerable.Range(0, 4).Select(k => (Bone: set.Bones![i][k], Weight: set.Weights![i][k])))
                .OrderByDescending(hold => hold.Weight).Take(MostBones).ToArray();
            // Dividing by the sum makes up for dropped bones: 0.4, 0.2, 0.1 and 0.1 add up to 0.8
            // and become 0.5, 0.25, 0.125 and 0.125.
            var sum = most.Sum(hold => hold.Weight);
            return (new Vector4(most[0].Bone, most[1].Bone, most[2].Bone, most[3].Bone),
                new Vector4(most[0].Weight / sum, most[1].Weight / sum, most[2].Weight / sum, most[3].Weight / sum));
        });

        IReadOnlyList<Numbers.Vector4>? Read(string name, int set) => part.Source.GetVertexAccessor(name + set)?.AsVector4Array();
    }
}
