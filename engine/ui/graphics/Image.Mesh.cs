/*
 * Builds an image's mesh from the sprite it shows, or a plain quad without one. FillMesh picks the
 * way: one quad, a grid of quads for Sliced and Tiled, or a part of the sprite for Filled. The
 * grid pairs each row strip with each column strip, using static lists that are refilled on every
 * build. A partial filling takes positions and texture coordinates from the same shares, so it
 * crops the picture instead of squeezing it.
 */
using System;
using System.Collections.Generic;

namespace Engine.UI;

public partial class Image
{
    /// <summary>A column or row of the mesh, and the part of the texture that it shows.</summary>
    readonly record struct Strip(float Start, float End, float TextureStart, float TextureEnd);

    /// <summary>The most tiles on each axis. Tiles are enlarged to stay within it.</summary>
    const int MostTiles = 200;

    static readonly List<Strip> s_columns = [], s_rows = [];

    protected override void FillMesh(MeshBuilder mesh)
    {
        // Without a sprite, DrawAs and FillAmount have no effect. With one, a filling of 0 adds
        // nothing and leaves the mesh empty.
        var sprite = Shown;
        if (!sprite) base.FillMesh(mesh);
        else if (DrawAs is Kind.Sliced or Kind.Tiled) FillStrips(mesh, sprite);
        else if (DrawAs == Kind.Simple || FillAmount == 1) mesh.AddQuad(PlaceOf(sprite), sprite.Coordinates, Color);
        else if (FillAmount > 0) FillShare(mesh, PlaceOf(sprite), sprite.Coordinates);
    }

    Rect PlaceOf(Sprite sprite)
    {
        var place = RectTransform.Rect;
        var size = sprite.Rect.Size;
        if (!PreserveAspect || size.x <= 0 || size.y <= 0) return place;
        // The smaller ratio fits both axes: a 100 by 50 sprite in a 200 by 200 rectangle becomes
        // 200 by 100, and a pivot of 0.5 puts half of the spare 100 below it.
        var fitting = size * MathF.Min(place.width / size.x, place.height / size.y);
        return new(place.Position + Vector2.Scale(place.Size - fitting, RectTransform.Pivot), fitting);
    }

    void FillStrips(MeshBuilder mesh, Sprite sprite)
    {
        var place = RectTransform.Rect;
        var pixels = sprite.Rect;
        var border = sprite.Border;
        var units = UnitsPerPixel(sprite);
        // Both axes shrink alike, so that round corners stay round.
        units *= MathF.Min(1, MathF.Min(ShareFor(place.width, border.x + border.z), ShareFor(place.height, border.y + border.w)));
        var texture = sprite.Coordinates;
        Split(s_columns, place.x, place.width, pixels.width, border.x, border.z, texture.x, texture.width);
        Split(s_rows, place.y, place.height, pixels.height, border.y, border.w, texture.y, texture.height);
        Color32 color = Color;
        foreach (var row in s_rows)
            foreach (var column in s_columns)
                mesh.AddQuad(Rect.MinMax(column.Start, row.Start, column.End, row.End),
                    Rect.MinMax(column.TextureStart, row.TextureStart, column.TextureEnd, row.TextureEnd), color);

        // Below 1 when both borders together need more than the room: 30 + 30 pixels of 1 unit in
        // a width of 40 give 2/3, so each border takes 20.
        float ShareFor(float room, float pixels) => pixels > 0 ? MathF.Max(0, room) / (pixels * units) : 1;

        void Split(
            List<Strip> strips, float start, float length, float pixels, float before, float after, float textureStart, float textureLength)
        {
            strips.Clear();
            if (length <= 0 || pixels <= 0) return;
            var scale = textureLength / pixels;
            var end = start + length;
            var (innerStart, innerEnd) = (start + before * units, end - after * units);
            var textureInner = textureStart + before * scale;
            var textureEnd = textureStart + textureLength - after * scale;
            if (before > 0) strips.Add(new(start, innerStart, textureStart, textureInner));
            // A sliced middle is one strip, cut off at its end. For tiles, the lower limit also
            // keeps the loop advancing when the borders leave no pixels to repeat.
            var tile = DrawAs == Kind.Tiled ? MathF.Max((pixels - before - after) * units, length / MostTiles) : length;
            for (var at = innerStart; innerEnd - at > length * 1e-5f; at += tile)
            {
                // The last tile is cut: 84 units with tiles of 16 give five whole ones and one of
                // 4, which shows a quarter of the texture's middle.
                var share = DrawAs == Kind.Tiled ? MathF.Min(1, (innerEnd - at) / tile) : 1;
                strips.Add(new(at, MathF.Min(at + tile, innerEnd), textureInner, Maths.LerpUnclamped(textureInner, textureEnd, share)));
            }
            if (after > 0) strips.Add(new(innerEnd, end, textureEnd, textureStart + textureLength));
        }
    }

