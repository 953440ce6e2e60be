using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine;

namespace EmojiUI;

/// <summary>The corners of pictures, with their places in the atlas.</summary>
sealed class UnitMeshInfo
{
    readonly List<Vector3> _Vertices = [];
    readonly List<Vector2> _UV = [];

    public ReadOnlySpan<Vector3> Vertices => CollectionsMarshal.AsSpan(_Vertices);
    public ReadOnlySpan<Vector2> UV => CollectionsMarshal.AsSpan(_UV);

    public void AddVert(Vector3 vertex) => _Vertices.Add(vertex);

    public void AddUV(ReadOnlySpan<Vector2> uv) => _UV.AddRange(uv);

    public void Clear()
    {
        _Vertices.Clear();
        _UV.Clear();
    }

    public bool Equals(UnitMeshInfo other) => Vertices.SequenceEqual(other.Vertices) && UV.SequenceEqual(other.UV);
}
