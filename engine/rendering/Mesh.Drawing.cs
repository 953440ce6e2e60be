using System;
using System.Linq;

namespace Engine;

public sealed partial class Mesh
{
    Geometry? _geometry;
    bool _faulty;

    /// <summary>Draws a submesh with all passes of a material. An index past the last submesh draws the last.</summary>
    internal void Draw(int submesh, Material? material, PropertyBlock? block, DrawKind kind, in ObjectValues o)
    {
        if (_ends.Length == 0 || !Upload()) return;
        var (first, end) = RangeOf(Math.Min(submesh, _ends.Length - 1));
        if (first == end) return;
        foreach (var pass in Shader.PassesOf(material))
            if (Device.Use(material, pass, block, kind, o)) _geometry!.Draw(first, end - first);
    }

    internal override void Release()
    {
        _geometry?.Free();
        _geometry = null;
    }

    /// <summary>Uploads what has changed. False for an inconsistent mesh, which is logged once until it is valid again.</summary>
    bool Upload()
    {
        _geometry ??= new();
        if (!_geometry.IsAlive) _changed = Part.All;
        if (_changed == Part.None) return !_faulty;
        var changed = _changed;
        _changed = Part.None;
        if (Faults().FirstOrDefault() is { } fault)
        {
            // Nothing is uploaded now; everything is once the mesh is valid again.
            if (!_faulty) Log.Error($"{LastName}: {fault}");
            _faulty = true;
            return false;
        }
        if (_faulty) changed = Part.All;
        _faulty = false;
        Set(Part.Vertices, VertexPart.Position, _vertices);
        Set(Part.Normals, VertexPart.Normal, _normals);
        Set(Part.Colors, VertexPart.Color, _colors);
        Set(Part.UV, VertexPart.UV, _uv);
        Set(Part.UV2, VertexPart.UV2, _uv2);
        Set(Part.Weights, VertexPart.Weights, _weights);
        Set(Part.Weights, VertexPart.Bones, _bones);
        if ((changed & Part.Triangles) != 0) _geometry.SetIndices(_triangles);
        return true;

        void Set<T>(Part part, VertexPart place, T[] values) where T : unmanaged
        {
            if ((changed & part) != 0) _geometry.Set<T>(place, values);
        }
    }
}
