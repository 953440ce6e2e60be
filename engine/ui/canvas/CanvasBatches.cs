/*
 * Builds the vertex and index arrays of one drawing from graphics that arrive in drawing order.
 * Begin resets the counters and the tile grid, Add runs once per graphic, and End has to come last
 * because triangles are written only there. Add copies the vertices at once, then appends one or
 * more pieces to linked lists, one list per batch. To choose a batch it searches backwards for one
 * with the same look and uses the tile grid to check that no later batch overlaps the graphic. The
 * working arrays are kept between runs and grow only when full.
 */
using System;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Engine.Rendering;

namespace Engine.UI;

/// <summary>
/// Fills a canvas's drawing: vertices in the order of the graphics, triangles grouped into batches. A graphic may join an earlier
/// batch with the same look if it overlaps nothing drawn in between, so that the rows of a list share their batches.
/// </summary>
sealed class CanvasBatches
{
    /// <summary>A graphic's triangles in one batch. For text, only those whose glyphs lie on one atlas page.</summary>
    struct Piece
    {
        public Graphic Graphic;
        /// <summary>
        /// Page is AllPages when the whole mesh is taken. Next is the index in _pieces of the
        /// following piece of the same batch, or -1 at the end.
        /// </summary>
        public int FirstVertex, Page, Next;
    }

    /// <summary>The bounds and batches of up to four graphics in a tile of the canvas, laid out for one SIMD comparison.</summary>
    struct Marks
    {
        /// <summary>
        /// Lane i of all five vectors describes the same graphic.
        /// </summary>
        public Vector128<float> Left, Bottom, Right, Top;
        public Vector128<int> Batch;
        /// <summary>
        /// Count is the number of lanes in use, 0 to 4. Next leads to the tile's previous, full
        /// entry, or is -1.
        /// </summary>
        public int Count, Next;
    }

    /// <summary>
    /// LongestLookBack limits how many batches are compared per piece, and MostMarks how many
    /// entries of up to four graphics one overlap test reads.
    /// </summary>
    const int Columns = 8, Rows = 24, LongestLookBack = 32, MostMarks = 128, AllPages = -1;

    /// <summary>The bounds of a graphic that may overlap any other.</summary>
    public static readonly Rect Everywhere = new(-1e30f, -1e30f, 2e30f, 2e30f);

    /// <summary>For each tile, the index of its latest entry in <see cref="_marks"/>, or -1.</summary>
    readonly int[] _tiles = new int[Columns * Rows];
    Marks[] _marks = new Marks[1024];
    Piece[] _pieces = new Piece[256];
    (int First, int Last)[] _rows = new (int, int)[64];
    int _pieceCount, _markCount;
    CanvasDrawing _drawing = null!;
    Vector2 _corner, _tilesPerUnit;
    float _slack;

    /// <param name="slack">Overlaps up to this size are ignored.</param>
    public void Begin(CanvasDrawing drawing, in Rect area, float slack)
    {
        _drawing = drawing;
        _corner = area.Position;
        _slack = slack;
        // An area without width or height gets 0 instead of a division by zero, which puts
        // everything in the first column or row.
        _tilesPerUnit = new(area.width > 0 ? Columns / area.width : 0, area.height > 0 ? Rows / area.height : 0);
        drawing.VertexCount = 0;
        drawing.IndexCount = 0;
        drawing.BatchCount = 0;
        _pieceCount = 0;
        _markCount = 0;
        // Zero is a valid index into _marks, so empty tiles need -1. Old marks can stay, as Note
        // overwrites an entry before a tile refers to it.
        Array.Fill(_tiles, -1);
    }

