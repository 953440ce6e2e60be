using System.Collections.Generic;
using System.Linq;
using Engine;

namespace EmojiUI;

/// <summary>Corners of pictures with the names of their tags. Not used: the renderers have a <see cref="UnitMeshInfo"/>.</summary>
sealed class MeshInfo
{
    public List<string> _Tag = [];
    public List<Vector3> _Vertices = [];
    public List<Vector2> _UV = [];

    public void Clear()
    {
        _Tag.Clear();
        _Vertices.Clear();
        _UV.Clear();
    }

    public void Copy(MeshInfo other)
    {
        _Tag = [.. other._Tag];
        _Vertices = [.. other._Vertices];
        _UV = [.. other._UV];
    }

    public bool Equals(MeshInfo other) => _Tag.SequenceEqual(other._Tag) && _Vertices.SequenceEqual(other._Vertices);
}
