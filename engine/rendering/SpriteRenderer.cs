/*
 * Places a sprite in the world as one streamed quad. Bounds and Stream both carry Extent, the
 * flipped local rectangle, through the object's matrix, so box and picture agree. Without a sprite
 * the box is a point.
 */
using System;

namespace Engine;

/// <summary>Shows a sprite on a plane.</summary>
public sealed class SpriteRenderer : StreamedRenderer
{
    [Saved] public Sprite? Sprite { get; set; }
    [Saved] public Color Color { get; set; } = Color.White;
    [Saved] public bool FlipX { get; set; }
    [Saved] public bool FlipY { get; set; }

    public override Bounds Bounds
    {
        get
        {
            if (!Sprite) return new(Transform.Position, default);
            var extent = Extent;
            // A flipped extent has negative sizes, which would turn the box inside out.
            var size = new Vector3(MathF.Abs(extent.width), MathF.Abs(extent.height), 0);
            return Scenery.Transform(new Bounds(extent.Center, size), Transform.ToWorld);
        }
    }

    /// <summary>The sprite's rectangle in local space, mirrored at the pivot when flipped.</summary>
    Rect Extent
    {
        get
        {
            var extent = Sprite!.Extent;
            // An x of -1 with width 3 becomes 1 with -3, so the span -1 to 2 turns into 1 down to
            // -2.
            if (FlipX) (extent.x, extent.width) = (-extent.x, -extent.width);
            if (FlipY) (extent.y, extent.height) = (-extent.y, -extent.height);
            return extent;
        }
    }

    private protected override Texture? Texture => Sprite ? Sprite.Texture : null;

    private protected override void Stream(in Viewpoint from)
    {
        if (!Sprite || !Sprite.Texture) return;
        Rect extent = Extent, part = Sprite.Coordinates;
        ref readonly var m = ref Transform.ToWorld;
        // The mirrored corner still gets part.Min, so flipping needs no change to the texture
        // coordinates.
        var corner = m.MultiplyPoint3x4(extent.Position);
        var right = m.AxisX * extent.width;
        var up = m.AxisY * extent.height;
        StreamedQuads.Fill(StreamedQuads.Add(1), corner, corner + up, corner + up + right, corner + right, part.Min, part.Max, Color);
    }

    private protected override Material Default => DefaultMaterials.Sprite;
}