    void FillShare(MeshBuilder mesh, Rect place, Rect texture)
    {
        if (FillBy is not (FillMethod.Horizontal or FillMethod.Vertical))
        {
            FillAround(mesh, place, texture);
            return;
        }
        var atEnd = FillEdge == (FillBy == FillMethod.Horizontal ? EdgeOrigin.Right : EdgeOrigin.Top);
        var size = FillBy == FillMethod.Horizontal ? new Vector2(FillAmount, 1) : new Vector2(1, FillAmount);
        var shown = new Rect(atEnd ? Vector2.One - size : default, size);
        mesh.AddQuad(PartOf(place, shown), PartOf(texture, shown), Color);

        static Rect PartOf(Rect all, Rect share) =>
            new(all.Position + Vector2.Scale(all.Size, share.Position), Vector2.Scale(all.Size, share.Size));
    }

    /// <summary>
    /// Builds a triangle fan around a point of the rectangle. Angles are measured as if the rectangle were a square, so that its
    /// corners lie at odd multiples of 45 degrees.
    /// </summary>
    void FillAround(MeshBuilder mesh, Rect place, Rect texture)
    {
        // Angles start at the right and grow counter-clockwise. The casts to angles rely on both
        // origin enums being declared in that same order.
        var (middle, start, turn) = FillBy switch
        {
            FillMethod.Quarter => (FillCorner switch
            {
                CornerOrigin.LowerLeft => default,
                CornerOrigin.LowerRight => Vector2.Right,
                CornerOrigin.UpperRight => Vector2.One,
                _ => Vector2.Up,
            }, (int)FillCorner * 90f, 90f),
            FillMethod.Half => (FillEdge switch
            {
                EdgeOrigin.Bottom => new(0.5f, 0),
                EdgeOrigin.Right => new(1, 0.5f),
                EdgeOrigin.Top => new(0.5f, 1),
                _ => new(0, 0.5f),
            }, (int)FillEdge * 90f, 180f),
            _ => (new Vector2(0.5f, 0.5f), (int)FillEdge * 90f - 90, 360f),
        };
        // Clockwise fills the far end of the turn: a quarter of a circle from the top spans 360 to
        // 450 degrees, the upper right.
        if (FillWinding == Winding.Clockwise) start += turn * (1 - FillAmount);
        var end = start + turn * FillAmount;
        var first = mesh.Count;
        Color32 color = Color;
        Add(middle);
        AddAt(start);
        // Begins at the first corner beyond the start, such as 45 for 0 or 135 for 45. Without
        // these points the fan would cut straight across the corners.
        for (var corner = MathF.Floor((start + 45) / 90) * 90 + 45; corner < end; corner += 90) AddAt(corner);
        AddAt(end);
        for (var i = first + 2; i < mesh.Count; i++) mesh.AddTriangle(first, i, i - 1);

        void AddAt(float angle)
        {
            var (y, x) = MathF.SinCos(angle * Maths.Radians);
            // Stretches the direction to the edge of a square; the next line scales it by the
            // distance to the farther side.
            var reach = 1 / MathF.Max(MathF.Abs(x), MathF.Abs(y));
            Add(middle + new Vector2(x * reach * MathF.Max(middle.x, 1 - middle.x), y * reach * MathF.Max(middle.y, 1 - middle.y)));
        }

        void Add(Vector2 share) =>
            mesh.Add(place.Position + Vector2.Scale(place.Size, share), color, texture.Position + Vector2.Scale(texture.Size, share));
    }
}
