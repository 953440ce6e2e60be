using System;
using System.Collections.Generic;
using Engine;

namespace EmojiUI;

/// <summary>Changes to single corners and whole meshes. Not used: each frame's pictures are collected again.</summary>
sealed partial class UnitMeshInfo
{
    public int VertCnt => _Vertices.Count;
    public int UVCnt => _UV.Count;

    public Vector3 GetVert(int i) => _Vertices[i];
    public void SetVert(int i, Vector3 vertex) => _Vertices[i] = vertex;

    public Vector2 GetUV(int i) => _UV[i];
    public void SetUV(int i, Vector2 uv) => _UV[i] = uv;

    /// <summary>Adds zeros or drops the last corners.</summary>
    public void SetVertLen(int n) => SetLength(_Vertices, n);
    public void SetUVLen(int n) => SetLength(_UV, n);

    public void Copy(UnitMeshInfo other)
    {
        Clear();
        AddCopy(other);
    }

    /// <summary>Adds the pictures of another mesh, which must have the same atlas.</summary>
    public void AddCopy(UnitMeshInfo other)
    {
        if (atlas && atlas != other.atlas) throw new ArgumentException("The meshes have different atlases", nameof(other));
        atlas = other.atlas;
        _Vertices.AddRange(other._Vertices);
        _UV.AddRange(other._UV);
    }

    static void SetLength<T>(List<T> list, int n)
    {
        if (n < list.Count) list.RemoveRange(n, list.Count - n);
        else list.AddRange(new T[n - list.Count]);
    }
}
