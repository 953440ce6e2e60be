/*
 * Checks how a rectangle gets its size and place from its parent, keeps its stored values and
 * answers for points of the screen. xUnit builds a new instance for each test, so each one runs in
 * its own TestGame, which Dispose ends. The tests build small trees with Rect and read the results
 * at once, without stepping the game.
 */
using System;
using Engine;
using Engine.Pointers;
using Engine.UI;
using Xunit;

namespace Tests.engine.ui;

public sealed class RectTransformTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    sealed class Watcher : UIComponent
    {
        public Vector2 Seen;
        protected override void ResizedStep() => Seen = RectTransform.Rect.Size;
    }

    static RectTransform Rect(RectTransform? parent = null, float width = 100, float height = 100)
    {
        var rect = new SceneObject().Add<RectTransform>();
        rect.SetParent(parent, false);
        rect.SizeDelta = new(width, height);
        return rect;
    }

    [Fact]
    public void Hangs_on_its_parents_rectangle()
    {
        var parent = Rect(null, 400, 400);
        // The parent now runs from 0 to 400 in x and from -400 to 0 in y. The child's anchors and
        // pivot sit at that same corner, so its local and anchored positions agree.
        parent.Pivot = new(0, 1);
        var child = Rect(parent, 100, 50);
        child.AnchorMin = child.AnchorMax = child.Pivot = new(0, 1);
        child.AnchoredPosition = new(110, -110);
        Assert.Equal(new Vector3(110, -110, 0), child.LocalPosition);

        child.Pivot = new(0.5f, 0.5f);
        // The left edge is at 210 and the width is 420, so the middle pivot comes to 210 + 420 / 2
        // = 420.
        child.AttachToStart(RectTransform.Axis.Horizontal, 210, 420);
        Assert.Equal(420, child.AnchoredPosition.x);
        // From the top edge, 10 plus half of 50 is 35, negative because y points up.
        child.AttachToEnd(RectTransform.Axis.Vertical, 10, 50);
        Assert.Equal(new Vector2(0, -35), child.AnchoredPosition with { x = 0 });
    }

    [Fact]
    public void Offsets_and_sizes_keep_the_other_values()
    {
        var parent = Rect(null, 400, 300);
        var child = Rect(parent);
        child.AnchorMin = default;
        child.AnchorMax = Vector2.One;
        child.Pivot = new(0.25f, 0.75f);
        (child.OffsetMin, child.OffsetMax) = (new(10, 20), new(-30, -40));
        // The anchors span the parent, so the offsets act as insets: 400 - 10 - 30 = 360 and 300 -
        // 20 - 40 = 240.
        Assert.Equal(new Vector2(360, 240), child.Rect.Size);
        child.OffsetMin = new(50, 60);
        Assert.Equal(new Vector2(-30, -40), child.OffsetMax);
        child.SetSize(RectTransform.Axis.Horizontal, 100);
        Assert.Equal(new Vector2(100, 200), child.Rect.Size);
    }

    [Fact]
    public void A_new_size_reaches_all_below_inside_the_setter()
    {
        var top = Rect(null, 400, 300);
        var middle = Rect(top);
        middle.AnchorMin = default;
        middle.AnchorMax = Vector2.One;
        middle.SizeDelta = new(-20, -20);
        var inner = Rect(middle);
        inner.AnchorMin = default;
        inner.AnchorMax = new(0.5f, 1);
        inner.SizeDelta = default;
        var watcher = inner.Object.Add<Watcher>();
        // No step follows, so the size has to travel down within this assignment: middle becomes
        // 180 by 80, and inner takes half that width and the full height.
        top.SizeDelta = new(200, 100);
        Assert.Equal(new Vector2(90, 80), watcher.Seen);
    }

    [Fact]
    public void Keeps_its_stored_values_in_a_copy_and_under_another_parent()
    {
        var rect = Rect(Rect(null, 400, 300), 40, 30);
        rect.AnchorMin = new(0.1f, 0.2f);
        rect.AnchorMax = new(0.7f, 0.8f);
        rect.Pivot = new(0, 1);
        // The comparisons below allow no tolerance for these values, so they must be stored and
        // not worked out again from a position.
        rect.AnchoredPosition3D = new(0.1f, 0.3f, 7);
        var copy = SceneObject.Copy(rect, Rect(null, 50, 60));
        rect.SetParent(Rect(null, 10, 20), false);
        foreach (var r in (RectTransform[])[rect, copy])
        {
            Assert.Equal((rect.AnchorMin, rect.AnchorMax, rect.Pivot), (r.AnchorMin, r.AnchorMax, r.Pivot));
            Assert.Equal(new Vector3(0.1f, 0.3f, 7), r.AnchoredPosition3D);
            Assert.Equal(new Vector2(40, 30), r.SizeDelta);
        }
        // Only the resulting size follows the new parent: the anchors span 0.6 of its width 50,
        // and 40 is added, giving 70.
        Assert.Equal(50 * 0.6f + 40, copy.Rect.width, 1e-4f);
    }

    [Fact]
    public void A_part_of_a_canvas_gives_its_object_a_rectangle_in_the_same_place()
    {
        var parent = new SceneObject();
        var o = new SceneObject();
        var child = new SceneObject();
        o.Transform.SetParent(parent.Transform);
        child.Transform.SetParent(o.Transform);
        o.Transform.LocalPosition = new(3, 4, 5);
        // Adding a UI component replaces the transform. The old reference then counts as false,
        // while position, parent and children pass to the new one.
        var plain = o.Transform;
        o.Add<Watcher>();
        Assert.False(plain);
        Assert.IsType<RectTransform>(o.Transform);
        Assert.Equal(new Vector3(3, 4, 5), o.Transform.LocalPosition);
        Assert.Same(o.Transform, parent.Transform.GetChild(0));
        Assert.Same(o.Transform, child.Transform.Parent);
    }

    /// <summary>
    /// A turn about y narrows the rectangle on the screen by the cosine, so at 60 degrees 20 pixels
    /// are 20 / 0.5 = 40 units. At 180 the sign flips, and at 90 the rectangle is seen edge-on and
    /// gives no point.
    /// </summary>
    [Theory]
    [InlineData(0, true, 20)]
    [InlineData(60, true, 40)]
    [InlineData(90, false, 0)]
    [InlineData(180, true, -20)]
    public void A_point_of_the_screen_is_found_on_a_turned_rectangle(float turn, bool found, float x)
    {
        var rect = Rect();
        rect.LocalPosition = new(300, 200, 0);
        rect.LocalEulerAngles = new(0, turn, 0);
        var camera = new SceneObject().Add<Camera>();
        camera.Orthographic = true;
        // Half the screen height makes one unit one pixel, so the same numbers hold with this
        // camera and with none.
        camera.OrthographicSize = Screen.Height / 2f;
        camera.Transform.Position = new(300, 200, -500);
        foreach (var seenBy in (Camera?[])[null, camera])
        {
            var middle = RectTools.ToScreenPoint(seenBy, rect.Position);
            Assert.Equal(found, RectTools.ToLocalPoint(rect, middle + new Vector2(20, 0), seenBy, out var point));
            Assert.Equal(x, point.x, 1e-2f);
            Assert.Equal(found, RectTools.Contains(rect, middle + new Vector2(24, 0), seenBy));
            Assert.False(RectTools.Contains(rect, middle + new Vector2(51, 0), seenBy));
        }
        // The rectangle now lies behind the camera, so even the middle of the screen misses it.
        camera.Transform.Position = new(300, 200, 500);
        Assert.False(RectTools.Contains(rect, new(Screen.Width / 2f, Screen.Height / 2f), camera));
    }

    [Fact]
    public void What_is_no_number_changes_nothing()
    {
        var rect = Rect(null, 40, 30);
        // One bad component rejects the whole vector, so the valid 5 is not stored either.
        rect.SizeDelta = new(float.NaN, 5);
        rect.AnchoredPosition = new(float.PositiveInfinity, 0);
        rect.LocalScale = new(1, float.NaN, 1);
        rect.LocalPosition = new(0, 0, float.NaN);
        Assert.Equal((new Vector2(40, 30), default, Vector3.One), (rect.SizeDelta, rect.AnchoredPosition3D, rect.LocalScale));
        // Four refused assignments leave a single error in the log.
        Assert.Single(_game.Log, entry => entry.Kind == LogKind.Error);
    }
}
