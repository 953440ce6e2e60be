using System;
using Engine.Rendering;

namespace Engine.UI;

/// <summary>
/// Collects the triangles of a graphic, in the space of its rectangle. The corners of a quad come in the order upper left,
/// upper right, lower right, lower left.
/// </summary>
public sealed class MeshBuilder
{
    /// <summary>A cache of quad indices, shared by all meshes that consist only of quads.</summary>
    static int[] s_quads = [];

    UIVertex[] _vertices = new UIVertex[64];
    int[] _indices = new int[96];

    /// <summary>How many vertices there are.</summary>
    public int Count { get; private set; }

    internal int IndexCount { get; private set; }
    internal Span<UIVertex> Vertices => _vertices.AsSpan(0, Count);
    internal ReadOnlySpan<int> Indices => _indices.AsSpan(0, IndexCount);

    public UIVertex this[int index]
    {
        get => Vertices[index];
        set => Vertices[index] = value;
    }

    /// <summary>Whether each four vertices are a quad and nothing else was added.</summary>
    internal bool HasOnlyQuads { get; private set; } = true;

    public void Clear()
    {
        Count = 0;
        IndexCount = 0;
        HasOnlyQuads = true;
    }

    public void Add(UIVertex vertex)
    {
        HasOnlyQuads = false;
        AddVertices(1)[0] = vertex;
    }

    public void Add(Vector3 position, Color32 color, Vector2 uv) => Add(new UIVertex { Position = position, Color = color, UV = uv });

    public void AddTriangle(int a, int b, int c)
    {
        HasOnlyQuads = false;
        if (IndexCount + 3 > _indices.Length) Array.Resize(ref _indices, _indices.Length * 2);
        _indices[IndexCount] = a;
        _indices[IndexCount + 1] = b;
        _indices[IndexCount + 2] = c;
        IndexCount += 3;
    }

    /// <summary>Four vertices and the two triangles between them.</summary>
    public void AddQuad(ReadOnlySpan<UIVertex> corners) => corners[..4].CopyTo(AddQuads(1));

    /// <summary>A rectangle of one colour.</summary>
    public void AddQuad(Rect place, Rect coordinates, Color32 color)
    {
        var corners = AddQuads(1);
        corners[0] = new() { Position = new(place.x, place.YMax, 0), Color = color, UV = new(coordinates.x, coordinates.YMax) };
        corners[1] = new() { Position = new(place.XMax, place.YMax, 0), Color = color, UV = new(coordinates.XMax, coordinates.YMax) };
        corners[2] = new() { Position = new(place.XMax, place.y, 0), Color = color, UV = new(coordinates.XMax, coordinates.y) };
        corners[3] = new() { Position = new(place.x, place.y, 0), Color = color, UV = new(coordinates.x, coordinates.y) };
    }

    /// <summary>Adds a one-coloured copy of the mesh beneath it for each shift. Existing vertices keep their indices.</summary>
    internal void AddBeneath(ReadOnlySpan<Vector2> shifts, Color32 color)
    {
        HasOnlyQuads = false;
        var vertices = Count;
        var indices = IndexCount;
        var copies = AddVertices(vertices * shifts.Length);
        if (indices * (shifts.Length + 1) > _indices.Length) Array.Resize(ref _indices, indices * (shifts.Length + 1));
        _indices.AsSpan(0, indices).CopyTo(_indices.AsSpan(indices * shifts.Length));
        for (var copy = 0; copy < shifts.Length; copy++)
        {
            for (var i = 0; i < vertices; i++)
            {
                ref readonly var original = ref _vertices[i];
                copies[copy * vertices + i] = original with
                {
                    Position = original.Position + (Vector3)shifts[copy],
                    Color = color with { a = (byte)(color.a * original.Color.a / 255) },
                };
            }
            for (var i = 0; i < indices; i++) _indices[copy * indices + i] = _indices[indices * shifts.Length + i] + (copy + 1) * vertices;
        }
        IndexCount += indices * shifts.Length;
    }

    /// <summary>Room for vertices that the caller writes.</summary>
    internal Span<UIVertex> AddVertices(int count)
    {
        if (Count + count > _vertices.Length) Array.Resize(ref _vertices, Math.Max(_vertices.Length * 2, Count + count));
        Count += count;
        return _vertices.AsSpan(Count - count, count);
    }

    /// <summary>Room for the vertices of whole quads. Their triangles are added here.</summary>
    internal Span<UIVertex> AddQuads(int count)
    {
        if (IndexCount + count * 6 > _indices.Length) Array.Resize(ref _indices, Math.Max(_indices.Length * 2, IndexCount + count * 6));
        WriteQuads(_indices.AsSpan(IndexCount, count * 6), Count);
        IndexCount += count * 6;
        return AddVertices(count * 4);
    }

    /// <summary>The indices of at least <paramref name="count"/> quads, from vertex 0. The array is shared: don't change it.</summary>
    internal static int[] QuadIndices(int count)
    {
        if (s_quads.Length < count * 6) WriteQuads(s_quads = new int[Math.Max(count, 64) * 12], 0);
        return s_quads;
    }

    static void WriteQuads(Span<int> index, int vertex)
    {
        for (var i = 0; i < index.Length; i += 6, vertex += 4)
        {
            index[i] = vertex;
            index[i + 1] = vertex + 1;
            index[i + 2] = vertex + 2;
            index[i + 3] = vertex + 2;
            index[i + 4] = vertex + 3;
            index[i + 5] = vertex;
        }
    }
}
