using System.Collections.Generic;

namespace Engine.UI;

/// <summary>Shows a sprite, or its plain colour without one.</summary>
public partial class Image : MaskedGraphic, ILayoutElement
{
    /// <summary>
    /// Simple stretches the sprite; Sliced keeps the size of its border, and Tiled also repeats what the border leaves; Filled shows a
    /// share of it.
    /// </summary>
    public enum Kind { Simple, Sliced, Tiled, Filled }

    /// <summary>
    /// Straight along an axis, or radially: a quarter turn about a corner, half a turn about the middle of a side, or a full turn about
    /// the centre.
    /// </summary>
    public enum FillMethod { Horizontal, Vertical, Quarter, Half, Circle }

    public enum EdgeOrigin { Bottom, Right, Top, Left }

    public enum CornerOrigin { LowerLeft, LowerRight, UpperRight, UpperLeft }

    public enum Winding { Clockwise, CounterClockwise }

    [Saved] public Sprite? Sprite { get; set => ChangeSprite(ref field, value); }

    /// <summary>Shown in place of the sprite as long as there is one.</summary>
    public Sprite? OverrideSprite { get; set => ChangeSprite(ref field, value); }

    [Saved] public Kind DrawAs { get; set => Change(ref field, value); }

    /// <summary>A simple or filled sprite keeps its proportions inside the rectangle, towards the pivot.</summary>
    [Saved] public bool PreserveAspect { get; set => Change(ref field, value); }

    /// <summary>How much a filled sprite shows, from 0 to 1.</summary>
    [Saved, Message] public float FillAmount { get; set => Change(ref field, Maths.Clamp01(value)); } = 1;

    [Saved] public FillMethod FillBy { get; set => Change(ref field, value); } = FillMethod.Circle;

    /// <summary>
    /// Where the filling begins; for <see cref="FillMethod.Quarter"/> see <see cref="FillCorner"/>. Horizontal begins at the left
    /// unless this is the right, Vertical at the bottom unless this is the top.
    /// </summary>
    [Saved] public EdgeOrigin FillEdge { get; set => Change(ref field, value); }

    [Saved] public CornerOrigin FillCorner { get; set => Change(ref field, value); }

    [Saved] public Winding FillWinding { get; set => Change(ref field, value); }

    public override Texture? MainTexture => Shown ? Shown.Texture : null;

    /// <summary>The size at which the sprite shows its own pixels on a canvas of the reference size.</summary>
    public Vector2 NativeSize => Shown ? Shown.Rect.Size * UnitsPerPixel(Shown) : default;

    LayoutAnswer ILayoutElement.Width => new(-1, Shown ? NativeSize.x : -1, -1, 0);
    LayoutAnswer ILayoutElement.Height => new(-1, Shown ? NativeSize.y : -1, -1, 0);

    private protected override EngineObject? Asset => Sprite;

    Sprite? Shown => OverrideSprite ? OverrideSprite : Sprite;

    void ILayoutElement.MeasureWidth() { }
    void ILayoutElement.MeasureHeight() { }

    /// <summary>Nothing happens without a sprite.</summary>
    [Message]
    public void TakeNativeSize()
    {
        if (Shown) TakeSize(NativeSize);
    }

    void ChangeSprite(ref Sprite? member, Sprite? value)
    {
        var before = Shown;
        member = value;
        var now = Shown;
        if (ReferenceEquals(before, now)) return;
        if (!before || !now || before.Rect.Size != now.Rect.Size || before.PixelsPerUnit != now.PixelsPerUnit) MarkLayout();
        MarkVertices();
        MarkMaterial();
    }

    float UnitsPerPixel(Sprite sprite)
    {
        var canvas = Canvas;
        return (canvas ? canvas.Units.SpritePixels : 100) / sprite.PixelsPerUnit;
    }

    void Change<T>(ref T member, T value)
    {
        RequireAlive();
        if (EqualityComparer<T>.Default.Equals(member, value)) return;
        member = value;
        MarkVertices();
    }
}
