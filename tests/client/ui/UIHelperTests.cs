/*
 * Tests small UI components one by one: sorting orders, passing clicks on, timed effects,
 * placement on the screen, delayed layout, blinking, charts, hit areas, clipping and copying. Each
 * test builds its own scene in a fresh game of 800 x 600 pixels, and the pixel values it expects
 * depend on that size. Filled makes images that cover a canvas, View makes cameras, and Asleep
 * makes components whose fields can be set before they wake up. Most effects appear after the game
 * is stepped, and a Finger supplies the taps.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Pointers;
using Engine.Rendering;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

public sealed class UIHelperTests : IDisposable
{
    const int Width = 800, Height = 600;

    readonly TestGame _game = new(o => o with { Width = Width, Height = Height });

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Orders_are_added_or_set()
    {
        var root = new SceneObject();
        var canvas = root.Add<Canvas>();
        var particles = new SceneObject().Add<ParticleRenderer>();
        var mesh = new SceneObject().Add<MeshRenderer>();
        particles.Transform.Parent = mesh.Transform.Parent = root.Transform;
        // The mesh is switched off to show that hidden children get an order too: from 0 it goes
        // to 2.
        mesh.Object.SetActive(false);
        particles.SortingOrder = 5;
        canvas.SortingOrder = 10;
        var order = root.Add<UIRendererSortingOrder>();
        order.SetRelativeSortingOrder(2);
        Assert.Equal((7, 12, 2), (particles.SortingOrder, canvas.SortingOrder, mesh.SortingOrder));
        // An absolute order replaces what the relative one has added, so the three end equal
        // whatever they had before.
        order.SetAbsoluteSortingOrder(3);
        Assert.Equal((3, 3, 3), (particles.SortingOrder, canvas.SortingOrder, mesh.SortingOrder));
    }

    /// <summary>Whether the nested canvas sorts itself, and the order that particles on it get.</summary>
    [Theory]
    [InlineData(true, 21)]
    [InlineData(false, 11)]
    public void Particles_lie_above_the_canvas_that_draws_what_is_around_them(bool ownSorting, int order)
    {
        var (root, nested) = (new SceneObject().Add<Canvas>(), new SceneObject().Add<Canvas>());
        nested.Transform.Parent = root.Transform;
        root.SortingOrder = 10;
        nested.SortingOrder = 20;
        // A nested canvas that sorts itself counts with its own 20, plus 1 for the particles.
        // Otherwise the root's 10 counts, and the result is 11.
        nested.OwnSorting = ownSorting;
        var sparks = new SceneObject().Add<ParticleRenderer>();
        sparks.Transform.Parent = nested.Transform;
        sparks.Object.Add<KZUIParticlesSortingLayer>().addOrder = 1;
        _game.Step();
        Assert.Equal(order, sparks.SortingOrder);
    }

    /// <summary>
    /// A veil covers the elements, which are listed from the front, and passes a click on to the buttons among them, up to a limit.
    /// </summary>
    [Theory]
    [InlineData(-1, "A B C", "A B C")]
    [InlineData(2, "A B C", "A B")]
    [InlineData(0, "A B C", "A")]
    [InlineData(-1, "A Veil C", "A")]
    public void A_veil_hands_a_click_on(int count, string below, string clicked)
    {
        var canvas = new SceneObject().Add<Canvas>();
        var calls = new List<string>();
        // Images added later lie in front, so the names, listed from the front, are created in
        // reverse. The cover comes last and lies over them.
        foreach (var name in below.Split().Reverse())
        {
            var image = Filled(canvas, name);
            if (name == "Veil") image.Object.Add<UIPassEventComponent>();
            else image.Object.Add<Button>().Clicked.Add(() => calls.Add(name));
        }
        // A count of -1 sets no limit and 2 stops after two buttons, while 0 still reaches the
        // first. A second veil among the elements ends the passing on, so C is not clicked behind
        // it.
        Filled(canvas, "Cover").Object.Add<UIPassEventComponent>().PassCount = count;
        _game.Step();
        new Finger(_game).Tap("Cover");
        Assert.Equal(clicked, string.Join(' ', calls));
    }

    [Fact]
    public void An_effect_ends_its_time_after_the_last_click()
    {
        var button = Filled(new SceneObject().Add<Canvas>(), "Button");
        // The button is off while its effect is set up, since waking up is what hides the effect
        // object. The null in the list has to be tolerated.
        button.Object.SetActive(false);
        var play = button.Object.Add<UIPlayEffect>();
        play.EffectObject = new SceneObject();
        play.EffectObjectList = [null, new SceneObject()];
        play.Duration = 1;
        button.Object.SetActive(true);
        Assert.False(play.EffectObject.Active);
        var finger = new Finger(_game);
        finger.Tap("Button");
        finger.Wait(0.6f);
        finger.Tap("Button");
        // This is about 1.4 seconds after the first tap but 0.8 after the second. The effect is
        // still on, so the second tap has started its second anew; the next 0.3 take it past the
        // end.
        finger.Wait(0.8f);
        Assert.True(play.EffectObject.Active && play.EffectObjectList[1]!.Active);
        finger.Wait(0.3f);
        Assert.False(play.EffectObject.Active || play.EffectObjectList[1]!.Active);

        play.PlayEffect();
        play.DisableOnClose = true;
        // Disabling the component hides the effect at once, with no frame in between, because
        // DisableOnClose is set.
        play.Enabled = false;
        Assert.False(play.EffectObject.Active);
    }

    [Fact]
    public void Followers_go_where_the_first_target_of_their_tag_goes()
    {
        var targets = new[] { "b", "a", "a" }.Select(tag => Sync(tag, true)).ToArray();
        var followers = new[] { "a", "a", "none" }.Select(tag => Sync(tag, false)).ToArray();
        _game.Step();
        // Both followers tagged "a" take the place of the first "a" target, not of the second one,
        // and the follower without a target stays at the origin.
        targets[1].Transform.Position = new(3, 4, 5);
        _game.Step();
        Assert.Equal([new(3, 4, 5), new(3, 4, 5), default], followers.Select(follower => follower.Transform.Position));
        SceneObject.DestroyNow(followers[0].Object);
        // Here the target that was followed is disabled, while the two that nobody followed stay
        // enabled.
        Assert.Equal([true, false, true], targets.Select(target => target.Enabled));
        // One follower still has this target's tag, and losing the target must not cause an error
        // in the next frame.
        SceneObject.DestroyNow(targets[1].Object);
        _game.Step();
        Assert.Empty(_game.Errors);

        static UIPositionSyncComponent Sync(string tag, bool isTarget)
        {
            var sync = new SceneObject().Add<UIPositionSyncComponent>();
            sync.tag = tag;
            sync.isTargetObject = isTarget;
            return sync;
        }
    }

    /// <summary>A UI object's place on the screen is that of the scene object, whichever size the cameras have.</summary>
    [Fact]
    public void UI_objects_are_placed_where_the_scene_is_seen()
    {
        // An orthographic size is half the height of the view. At size 5 a unit is 600 / 10 = 60
        // pixels, and at size 300 it is 1 pixel, so the scene's (2, 1) lies at (120, 60) for the
        // UI camera.
        var (main, ui) = (View("Main", 5), View("UICamera", 300));
        main.Object.Tag = "MainCamera";
        var target = new SceneObject().Add<UIPositionSyncComponent>();
        var follower = new SceneObject().Add<UIPositionSyncComponent>();
        target.isTargetObject = true;
        follower.isUIPosition = true;
        target.Transform.Position = new(2, 1, 0);
        var once = new SceneObject().Add<UIWorldPosToScreenPos>();
        once.worldPos = new(2, 1, 0);
        once.zOffset = 7;
        _game.Step();
        Assert.Equal(new(120, 60), (Vector2)follower.Transform.Position, Close);
        Assert.Equal(new(120, 60), (Vector2)once.Transform.Position, Close);
        Assert.Equal(7, once.Transform.LocalPosition.z);

        // The controller gives the UI camera the size of the main one, so 300 becomes 5.
        ui.Object.Add<UICameraSizeController>();
        _game.Step();
        Assert.Equal(5, ui.OrthographicSize);
    }

    /// <summary>
    /// The panel's size in units of 2 pixels, where its lower left corner is put, and where it is then, in pixels of 800 x 600.
    /// </summary>
    [Theory]
    [InlineData(100, 50, 30, 40, 30, 40)]
    [InlineData(100, 50, -70, 590, 0, 500)]
    [InlineData(100, 50, 790, -30, 600, 0)]
    [InlineData(500, 50, 10, 40, -200, 40)]
    public void A_panel_is_kept_inside_the_screen_whatever_its_anchors(
        float width, float height, float x, float y, float keptX, float keptY)
    {
        // At a scale of 2, a panel of 100 x 50 units covers 200 x 100 pixels, so its corner can go
        // up to x = 600 and y = 500. One of 500 units is 1000 pixels wide and cannot fit: its
        // right edge is put at 800, which leaves the corner at -200.
        var canvas = new SceneObject("UICanvas").Add<Canvas>();
        var camera = View("UICamera", 5);
        canvas.Space = CanvasSpace.Camera;
        canvas.Camera = camera;
        canvas.ScaleFactor = 2;
        foreach (var (pivot, anchor) in new[] { (0.5f, 0.5f), (0, 0), (1, 0.2f) })
        {
            var panel = Filled(canvas, "Panel").RectTransform;
            panel.Pivot = new(pivot, pivot);
            panel.AnchorMin = new(anchor, anchor);
            panel.AnchorMax = new(anchor, anchor);
            panel.SizeDelta = new(width, height);
            RectTools.ToLocalPoint(canvas.RectTransform, new(x, y), camera, out var corner);
            // LocalPosition places the pivot and not the corner, so the pivot's share of the size
            // is added. A pivot of 0.5 on a width of 100 adds 50.
            panel.LocalPosition = corner + pivot * new Vector2(width, height);
            panel.Object.Add<UIKeepInScreen>();
            _game.Step(3);
            // The corner is read back in pixels from the panel's own rectangle, which makes the
            // result independent of pivot and anchors.
            var place = RectTools.ToScreenPoint(camera, panel.ToWorldPoint(panel.Rect.Position));
            Assert.Equal(new(keptX, keptY), place, (a, b) => Vector2.Distance(a, b) < 0.5f);
        }
    }

    [Fact]
    public void A_toggle_shows_its_off_object_until_it_changes()
    {
        var toggle = Asleep<UIObjToggle>();
        (toggle.nodeOn, toggle.nodeOff) = (new SceneObject(), new SceneObject());
        // The value is already true when the toggle wakes up, yet the off object is shown, because
        // a silent set reports no change.
        toggle.SetSilently(true);
        toggle.Object.SetActive(true);
        Assert.Equal((false, true), (toggle.nodeOn.Active, toggle.nodeOff.Active));
        // Going through false first makes the next assignment a real change, as the value was true
        // already.
        toggle.Value = false;
        toggle.Value = true;
        Assert.Equal((true, false), (toggle.nodeOn.Active, toggle.nodeOff.Active));
    }

    [Theory]
    [InlineData(0, 3, false)]
    [InlineData(1, 1, true)]
    [InlineData(3, 2, false)]
    [InlineData(3, 3, true)]
    public void A_fitter_comes_on_some_frames_later(int delay, int frames, bool isOn)
    {
        var late = Asleep<UIDelayContentSizeFitter>();
        late.fitter = new SceneObject().Add<ContentFitter>();
        late.delayFrame = delay;
        late.Object.SetActive(true);
        // With a delay of 3 the fitter is still off after two frames and on after the third. A
        // delay of 0 leaves it off.
        _game.Step(frames);
        Assert.Equal(isOn, late.fitter.Enabled);
        late.Object.SetActive(false);
        Assert.False(late.fitter.Enabled);
    }

    [Fact]
    public void A_panel_is_laid_out_when_it_is_enabled_and_again_after_a_change_of_size()
    {
        var panel = Filled(new SceneObject().Add<Canvas>(), "Panel");
        var content = new SceneObject().Add<LayoutElement>();
        content.Transform.SetParent(panel.Transform, false);
        content.PreferredWidth = 70;
        content.Object.Add<ContentFitter>().Horizontal = ContentFitter.Fit.Preferred;
        // Adding the component lays out the content at once: the width is checked before any frame
        // has run.
        panel.Object.Add<ContentSizeFitterDelay>();
        Assert.Equal(70, content.RectTransform.Rect.width);
        _game.Step();
        panel.RectTransform.SizeDelta = new(-10, 0);
        // The content's size is wiped as well, so a width of 70 can come only from a new layout
        // and not from the first one.
        content.RectTransform.SizeDelta = default;
        _game.Step(3);
        Assert.Equal(70, content.RectTransform.Rect.width);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Content_is_measured_as_its_fitter_would_size_it()
    {
        var content = new SceneObject().Add<LayoutElement>();
        content.MinWidth = 30;
        content.PreferredWidth = 70;
        content.MinHeight = 20;
        content.PreferredHeight = 50;
        // The fitter asks for the minimum width, which gives 30. Its vertical fit is not set, and
        // the height is then the preferred 50 rather than the minimum 20.
        content.Object.Add<ContentFitter>().Horizontal = ContentFitter.Fit.Minimum;
        Assert.Equal(new(30, 50), content.Object.Add<GameUI.ContentImmediate>().GetPreferredSize());
    }

    [Fact]
    public void A_blinking_image_fades_in_and_out()
    {
        var image = new SceneObject().Add<Image>();
        image.Object.Add<KZUIBlinkAnim>();
        // Each round lasts 3 x 0.125 = 0.375 seconds. The alpha climbs to 1 in one second, falls
        // in the next and stops at 0.4 from below: at 1.125 seconds it is 2 - 1.125 = 0.875, and
        // at 1.875 the 0.125 is raised to 0.4.
        foreach (var alpha in (float[])[0.4f, 0.75f, 0.875f, 0.5f, 0.4f, 0.4f, 0.625f])
        {
            _game.Step(3, 0.125f);
            Assert.Equal(alpha, image.Color.a, 0.01f);
        }
    }

    /// <summary>Five values and a corner of the chart, around a point 100 pixels from the left and 200 from the bottom.</summary>
    [Theory]
    [InlineData(0, 0, 100, 400)]
    [InlineData(5, 0, 100, 300)]
    [InlineData(99, 0, 100, 300)]
    [InlineData(-3, 0, 100, 400)]
    [InlineData(1, 2, 111.1758f, 416.5862f)]
    public void A_chart_gives_its_corners_to_the_material(int value, int corner, float x, float y)
    {
        var chart = Asleep<DrawPentagon>();
        chart.image = Filled(new SceneObject().Add<Canvas>(), "Chart");
        chart.image.Material = new(Shader.Find("Engine/UI"));
        chart.image.Transform.Position = new(100, 200, 0);
        // Corners 0 and 2, which the rows look at, get the same value. Values are kept from 0 to
        // 5, and 5 lies 100 pixels from the centre, so 99 counts as 5 and -3 as 0. A value of 1
        // gives 20 pixels, the length of (11.18, 16.59).
        chart.Vertindex1 = chart.Vertindex3 = value;
        chart.Object.SetActive(true);
        var corners = chart.mat!.GetVectors("Value");
        Assert.Equal(5, corners.Length);
        // The material's y runs from the top: a centre 200 pixels above the bottom is at 600 - 200
        // = 400.
        Assert.Equal(new(x, y), new Vector2(corners[corner].x, corners[corner].y), Close);
    }

    [Fact]
    public void Only_the_colliders_shape_is_clicked()
    {
        var canvas = new SceneObject().Add<Canvas>();
        var area = new SceneObject("Area").Add<UICollider>();
        area.Transform.SetParent(canvas.Transform, false);
        area.RectTransform.SizeDelta = new(100, 100);
        var circle = area.Object.Add<CircleCollider2D>();
        circle.Radius = 50;
        area.targetCollider = circle;
        _game.Step();
        // The point lies 40 from the centre, within the radius of 50. The next one is 40 away in
        // both directions, about 57 in all, so it misses although it is inside the rectangle.
        Assert.Equal("Area", Hits(0.5f, 0.9f));
        Assert.Equal("", Hits(0.9f, 0.9f));
        // Without a collider not even the centre is hit; the rectangle does not step in for it.
        area.targetCollider = null;
        Assert.Equal("", Hits(0.5f, 0.5f));

        static string Hits(float x, float y)
        {
            var hits = new List<PointerHit>();
            EventSystem.FindAll(Finger.On("Area", x, y).Point, hits);
            return string.Join(' ', hits.Select(hit => hit.Object!.Name));
        }
    }

    [Fact]
    public void A_line_is_clipped_by_the_mask_that_it_has_come_to()
    {
        var view = Filled(new SceneObject().Add<Canvas>(), "View");
        view.Object.Add<RectMask>();
        var line = new SceneObject().Add<LineRenderer>();
        line.Object.Add<KZLineRendererMask>();
        // The line moves under the mask after its component was added, so the mask has to be found
        // later than that.
        line.Transform.Parent = view.Transform;
        _game.Step();
        Assert.Equal(new(0, 0, Width, Height), line.Material!.GetVector("_ClipRect"));
        // On stretched anchors a negative size is an inset, half of it on each side: 100 pixels
        // left and right, 50 below and above.
        view.RectTransform.SizeDelta = new(-200, -100);
        _game.Step();
        Assert.Equal(new(100, 50, 700, 550), line.Material.GetVector("_ClipRect"));

        line.Object.SetActive(false);
        line.Object.SetActive(true);
        line.Transform.Parent = null;
        // With no mask above the line, the UI camera's view is the limit: half the height is 3,
        // and half the width 3 x 800 / 600 = 4.
        View("UICamera", 3);
        _game.Step();
        Assert.Equal(new(-4, -3, 4, 3), line.Material.GetVector("_ClipRect"));
    }

    [Fact]
    public void A_button_copies_the_text()
    {
        var button = Filled(new SceneObject().Add<Canvas>(), "Copy").Object.Add<Button>();
        // The label sits on an object of its own, so the component can reach it just through this
        // field.
        button.Object.Add<CopyToClipBoard>().text = new SceneObject().Add<Label>();
        button.Get<CopyToClipBoard>()!.text!.Text = "a calm lake";
        _game.Step();
        new Finger(_game).Tap("Copy");
        Assert.Equal("a calm lake", Application.Clipboard);
    }

    static bool Close(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.01f;

    static Camera View(string name, float size)
    {
        var camera = new SceneObject(name).Add<Camera>();
        camera.Orthographic = true;
        camera.OrthographicSize = size;
        // The camera is moved back so that objects at z = 0 lie in front of it.
        camera.Transform.Position = new(0, 0, -100);
        return camera;
    }

    /// <summary>
    /// The anchors span the whole canvas and the size adds nothing to them, so the image covers it.
    /// Later images lie in front of earlier ones, and a negative SizeDelta shrinks the image around
    /// its centre.
    /// </summary>
    static Image Filled(Canvas canvas, string name)
    {
        var image = new SceneObject(name).Add<Image>();
        image.Transform.SetParent(canvas.Transform, false);
        image.RectTransform.AnchorMin = default;
        image.RectTransform.AnchorMax = Vector2.One;
        image.RectTransform.SizeDelta = default;
        return image;
    }

    /// <summary>
    /// The object is off before the component is added, so its wake-up waits. The caller fills in
    /// the fields and then activates the object.
    /// </summary>
    static T Asleep<T>() where T : Component, new()
    {
        var o = new SceneObject();
        o.SetActive(false);
        return o.Add<T>();
    }
}
