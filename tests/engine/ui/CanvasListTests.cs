/*
 * Tests what canvases hand over for drawing: their size, batches, fading, clipping and order, and
 * how little they do when nothing changes. NewCanvas and Place build small trees, and Draw updates
 * all drawings and returns the only one there is. The expected numbers rest on a screen of 2048 x
 * 1536 pixels, whose centre is at 1024, 768. Most tests change the tree and call Draw again, since
 * a drawing shows a change only after an update.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Pointers;
using Engine.Rendering;
using Engine.UI;
using Xunit;

namespace Tests.engine.ui;

public sealed class CanvasListTests : IDisposable
{
    readonly TestGame _game = new(options => options with { Width = 2048, Height = 1536 });

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// A graphic whose texture the test picks, and which can be made to throw while it is drawn.
    /// Without a picture it is drawn with Texture2D.White.
    /// </summary>
    sealed class Block : Graphic
    {
        public Texture? Picture;
        public bool Fails;
        public override Texture? MainTexture => Fails ? throw new InvalidOperationException("no picture today") : Picture;
    }

    static Canvas NewCanvas(CanvasSpace space = CanvasSpace.Overlay)
    {
        var canvas = new SceneObject("canvas").Add<Canvas>();
        canvas.Space = space;
        return canvas;
    }

    /// <summary>
    /// The position counts from the middle of the parent to the middle of the block. On a canvas
    /// without scaling, a block of 100 x 100 at 0, 0 reaches from 974 to 1074 across and from 718
    /// to 818 upwards.
    /// </summary>
    static Block Place(Component parent, float x, float y, float width, float height, Texture? picture = null)
    {
        var block = new SceneObject().Add<Block>();
        block.Transform.SetParent(parent.Transform, false);
        block.RectTransform.AnchoredPosition = new(x, y);
        block.RectTransform.SizeDelta = new(width, height);
        block.Picture = picture;
        return block;
    }

    /// <summary>
    /// Fails unless there is exactly one drawing, so a test that uses it has to keep to one canvas.
    /// </summary>
    static CanvasDrawing Draw()
    {
        CanvasDrawings.Update();
        return Assert.Single(CanvasDrawings.All);
    }

    /// <summary>
    /// Matched by width, the factor is 2048 / 1334 = 1.5352, which leaves a height of 1536 / 1.5352
    /// = 1000.5. Matched by height, it is 1536 / 750 = 2.048, which leaves a width of 2048 / 2.048
    /// = 1000.
    /// </summary>
    [Theory]
    [InlineData(0, 1.5352f, 1334, 1000.5f)]
    [InlineData(1, 2.048f, 1000, 750)]
    public void An_overlay_fills_the_screen_in_its_own_units(float match, float factor, float width, float height)
    {
        var canvas = NewCanvas();
        canvas.Object.Add<CanvasScale>().WidthOrHeight = match;
        Assert.Equal(factor, canvas.ScaleFactor, 1e-4f);
        Assert.Equal(new Vector2(width, height), canvas.RectTransform.Rect.Size, (a, b) => Vector2.Distance(a, b) < 0.01f);
        // The position stays in pixels of the screen, whatever the factor.
        Assert.Equal(new Vector3(1024, 768, 0), canvas.Transform.Position);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_camera_canvas_fills_its_cameras_picture(bool orthographic)
    {
        var camera = new SceneObject().Add<Camera>();
        camera.Orthographic = orthographic;
        camera.Transform.Position = new(5, 6, 7);
        camera.Transform.EulerAngles = new(10, 20, 30);
        var canvas = NewCanvas(CanvasSpace.Camera);
        canvas.Camera = camera;
        canvas.PlaneDistance = 8;
        canvas.Object.Add<CanvasScale>();
        var corners = new Vector3[4];
        canvas.RectTransform.GetWorldCorners(corners);
        // The camera is turned about all three axes, so the corners are compared on the screen,
        // where the lower left must land on 0, 0 and the upper right on 2048, 1536.
        Vector2 min = camera.WorldToScreen(corners[0]), max = camera.WorldToScreen(corners[2]);
        Assert.Equal((0, 0, 2048, 1536), (MathF.Round(min.x), MathF.Round(min.y), MathF.Round(max.x), MathF.Round(max.y)));
        Assert.Equal(8, camera.WorldToScreen(canvas.Transform.Position).z, 1e-3f);
    }

    [Fact]
    public void A_copied_panel_covers_the_screen_only_until_it_has_its_place()
    {
        var canvas = NewCanvas();
        var panel = Place(canvas, 30, 40, 300, 200);
        panel.Object.Add<Canvas>().OwnSorting = true;
        // The copy has no parent, so its canvas is a root for now and takes the size of the
        // screen.
        var copy = SceneObject.Copy(panel).RectTransform;
        Assert.Equal(new Vector2(2048, 1536), copy.Rect.Size);
        copy.LocalPosition = new(5, 6, 0);
        // Below a canvas again, the copy must have the panel's own size, anchors and scale, not
        // those it had as a root. Only the position set in between stays.
        copy.SetParent(canvas.Transform, false);
        Assert.Equal(new Rect(-150, -100, 300, 200), copy.Rect);
        Assert.Equal((new(5, 6), new Vector2(0.5f, 0.5f), Vector3.One), (copy.AnchoredPosition, copy.AnchorMin, copy.LocalScale));
    }

    [Fact]
    public void Rows_share_their_batches_and_stay_in_order()
    {
        var icon = new Texture2D(1, 1);
        var letter = new Texture2D(1, 1);
        var canvas = NewCanvas();
        canvas.Object.Add<CanvasScale>();
        // Rows are 50 apart and 50 high, so neighbours touch but don't overlap. That lets the
        // background of a later row join the first batch although icons and letters come before it
        // in the tree: 60 graphics, three batches.
        for (var row = 0; row < 20; row++)
        {
            var background = Place(canvas, 0, row * 50, 500, 50);
            Place(background, -200, 0, 40, 40, icon);
            Place(background, 50, 0, 300, 50, letter);
        }
        Assert.Equal([Texture2D.White, icon, letter], Draw().Batches.Take(CanvasDrawings.All[0].BatchCount).Select(b => b.Texture));
        // This block overlaps the pictures, so it can't join the batch of the backgrounds below them.
        Place(canvas, -200, 0, 10, 10);
        Assert.Equal(4, Draw().BatchCount);
    }

    [Fact]
    public void Groups_fade_and_masks_cut_what_is_below_them()
    {
        var canvas = NewCanvas();
        var group = new SceneObject().Add<CanvasGroup>();
        group.Transform.SetParent(canvas.Transform, false);
        group.Alpha = 0.5f;
        var window = Place(group, 0, 0, 100, 100);
        window.Object.Add<RectMask>();
        var inside = Place(window, 0, 0, 50, 300);
        // Lies from 175 to 225 above the middle while the window ends at 50, so it is left out
        // altogether. Of the three blocks two remain, with 4 vertices each.
        Place(window, 0, 200, 50, 50);
        inside.Color = new(1, 1, 1, 0.5f);
        var drawing = Draw();
        Assert.Equal(8, drawing.VertexCount);
        // The window gets only the group's alpha, 0.5 * 255 rounded to 128. The block inside has
        // 0.5 of its own as well, so 0.25 * 255 gives 64.
        Assert.Equal([128, 64], new[] { drawing.Vertices[0].Color.a, drawing.Vertices[4].Color.a }.Select(a => (int)a));
        // The window itself is not cut, so that its shadow may be seen.
        Assert.Equal([default, new Vector4(974, 718, 1074, 818)], drawing.Batches.Take(drawing.BatchCount).Select(b => b.Clip));

        // A group faded out completely leaves no vertices at all, rather than transparent ones.
        group.Alpha = 0;
        Assert.Equal(0, Draw().VertexCount);
    }

    [Fact]
    public void A_graphic_that_fails_is_left_out()
    {
        var canvas = NewCanvas();
        Place(canvas, 0, 0, 10, 10).Fails = true;
        Place(canvas, 50, 0, 10, 10);
        // One rectangle remains: two triangles with 6 indices. Draw runs twice here, yet the log
        // below must hold a single entry, so the failure is not reported at each update.
        Assert.Equal((1, 6), (Draw().BatchCount, Draw().IndexCount));
        Assert.Contains("no picture today", Assert.Single(_game.Log).Text);
    }

    [Fact]
    public void A_still_canvas_is_left_alone()
    {
        var canvas = NewCanvas();
        var block = Place(canvas, 0, 0, 10, 10);
        var version = Draw().Version;
        // Frames without a change must keep the version, which shows that the drawing was not made
        // again.
        _game.Step(3);
        Assert.Equal(version, Draw().Version);
        block.Transform.LocalPosition += new Vector3(1, 0, 0);
        Assert.NotEqual(version, Draw().Version);
        // The block is 10 wide, so its left edge was at 1024 - 5 = 1019 before it moved by 1.
        Assert.Equal(1020, Draw().Vertices[0].Position.x);
    }

    [Fact]
    public void Moving_behind_a_mask_and_fading_allocate_nothing()
    {
        var window = Place(NewCanvas(), 0, 0, 300, 300);
        window.Object.Add<RectMask>();
        var group = window.Object.Add<CanvasGroup>();
        var content = Place(window, 0, 0, 300, 300);
        var clips = 0;
        for (var i = 0; i < 40; i++)
        {
            var row = new SceneObject().Add<Image>();
            row.Transform.SetParent(content.Transform, false);
            row.RectTransform.AnchoredPosition = new(0, i * -100);
            row.OnClipped.Add(_ => clips++);
        }
        long before = 0;
        // The first 100 frames warm up, so that whatever is allocated once is there before
        // counting starts at frame 0. Both halves scroll through the same places.
        for (var frame = -100; frame < 100; frame++)
        {
            if (frame == 0)
            {
                before = GC.GetAllocatedBytesForCurrentThread();
                clips = 0;
            }
            // Scrolls from 0 to 2970 in steps of 30. With rows 100 apart, about 30 leave the
            // window and as many come in, which fits the 60 to 80 calls expected below.
            content.RectTransform.AnchoredPosition = new(0, (frame + 100) % 100 * 30);
            // The remainder of a negative number is negative, so alpha runs from 0.14 to 0.5 in
            // the warm-up and from 0.5 to 0.86 afterwards. It doesn't reach 0, where nothing would
            // be drawn.
            group.Alpha = 0.5f + frame % 10 * 0.04f;
            _game.Step();
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.InRange(clips, 60, 80);
    }

    [Fact]
    public void Tells_what_is_on_a_canvas_and_which_masks_cut_it()
    {
        var outer = Place(NewCanvas(), 0, 0, 10, 10);
        var shape = outer.Object.Add<Mask>();
        var window = outer.Object.Add<RectMask>();
        var canvas = new SceneObject().Add<Canvas>();
        canvas.Transform.SetParent(outer.Transform, false);
        var inner = Place(canvas, 0, 0, 10, 10);

        List<UIComponent> masks = [];
        MaskChain.Find(inner.Object, masks);
        // A nested canvas without sorting of its own lets the masks above it through. Once
        // OwnSorting is set, the search from the same graphic ends at that canvas.
        Assert.Equal([shape, window], masks);
        masks.Clear();
        canvas.OwnSorting = true;
        MaskChain.Find(inner.Object, masks);
        Assert.Empty(masks);

        List<Graphic> graphics = [];
        GraphicList.Find(outer.Canvas!, graphics);
        // The inner block belongs to the nested canvas, so it is missing here although it lies
        // below the outer one.
        Assert.Equal([outer], graphics);
    }
}
