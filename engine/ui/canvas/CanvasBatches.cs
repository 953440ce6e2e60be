using System;
using Engine.Rendering;

namespace Engine.UI;

/// <summary>
/// Fills a canvas's drawing: vertices in the order in which the graphics come, triangles by batches. A graphic also joins an
/// earlier batch that looks alike when it touches nothing that was drawn in between, so that the rows of a list share theirs.
/// </summary>
sealed class CanvasBatches
{
    /// <summary>A graphic's triangles in a batch; of text only those whose glyphs lie on one page.</summary>
    struct Piece
    {
        public Graphic Graphic;
        public int FirstVertex, Page, Next;
    }

    /// <summary>What was drawn in a tile of the canvas.</summary>
    struct Mark
    {
        public Rect Bounds;
        public int Batch, Next;
    }

    const int Columns = 16, Rows = 12, LongestLookBack = 32, MostMarks = 512, AllPages = -1;

    readonly int[] _tiles = new int[Columns * Rows];
    Piece[] _pieces = new Piece[256];
    Mark[] _marks = new Mark[1024];
    (int First, int Last)[] _rows = new (int, int)[64];
    int _pieceCount, _markCount;
    CanvasDrawing _drawing = null!;
    Rect _area;

    public void Begin(CanvasDrawing drawing, Rect area)
    {
        (_drawing, _area) = (drawing, area);
        (drawing.VertexCount, drawing.IndexCount, drawing.BatchCount) = (0, 0, 0);
        (_pieceCount, _markCount) = (0, 0);
        Array.Fill(_tiles, -1);
    }

    public void Add(Graphic graphic, in Matrix4x4 place, Rect bounds, Color tint, CanvasBatch look)
    {
        var first = CopyVertices(graphic, place, tint);
        var pages = graphic.Pages;
        if (pages == 0)
        {
            look.Texture = graphic.MainTexture is var texture && texture ? texture : Texture2D.White;
            Add(new() { Graphic = graphic, FirstVertex = first, Page = AllPages }, look, bounds);
            return;
        }
        for (var page = 0; pages != 0; page++, pages >>= 1)
        {
            if ((pages & 1) == 0) continue;
            look.Texture = graphic.PageTexture(page);
            Add(new() { Graphic = graphic, FirstVertex = first, Page = pages == 1 && page == 0 ? AllPages : page }, look, bounds);
        }
    }

    /// <summary>Writes the triangles, batch by batch.</summary>
    public void End()
    {
        for (var i = 0; i < _drawing.BatchCount; i++)
        {
            ref var batch = ref _drawing.Batches[i];
            batch.FirstIndex = _drawing.IndexCount;
            for (var piece = _rows[i].First; piece >= 0; piece = _pieces[piece].Next) CopyIndices(_pieces[piece]);
            batch.IndexCount = _drawing.IndexCount - batch.FirstIndex;
        }
        _drawing.Version++;
        Array.Clear(_pieces, 0, _pieceCount);
    }

    int CopyVertices(Graphic graphic, in Matrix4x4 place, Color tint)
    {
        var source = graphic.MeshVertices;
        var first = _drawing.VertexCount;
        if (first + source.Length > _drawing.Vertices.Length) Array.Resize(ref _drawing.Vertices, Math.Max(first + source.Length, Math.Max(256, first * 2)));
        var target = _drawing.Vertices.AsSpan(first, source.Length);
        _drawing.VertexCount += source.Length;
        var plain = tint.Equals(Color.White);
        var paged = graphic.Pages > 1;
        for (var i = 0; i < target.Length; i++)
        {
            ref readonly var from = ref source[i];
            ref var to = ref target[i];
            to.Position = place.MultiplyPoint3x4(from.Position);
            to.Color = plain ? from.Color : (Color)from.Color * tint;
            to.UV = paged ? new(from.UV.x - MathF.Floor(from.UV.x), from.UV.y) : from.UV;
        }
        return first;
    }

