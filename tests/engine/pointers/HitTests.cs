/*
 * Checks which graphics lie under one screen point, and in what order from front to back. A theory
 * case starts from an overlay canvas with two blocks that both cover the point. Its delegate from
 * Cases rearranges that scene, the game makes a step, and EventSystem.FindAll fills a list whose
 * object names are joined and compared with the expected string. Static helpers add canvases
 * before cameras and a masked block. A second test repeats the query while a camera turns.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Pointers;
using Engine.Rendering;
using Engine.UI;
using Xunit;

namespace Tests.engine.pointers;

public sealed class HitTests : IDisposable
{
    /// <summary>
    /// The middle of the 400 by 300 screen, and also of Front, which spans 100 to 300 across and
    /// 100 to 200 up.
    /// </summary>
    static readonly Vector2 s_point = new(200, 150);

    readonly TestGame _game = new(options => options with { Width = 400, Height = 300 });
    /// <summary>
    /// Field initialisers run in the order they are written, so the game exists before this object
    /// is made.
    /// </summary>
    readonly Canvas _canvas = new SceneObject("Canvas").Add<Canvas>();
    readonly Block _back, _front;

    public HitTests()
    {
        _back = Block.Add(_canvas, "Back", 0, 0, 400, 300);
        _front = Block.Add(_canvas, "Front", 100, 100, 200, 100);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>A camera that sees as many units as the screen has pixels, and a canvas before it with one block.</summary>
    static Camera See(string name, float depth, Vector3 angles = default)
    {
        var camera = new SceneObject().Add<Camera>();
        camera.Depth = depth;
        // Any turn switches to perspective, so a row that passes angles covers that projection as
        // well.
        camera.Orthographic = angles == Vector3.Zero;
        // Half of the height in view: 2 * 150 units for 300 pixels.
        camera.OrthographicSize = 150;
        camera.Transform.EulerAngles = angles;
        Canvas(camera, name, 100);
        return camera;
    }

    /// <summary>
    /// The block spans 190 to 210 by 140 to 160, centred on the tested point, so canvases made here
    /// compete for it and only depth, distance and sorting decide.
    /// </summary>
    static Canvas Canvas(Camera camera, string name, float distance)
    {
        var canvas = new SceneObject().Add<Canvas>();
        canvas.Space = CanvasSpace.Camera;
        canvas.Camera = camera;
        canvas.PlaneDistance = distance;
        Block.Add(canvas, name, 190, 140, 20, 20);
        return canvas;
    }

    /// <summary>
    /// Each row holds a title, a change to the fresh scene and the names expected from front to
    /// back. An empty string means that nothing is hit. The delegates get the test instance because
    /// this property is static.
    /// </summary>
    public static TheoryData<string, Action<HitTests>, string> Cases => new()
    {
        { "what comes later lies in front", t => { }, "Front Back" },
        {
            "a canvas with its own sorting",
            t =>
            {
                // Back comes first among the siblings, so only a higher sorting order on a canvas
                // of its own can bring it before Front.
                t._back.Object.Add<Canvas>().OwnSorting = true;
                t._back.Get<Canvas>()!.SortingOrder = 1;
            },
            "Back Front"
        },
        {
            "the same on a canvas that comes later", t =>
            {
                t._front.Object.Add<Canvas>().OwnSorting = true;
                Block.Add(t._front, "Child", 0, 0, 200, 100).Object.Add<Canvas>().OwnSorting = true;
                Block.Add(t._canvas, "Last", 100, 100, 200, 100).Object.Add<Canvas>().OwnSorting = true;
                // The root canvas is seen on, then off, then on again, each with a step between.
                // Sorting orders are equal here, so the hierarchy decides, and coming back last
                // must not lift the root above the canvases nested in it.
                t._game.Step();
                t._canvas.Enabled = false;
                t._game.Step();
                t._canvas.Enabled = true;
            },
            "Last Child Front Back"
        },
        {
            "cameras lie below overlays, by depth",
            t =>
            {
                // High is made first, so if creation order counted instead of depth, Low would
                // lead.
                See("High", 2);
                See("Low", 1, new(10, 20, 30));
            },
            "Front Back High Low"
        },
        {
            "before a camera the nearest, then the order",
            t =>
            {
                var c = See("Far", 0);
                Canvas(c, "Near", 50);
                // Sorted is the farthest of the three, at 200, and still comes first: the sorting
                // order outweighs the distance, which then puts Near at 50 before Far at 100.
                Canvas(c, "Sorted", 200).SortingOrder = 1;
            },
            "Front Back Sorted Near Far"
        },
        { "a camera that sees another part of the screen", t => See("Side", 0).Viewport = new(0, 0, 0.4f, 1), "Front Back" },
        { "a camera that draws into a texture", t => See("Mirror", 0).TargetTexture = new(400, 300), "Front Back" },
        { "not catching", t => t._front.CatchesPointer = false, "Back" },
        {
            "invisible",
            t =>
            {
                // Neither a clear colour nor a group's zero alpha takes a graphic out of the hits.
                t._front.Color = Color.Clear;
                t._back.Object.Add<CanvasGroup>().Alpha = 0;
            },
            "Front Back"
        },
        {
            "invisible, with a canvas of its own",
            t => Block.Add(new SceneObject().Add<Canvas>(), "Cover", 0, 0, 400, 300).Color = Color.Clear,
            "Cover Front Back"
        },
        {
            "the same before a camera",
            t => Canvas(See("Far", 0), "Near", 50).GetBelow<Block>()!.Color = Color.Clear,
            "Front Back Near Far"
        },
        { "switched off", t => t._front.Enabled = false, "Back" },
        { "its own test", t => t._front.Test = point => point.x > 200, "Back" },
        { "its own test fails", t => t._front.Test = _ => throw new InvalidOperationException("on purpose"), "Back" },
        { "a group that lets through", t => t._front.Object.Add<CanvasGroup>().CatchesPointer = false, "Back" },
        { "an inactive canvas", t => t._canvas.Object.SetActive(false), "" },
        {
            "a canvas that is switched off, with one below it",
            t =>
            {
                // The nested canvas stays enabled itself, yet it must fall silent with the one
                // above it.
                t._front.Object.Add<Canvas>().OwnSorting = true;
                t._canvas.Enabled = false;
            },
            ""
        },
        { "a canvas that is closed to the pointer", t => t._canvas.Object.Add<CanvasRaycaster>().Enabled = false, "" },
        {
            "turned away from under the point",
            t =>
            {
                t._front.RectTransform.Pivot = default;
                // Front turns about its lower left corner at (100, 100). The point, 100 across and
                // 50 up from there, falls at about (106, -35) in the turned block, below its lower
                // edge. The upright box around the turned block still holds the point, so a test
                // by bounds would wrongly report Front.
                t._front.Transform.LocalEulerAngles = new(0, 0, 45);
            },
            "Back"
        },
        {
            "inside of a rectangle mask",
            t =>
            {
                t._front.Object.Add<RectMask>();
                Block.Add(t._front, "Child", 0, 0, 900, 900);
            },
            "Child Front Back"
        },
        {
            "outside of it",
            t =>
            {
                t._front.Object.Add<RectMask>();
                // Front now ends at 150, short of the point at 200. The child still reaches over
                // the point, but the mask cuts it off.
                t._front.RectTransform.SizeDelta = new(50, 50);
                Block.Add(t._front, "Child", 0, 0, 900, 900);
            },
            "Back"
        },
        { "inside of a mask's shape", t => MaskWith(t, 255), "Child Front Back" },
        { "outside of it, within its rectangle", t => MaskWith(t, 0), "Front Back" },
    };

    [Theory]
    [MemberData(nameof(Cases))]
    public void What_is_seen_in_front_is_hit_first(string what, Action<HitTests> arrange, string expected)
    {
        arrange(this);
        _game.Step();
        var hits = new List<PointerHit>();
        EventSystem.FindAll(s_point, hits);
        // The title is compared on both sides so that a failure names its row.
        Assert.Equal((what, expected), (what, string.Join(" ", hits.Select(hit => hit.Object!.Name))));
    }

    [Fact]
    public void What_lies_in_one_plane_keeps_its_order_while_the_camera_turns()
    {
        _canvas.Enabled = false;
        var camera = new SceneObject().Add<Camera>();
        var front = Block.Add(Canvas(camera, "Back", 100), "Front", 100, 100, 200, 100);
        // Both blocks lie in the same plane with equal sorting, so distances computed for a turned
        // camera may differ by rounding alone. Such a difference must not swap them.
        front.Object.Add<Canvas>().OwnSorting = true;
        for (var i = 0; i < 50; i++)
        {
            camera.Transform.EulerAngles = new(i * 7, i * 31, i * 13);
            _game.Step();
            var hits = new List<PointerHit>();
            EventSystem.FindAll(s_point, hits);
            Assert.Equal(["Front", "Back"], hits.Select(hit => hit.Object!.Name));
        }
    }

    /// <summary>
    /// The right half of the mask's picture is opaque, the left half is as given. The point lies just left of the middle.
    /// </summary>
    static void MaskWith(HitTests t, byte opacity)
    {
        t._front.Picture = new(2, 1);
        t._front.Picture.SetPixels([new(255, 255, 255, opacity), new(255, 255, 255)]);
        // Front now spans 101 to 301 with its middle at 201, so the point at 200 falls on the left
        // pixel, the one with the given opacity. At 0 the child is cut away, while Front itself is
        // still hit.
        t._front.Transform.LocalPosition += new Vector3(1, 0, 0);
        t._front.Object.Add<Mask>();
        Block.Add(t._front, "Child", 0, 0, 200, 100);
    }
}
