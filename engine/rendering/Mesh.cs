using System;
using System.Collections.Generic;
using System.IO;

namespace Engine;

/// <summary>
/// Vertices and the triangles between them, in submeshes that can each have a material of their own. The arrays aren't copied: after
/// changing one in place, assign it again so that it is uploaded.
/// </summary>
public sealed partial class Mesh : EngineObject, IPackedAsset
{
    [Flags]
    enum Part { None = 0, Vertices = 1, Normals = 2, Colors = 4, UV = 8, UV2 = 16, Weights = 32, Triangles = 64, All = 127 }

    [Saved("vertices")] Vector3[] _vertices = [];
    [Saved("normals")] Vector3[] _normals = [];
    [Saved("colors")] Color32[] _colors = [];
    [Saved("uv")] Vector2[] _uv = [];
    [Saved("uv2")] Vector2[] _uv2 = [];

    /// <summary>For each vertex the numbers of up to four bones, and how much it follows each.</summary>
    [Saved("bones")] Vector4[] _bones = [];
    [Saved("weights")] Vector4[] _weights = [];

    /// <summary>The columns of the matrices, four for each bone.</summary>
    [Saved("bindPoses")] Vector4[] _bindPoses = [];

    /// <summary>Three vertices for each triangle, clockwise when seen from outside.</summary>
    [Saved("triangles")] int[] _triangles = [];

    /// <summary>Where in the triangles each submesh ends.</summary>
    [Saved("ends")] int[] _ends = [];

    Part _changed = Part.All;
    Bounds? _bounds;

    public Vector3[] Vertices { get => _vertices; set => Change(ref _vertices, value, Part.Vertices); }
    public Vector3[] Normals { get => _normals; set => Change(ref _normals, value, Part.Normals); }
    public Color32[] Colors { get => _colors; set => Change(ref _colors, value, Part.Colors); }
    public Vector2[] UV { get => _uv; set => Change(ref _uv, value, Part.UV); }

    /// <summary>Texture coordinates in the light map.</summary>
    public Vector2[] UV2 { get => _uv2; set => Change(ref _uv2, value, Part.UV2); }

    /// <summary>For each vertex the numbers of up to four bones, the one it follows most first.</summary>
    public Vector4[] Bones { get => _bones; set => Change(ref _bones, value, Part.Weights); }

    /// <summary>For each vertex the weights of its bones; they sum to 1.</summary>
    public Vector4[] Weights { get => _weights; set => Change(ref _weights, value, Part.Weights); }

    public int SubmeshCount => _ends.Length;

    /// <summary>The vertex indices of all submeshes, one after the other.</summary>
    internal ReadOnlySpan<int> Triangles => _triangles;

    /// <summary>The box around the vertices.</summary>
    public Bounds Bounds
    {
        get
        {
            if (_bounds is { } known) return known;
            if (_vertices.Length == 0) return default;
            return (_bounds = Bounds.Around(_vertices)).Value;
        }
    }

    /// <summary>The vertex indices of a submesh, three for each triangle.</summary>
    public int[] GetTriangles(int submesh)
    {
        var (first, end) = RangeOf(submesh);
        return _triangles[first..end];
    }

    /// <summary>Replaces a submesh; the index after the last adds one.</summary>
    public void SetTriangles(int[] triangles, int submesh = 0)
    {
        RequireAlive();
        if (submesh < 0 || submesh > _ends.Length)
            throw new ArgumentOutOfRangeException(nameof(submesh), submesh, $"{LastName} has {_ends.Length} submeshes");
        if (submesh == _ends.Length) _ends = [.. _ends, _triangles.Length];
        var (first, end) = RangeOf(submesh);
        _triangles = [.. _triangles.AsSpan(0, first), .. triangles, .. _triangles.AsSpan(end)];
        int[] ends = [.. _ends];
        for (var i = submesh; i < ends.Length; i++) ends[i] += triangles.Length - (end - first);
        _ends = ends;
        Change(Part.Triangles);
    }

    void IPackedAsset.Load(in AssetData data)
    {
        TreeReader.Fill(this, data);
        foreach (var fault in Faults()) throw new InvalidDataException(fault);
    }

    (int First, int End) RangeOf(int submesh) => (submesh == 0 ? 0 : _ends[submesh - 1], _ends[submesh]);

    void Change<T>(ref T[] array, T[] values, Part part)
    {
        array = values;
        Change(part);
    }

    void Change(Part part)
    {
        RequireAlive();
        _changed |= part;
        if ((part & (Part.Vertices | Part.Weights)) == 0) return;
        _bounds = null;
        _reaches = null;
    }

    /// <summary>Describes each inconsistency of the arrays, with what was expected and found.</summary>
    IEnumerable<string> Faults()
    {
        (string What, int Count)[] parts =
        [
            ("normals", _normals.Length), ("colors", _colors.Length), ("uv", _uv.Length), ("uv2", _uv2.Length),
            ("weights", _weights.Length), ("bones", _bones.Length),
        ];
        foreach (var (what, count) in parts)
            if (count != 0 && count != _vertices.Length) yield return $"expected {what} for {_vertices.Length} vertices, found {count}";
        if (_weights.Length != _bones.Length)
            yield return $"expected as many weights as bones, found {_weights.Length} and {_bones.Length}";
        if (_bindPoses.Length % 4 != 0) yield return $"expected 4 columns for each bind pose, found {_bindPoses.Length}";
        foreach (var number in _triangles)
        {
            if ((uint)number < (uint)_vertices.Length) continue;
            yield return $"expected triangles between {_vertices.Length} vertices, found number {number}";
            break;
        }
        foreach (var bones in _bones)
        {
            if (HasBones(bones)) continue;
            yield return $"expected {BoneCount} bones, found numbers {bones}";
            break;
        }
        var last = 0;
        foreach (var end in _ends)
        {
            if (end < last || end > _triangles.Length || end % 3 != 0)
                yield return $"expected submeshes that end among {_triangles.Length} corners of triangles, found {end} after {last}";
            last = end;
        }
    }

    bool HasBones(Vector4 numbers)
    {
        return Has(numbers.x) && Has(numbers.y) && Has(numbers.z) && Has(numbers.w);

        bool Has(float number) => number >= 0 && number < BoneCount;
    }
}
