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

    /// <summary>Whether the mesh has triangles and isn't fully transparent.</summary>
    internal bool HasVisibleMesh { get; private set; }

    /// <summary>The units that the canvas had when the mesh was built.</summary>
    internal CanvasUnits BuiltFor { get; private set; }

    /// <summary>Multiplies the colour when the canvas is drawn, so changing it doesn't rebuild the mesh.</summary>
    internal Color Tint
    {
        get;
        set
        {
            if (field.Equals(value)) return;
            field = value;
            TintBytes = value;
            MarkMaterial();
        }
    } = Color.White;

    internal Color32 TintBytes { get; private set; } = Color.White;

    /// <summary>What the mesh is made from, if anything.</summary>
    private protected virtual EngineObject? Asset => null;

    /// <summary>Whether <see cref="Asset"/> was referenced but not loaded when the mesh was built.</summary>
    internal bool LacksAsset { get; private set; }

    /// <summary>Whether the integer part of each vertex's u is the index of a glyph atlas page.</summary>
    internal virtual bool HasPages => false;

    /// <summary>For text, a bit for each glyph atlas page that its quads use; otherwise 0.</summary>
    internal int Pages { get; private set; }

    internal virtual Texture PageTexture(int page) => throw new InvalidOperationException($"{GetType().Name} has no pages");

    /// <summary>Whether the canvas snaps it to whole pixels.</summary>
    internal virtual bool StandsOnPixels => false;

    /// <summary>False when a mask on the same object hides this graphic.</summary>
    internal bool ShowsAsMask
    {
        get
        {
            var mask = Owner.Get<Mask>();
            return !mask || mask.ShowsGraphic;
        }
    }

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
        _vertexCount = vertices.Length;
        _indexCount = indices.Length;
        if (mesh.HasOnlyQuads) _indices = MeshBuilder.QuadIndices(vertices.Length / 4);
        else if (_hasOwnIndices && _indices.Length >= indices.Length) indices.CopyTo(_indices);
        else _indices = indices.ToArray();
        _hasOwnIndices = !mesh.HasOnlyQuads;
        Measure(vertices);
    }

    void Measure(ReadOnlySpan<UIVertex> vertices)
    {
        MeshBounds = default;
        Pages = 0;
        HasVisibleMesh = false;
        if (vertices.Length == 0 || _indexCount == 0) return;
        var min = (Vector2)vertices[0].Position;
        var max = min;
        var opacity = 0;
        foreach (ref readonly var vertex in vertices)
        {
            min = Vector2.Min(min, vertex.Position);
            max = Vector2.Max(max, vertex.Position);
            opacity |= vertex.Color.a;
            if (HasPages) Pages |= 1 << (int)vertex.UV.x;
        }
        MeshBounds = Rect.MinMax(min.x, min.y, max.x, max.y);
        HasVisibleMesh = opacity > 0;
    }
}