    void CopyIndices(in Piece piece)
    {
        var source = piece.Graphic.MeshIndices;
        var end = _drawing.IndexCount + source.Length;
        if (end > _drawing.Indices.Length) Array.Resize(ref _drawing.Indices, Math.Max(end, Math.Max(384, _drawing.Indices.Length * 2)));
        var target = _drawing.Indices.AsSpan(_drawing.IndexCount, source.Length);
        if (piece.Page == AllPages)
        {
            for (var i = 0; i < target.Length; i++) target[i] = source[i] + piece.FirstVertex;
            _drawing.IndexCount = end;
            return;
        }
        var vertices = piece.Graphic.MeshVertices;
        for (var i = 0; i < source.Length; i += 3)
        {
            if ((int)vertices[source[i]].UV.x != piece.Page) continue;
            for (var k = 0; k < 3; k++) _drawing.Indices[_drawing.IndexCount++] = source[i + k] + piece.FirstVertex;
        }
    }

    void Add(in Piece piece, in CanvasBatch look, in Rect bounds)
    {
        if (_pieceCount == _pieces.Length) Array.Resize(ref _pieces, _pieceCount * 2);
        var number = _pieceCount++;
        _pieces[number] = piece;
        _pieces[number].Next = -1;
        var batch = BatchFor(look, bounds);
        if (batch == _drawing.BatchCount)
        {
            Open(look);
            _rows[batch] = (number, number);
        }
        else
        {
            _pieces[_rows[batch].Last].Next = number;
            _rows[batch].Last = number;
        }
        Note(bounds, batch);
    }

    /// <summary>The batch that may take it, or the number of the next one.</summary>
    int BatchFor(in CanvasBatch look, in Rect bounds)
    {
        var last = _drawing.BatchCount - 1;
        for (var batch = last; batch >= 0 && batch > last - LongestLookBack; batch--)
            if (IsAlike(_drawing.Batches[batch], look)) return batch == last || !IsTouched(bounds, batch) ? batch : last + 1;
        return last + 1;
    }

    void Open(in CanvasBatch look)
    {
        var number = _drawing.BatchCount++;
        if (number == _drawing.Batches.Length) Array.Resize(ref _drawing.Batches, Math.Max(16, number * 2));
        if (number == _rows.Length) Array.Resize(ref _rows, number * 2);
        _drawing.Batches[number] = look;
    }

    static bool IsAlike(in CanvasBatch a, in CanvasBatch b) =>
        ReferenceEquals(a.Material, b.Material) && ReferenceEquals(a.Texture, b.Texture) && a.Stencil == b.Stencil && a.StencilLevel == b.StencilLevel
        && a.Clipped == b.Clipped && a.Clip.Equals(b.Clip);

    /// <summary>Whether something of a later batch lies where this does.</summary>
    bool IsTouched(in Rect bounds, int batch)
    {
        var (left, right, bottom, top) = Tiles(bounds);
        var seen = 0;
        for (var y = bottom; y <= top; y++)
            for (var x = left; x <= right; x++)
                for (var mark = _tiles[y * Columns + x]; mark >= 0; mark = _marks[mark].Next)
                    if (_marks[mark].Batch > batch && _marks[mark].Bounds.Overlaps(bounds) || ++seen > MostMarks) return true;
        return false;
    }

    void Note(in Rect bounds, int batch)
    {
        var (left, right, bottom, top) = Tiles(bounds);
        for (var y = bottom; y <= top; y++)
            for (var x = left; x <= right; x++)
            {
                if (_markCount == _marks.Length) Array.Resize(ref _marks, _markCount * 2);
                ref var tile = ref _tiles[y * Columns + x];
                _marks[_markCount] = new() { Bounds = bounds, Batch = batch, Next = tile };
                tile = _markCount++;
            }
    }

    /// <summary>What lies outside the canvas counts to its edge.</summary>
    (int Left, int Right, int Bottom, int Top) Tiles(in Rect bounds)
    {
        return (Tile(bounds.x, _area.x, _area.width, Columns), Tile(bounds.XMax, _area.x, _area.width, Columns),
            Tile(bounds.y, _area.y, _area.height, Rows), Tile(bounds.YMax, _area.y, _area.height, Rows));

        static int Tile(float at, float start, float length, int count) => length > 0 ? Math.Clamp((int)((at - start) / length * count), 0, count - 1) : 0;
    }
}