    public void Add(Graphic graphic, in Matrix4x4 place, in Rect bounds, Color32 tint, Material material, in CanvasBatch look)
    {
        var first = CopyVertices(graphic, place, tint);
        var pages = graphic.Pages;
        if (pages == 0)
        {
            var texture = graphic.MainTexture;
            var whole = new Piece { Graphic = graphic, FirstVertex = first, Page = AllPages };
            Add(whole, look, material, texture ? texture : Texture2D.White, bounds);
            return;
        }
        // Subtracting 1 and masking removes the lowest set bit: 4 & 3 is 0, so there is one page,
        // while 5 & 4 is 4, so there are more (0 and 2). With one page all triangles belong to it,
        // and CopyIndices can skip its test per triangle.
        var single = (pages & pages - 1) == 0;
        for (var page = 0; pages != 0; page++, pages >>= 1)
        {
            if ((pages & 1) == 0) continue;
            var piece = new Piece { Graphic = graphic, FirstVertex = first, Page = single ? AllPages : page };
            Add(piece, look, material, graphic.PageTexture(page), bounds);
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
        // Drops the references to the graphics, which the kept array would otherwise hold in
        // memory.
        Array.Clear(_pieces, 0, _pieceCount);
    }

    int CopyVertices(Graphic graphic, in Matrix4x4 place, Color32 tint)
    {
        var source = graphic.MeshVertices;
        var first = _drawing.VertexCount;
        // The array must grow before the span below is taken, or the span would still point to the
        // old one.
        if (first + source.Length > _drawing.Vertices.Length)
            Array.Resize(ref _drawing.Vertices, Math.Max(first + source.Length, Math.Max(256, first * 2)));
        var target = _drawing.Vertices.AsSpan(first, source.Length);
        _drawing.VertexCount += source.Length;
        // Each load reads four floats from the named one on, so this relies on the matrix lying in
        // memory column by column.
        Vector128<float> x = ColumnAt(place.m00), y = ColumnAt(place.m01), z = ColumnAt(place.m02), origin = ColumnAt(place.m03);
        // All bits set selects the moved x, y and z; the zero lane keeps the source's bits, which
        // are the colour.
        var position = Vector128.Create(-1, -1, -1, 0).AsSingle();
        for (var i = 0; i < target.Length; i++)
        {
            ref readonly var from = ref source[i];
            ref var to = ref target[i];
            // The colour follows the position in memory, so it is copied as the vector's fourth lane.
            var start = Unsafe.As<UIVertex, Vector128<float>>(ref Unsafe.AsRef(in from));
            var moved = x * from.Position.x + y * from.Position.y + z * from.Position.z + origin;
            Unsafe.As<UIVertex, Vector128<float>>(ref to) = Vector128.ConditionalSelect(position, moved, start);
            to.UV = from.UV;
        }
        if (tint != new Color32(255, 255, 255))
            foreach (ref var vertex in target) vertex.Color = Tinted(vertex.Color, tint);
        // The whole part of UV.x is the atlas page: 2.25 means page 2 at 0.25. Only the copy loses
        // it; CopyIndices still reads the page from the graphic's own vertices. With page 0 alone
        // there is nothing to remove.
        if (graphic.Pages > 1)
            foreach (ref var vertex in target) vertex.UV.x -= MathF.Floor(vertex.UV.x);
        return first;

        static Vector128<float> ColumnAt(in float first) => Unsafe.As<float, Vector128<float>>(ref Unsafe.AsRef(in first));
    }

    static Color32 Tinted(Color32 color, Color32 tint)
    {
        return new(Times(color.r, tint.r), Times(color.g, tint.g), Times(color.b, tint.b), Times(color.a, tint.a));

        // Adding 127 rounds to the nearest value: 100 * 50 gives 5127 / 255 = 20, where plain
        // division would give 19. The largest result is 255, so the cast loses nothing.
        static byte Times(int a, int b) => (byte)((a * b + 127) / 255);
    }

    void CopyIndices(in Piece piece)
    {
        var source = piece.Graphic.MeshIndices;
        var end = _drawing.IndexCount + source.Length;
        // Makes room for the whole mesh, though a piece of one page may write less; IndexCount
        // advances only by what is written.
        if (end > _drawing.Indices.Length) Array.Resize(ref _drawing.Indices, Math.Max(end, Math.Max(384, _drawing.Indices.Length * 2)));
        var target = _drawing.Indices.AsSpan(_drawing.IndexCount, source.Length);
        if (piece.Page == AllPages)
        {
            var first = piece.FirstVertex;
            var done = 0;
            // With 6 indices, this loop writes the first 4 and the next one the remaining 2.
            // Meshes with fewer than 4 skip it.
            for (var four = Vector128.Create(first); done <= target.Length - 4; done += 4)
                (Vector128.Create(source[done..]) + four).CopyTo(target[done..]);
            for (; done < target.Length; done++) target[done] = source[done] + first;
            _drawing.IndexCount = end;
            return;
        }
        var vertices = piece.Graphic.MeshVertices;
        for (var i = 0; i < source.Length; i += 3)
        {
            // Only the first corner is checked, so all corners of a triangle must lie on the same
            // page.
            if ((int)vertices[source[i]].UV.x != piece.Page) continue;
            for (var k = 0; k < 3; k++) _drawing.Indices[_drawing.IndexCount++] = source[i + k] + piece.FirstVertex;
        }
    }

    void Add(in Piece piece, in CanvasBatch look, Material material, Texture texture, in Rect bounds)
    {
        if (_pieceCount == _pieces.Length) Array.Resize(ref _pieces, _pieceCount * 2);
        var number = _pieceCount++;
        _pieces[number] = piece;
        // The default of 0 would link to the first piece.
        _pieces[number].Next = -1;
        var tiles = TilesOf(bounds);
        var batch = BatchFor(look, material, texture, bounds, tiles);
        if (batch == _drawing.BatchCount)
        {
            // Has to precede the write to _rows, which it may enlarge.
            Open(look, material, texture);
            _rows[batch] = (number, number);
        }
        else
        {
            // Appending at the end keeps the drawing order within the batch.
            _pieces[_rows[batch].Last].Next = number;
            _rows[batch].Last = number;
        }
        Note(bounds, tiles, batch);
    }

    /// <summary>The batch that a piece may join, or the index of a new batch.</summary>
    int BatchFor(in CanvasBatch look, Material material, Texture texture, in Rect bounds, in (int, int, int, int) tiles)
    {
        var last = _drawing.BatchCount - 1;
        // The nearest alike batch decides. If something after it overlaps, that also lies after
        // every older batch, so searching on would be pointless. Nothing lies after the last
        // batch, so it needs no test. With no batches yet, last is -1 and the result is 0, a new
        // batch.
        for (var batch = last; batch >= 0 && batch > last - LongestLookBack; batch--)
            if (IsAlike(_drawing.Batches[batch], look, material, texture))
                return batch == last || !IsTouched(bounds, tiles, batch) ? batch : last + 1;
        return last + 1;
    }

    void Open(in CanvasBatch look, Material material, Texture texture)
    {
        var number = _drawing.BatchCount++;
        // The minimum of 16 matters for an empty array, which doubling would leave empty.
        if (number == _drawing.Batches.Length) Array.Resize(ref _drawing.Batches, Math.Max(16, number * 2));
        if (number == _rows.Length) Array.Resize(ref _rows, number * 2);
        _drawing.Batches[number] = look with { Material = material, Texture = texture };
    }

    static bool IsAlike(in CanvasBatch a, in CanvasBatch b, Material material, Texture texture) =>
        ReferenceEquals(a.Texture, texture) && ReferenceEquals(a.Material, material)
        && a.Stencil == b.Stencil && a.StencilLevel == b.StencilLevel
        && a.Clipped == b.Clipped && a.Clip.Equals(b.Clip);

    /// <summary>Whether a graphic of a later batch overlaps the bounds. Also true when there are too many to compare.</summary>
    bool IsTouched(in Rect bounds, in (int Left, int Right, int Bottom, int Top) tiles, int batch)
    {
        // Shrinks the tested bounds only, not the stored ones. With a slack of 0.5, a graphic
        // starting at 9.8 is tested from 10.3 and doesn't touch a neighbour that ends at 10.
        var (left, right) = (Vector128.Create(bounds.x + _slack), Vector128.Create(bounds.XMax - _slack));
        var (bottom, top) = (Vector128.Create(bounds.y + _slack), Vector128.Create(bounds.YMax - _slack));
        var earlier = Vector128.Create(batch);
        var seen = 0;
        for (var y = tiles.Bottom; y <= tiles.Top; y++)
            for (var x = tiles.Left; x <= tiles.Right; x++)
                for (var next = _tiles[y * Columns + x]; next >= 0; next = _marks[next].Next)
                {
                    ref readonly var marks = ref _marks[next];
                    var touches = Vector128.LessThan(marks.Left, right) & Vector128.GreaterThan(marks.Right, left)
                        & Vector128.LessThan(marks.Bottom, top) & Vector128.GreaterThan(marks.Top, bottom);
                    // Overlaps with the candidate batch or earlier ones don't matter, since those
                    // are drawn first anyway. Giving up with true costs an extra batch but never
                    // breaks the order.
                    if ((touches.AsInt32() & Vector128.GreaterThan(marks.Batch, earlier)) != Vector128<int>.Zero || ++seen > MostMarks)
                        return true;
                }
        return false;
    }

    /// <summary>
    /// Enters the graphic in every tile it covers, so that IsTouched needs to visit only the tiles
    /// of the graphic it tests.
    /// </summary>
    void Note(in Rect bounds, in (int Left, int Right, int Bottom, int Top) tiles, int batch)
    {
        for (var y = tiles.Bottom; y <= tiles.Top; y++)
            for (var x = tiles.Left; x <= tiles.Right; x++)
            {
                ref var latest = ref _tiles[y * Columns + x];
                if (latest < 0 || _marks[latest].Count == Vector128<int>.Count)
                {
                    if (_markCount == _marks.Length) Array.Resize(ref _marks, _markCount * 2);
                    // Unused lanes have batch 0, which is never later than another, so they never count as an overlap.
                    _marks[_markCount] = new() { Next = latest };
                    latest = _markCount++;
                }
                // Taken after the array may have grown; an earlier reference would write to the
                // discarded array.
                ref var marks = ref _marks[latest];
                var place = marks.Count++;
                Put(ref marks.Left, place, bounds.x);
                Put(ref marks.Right, place, bounds.XMax);
                Put(ref marks.Bottom, place, bounds.y);
                Put(ref marks.Top, place, bounds.YMax);
                Put(ref marks.Batch, place, batch);
            }

        // Writes without a range check. The test for a full entry above keeps place between 0 and
        // 3.
        static void Put<T>(ref Vector128<T> row, int place, T value) => Unsafe.Add(ref Unsafe.As<Vector128<T>, T>(ref row), place) = value;
    }

    /// <summary>The range of tiles that the bounds cover, clamped to the canvas.</summary>
    (int Left, int Right, int Bottom, int Top) TilesOf(in Rect bounds)
    {
        return (Tile(bounds.x - _corner.x, _tilesPerUnit.x, Columns), Tile(bounds.XMax - _corner.x, _tilesPerUnit.x, Columns),
            Tile(bounds.y - _corner.y, _tilesPerUnit.y, Rows), Tile(bounds.YMax - _corner.y, _tilesPerUnit.y, Rows));

        // With 0.01 tiles per unit, 150 falls in tile 1 and 900 in the last column, 7. Bounds
        // outside the canvas land in the border tiles, so overlapping graphics still share a tile.
        // Clamping comes before the cast because values as large as those of Everywhere don't fit
        // an int.
        static int Tile(float at, float perUnit, int count) => (int)MathF.Min(MathF.Max(at * perUnit, 0), count - 1);
    }
}
