using System;
using Engine.Rendering;

namespace Engine.UI;

public abstract partial class Graphic
{
    UIVertex[] _vertices = [];
    int[] _indices = [];
    int _vertexCount, _indexCount;
    bool _hasOwnIndices;

    internal ReadOnlySpan<UIVertex> MeshVertices => _vertices.AsSpan(0, _vertexCount);
    internal ReadOnlySpan<int> MeshIndices => _indices.AsSpan(0, _indexCount);

    /// <summary>What the mesh covers of the rectangle's plane.</summary>
    internal Rect MeshBounds { get; private set; }

    /// <summary>Whether there are triangles, and not all of them quite transparent.</summary>
    internal bool HasVisibleMesh { get; private set; }

    /// <summary>The units that the canvas had when the mesh was built.</summary>
    internal CanvasUnits BuiltFor { get; private set; }

    /// <summary>Multiplies the colour when the canvas is drawn: looks that change don't build the mesh anew.</summary>
    internal Color Tint
    {
        get;
        set
        {
            if (field.Equals(value)) return;
            (field, TintBytes) = (value, value);
            MarkMaterial();
        }
    } = Color.White;

    internal Color32 TintBytes { get; private set; } = Color.White;

    /// <summary>What the mesh is made from, if anything.</summary>
    private protected virtual EngineObject? Asset => null;

    /// <summary>Whether that wasn't there yet when the mesh was built.</summary>
    internal bool LacksAsset { get; private set; }

    /// <summary>The whole part of a vertex's u names the page of glyphs that it means.</summary>
    internal virtual bool HasPages => false;

    /// <summary>Of text, the glyph pages that its quads use, a bit for each; else 0.</summary>
    internal int Pages { get; private set; }

    internal virtual Texture PageTexture(int page) => throw new InvalidOperationException($"{GetType().Name} has no pages");

    /// <summary>Whether the canvas moves it to whole pixels.</summary>
    internal virtual bool StandsOnPixels => false;

    /// <summary>Whether the mask beside it lets it be seen.</summary>
    internal bool ShowsAsMask => Owner.Get<Mask>() is var mask && (!mask || mask.ShowsGraphic);

    /// <summary>Whether it lay wholly outside the masks above when the canvas was last filled.</summary>
    internal bool Clipped;

    /// <summary>Called when <see cref="Clipped"/> has changed.</summary>
    internal virtual void ClippedStep(bool clipped) { }

    void Keep(MeshBuilder mesh)
    {
        var vertices = mesh.Vertices;
        var indices = mesh.Indices;
        if (vertices.Length > _vertices.Length) _vertices = new UIVertex[vertices.Length];
        vertices.CopyTo(_vertices);
        (_vertexCount, _indexCount) = (vertices.Length, indices.Length);
        if (mesh.HasOnlyQuads) _indices = MeshBuilder.QuadIndices(vertices.Length / 4);
        else if (_hasOwnIndices && _indices.Length >= indices.Length) indices.CopyTo(_indices);
        else _indices = indices.ToArray();
        _hasOwnIndices = !mesh.HasOnlyQuads;
        Measure(vertices);
    }

    void Measure(ReadOnlySpan<UIVertex> vertices)
    {
        (MeshBounds, Pages, HasVisibleMesh) = (default, 0, false);
        if (vertices.Length == 0 || _indexCount == 0) return;
        var (min, max, opacity) = ((Vector2)vertices[0].Position, (Vector2)vertices[0].Position, 0);
        foreach (ref readonly var vertex in vertices)
        {
            min = Vector2.Min(min, vertex.Position);
            max = Vector2.Max(max, vertex.Position);
            opacity |= vertex.Color.a;
            if (HasPages) Pages |= 1 << (int)vertex.UV.x;
        }
        (MeshBounds, HasVisibleMesh) = (Rect.MinMax(min.x, min.y, max.x, max.y), opacity > 0);
    }
}
