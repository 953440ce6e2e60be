/*
 * Builds 50 random trees for each case and works out every pixel in two ways. Expected walks the
 * nodes and asks their rectangles and masks, while Drawn plays the graphics card for one point,
 * with clip areas, triangles and a stencil counter. Both return the number of the topmost node,
 * which Add hides in the blue part of its colour, or 0 where nothing is seen. Batches may be
 * reordered as long as these numbers agree.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Rendering;
using Engine.UI;
using Xunit;

namespace Tests.engine.ui;

/// <summary>Draws the batches of random canvas trees in software and compares every pixel with one worked out from the tree.</summary>
public sealed class CanvasPictureTests : IDisposable
{
    const int Size = 24;

    readonly TestGame _game = new(options => options with { Width = Size, Height = Size });
    /// <summary>
    /// Three different textures keep neighbouring nodes from simply sharing one batch.
    /// </summary>
    readonly Texture2D[] _pictures = [new(1, 1), new(1, 1), new(1, 1)];
    /// <summary>
    /// Holds the nodes in the order they were made, which gives them their numbers. The order of
    /// drawing is that of the tree and can differ.
    /// </summary>
    readonly List<Node> _nodes = [];

    public void Dispose() => _game.Dispose();

    sealed class Node : Graphic
    {
        public Texture2D? Picture;
        public Node? Above;
        public bool IsMask, ShowsItself = true, IsRectMask;
        public override Texture? MainTexture => Picture;

        /// <summary>Whether all masks above this node show that place.</summary>
        public bool IsOpen(Vector3 place) => !Above || Above.IsOpen(place) && (!Above.IsMask && !Above.IsRectMask || Above.Covers(place));

        /// <summary>
        /// Asks in the node's own space, so it also holds on a canvas that is turned in the world.
        /// </summary>
        public bool Covers(Vector3 place) => RectTransform.Rect.Contains(RectTransform.ToLocalPoint(place));
    }

    /// <summary>
    /// Fixed seeds give the same trees at each run, so a failure can be repeated. In the last case
    /// the camera is turned by 60 degrees, and its canvas no longer lies along the world's axes.
    /// </summary>
    [Theory]
    [InlineData(1, CanvasSpace.Overlay, 0)]
    [InlineData(2, CanvasSpace.Overlay, 0)]
    [InlineData(3, CanvasSpace.Camera, 0)]
    [InlineData(4, CanvasSpace.Camera, 60)]
    public void Batches_show_what_the_tree_says(int seed, CanvasSpace space, float turn)
    {
        var camera = new SceneObject().Add<Camera>();
        camera.Transform.EulerAngles = new(0, turn, 0);
        var random = new Random(seed);
        for (var tree = 0; tree < 50; tree++)
        {
            _nodes.Clear();
            var canvas = new SceneObject().Add<Canvas>();
            canvas.Space = space;
            canvas.Camera = camera;
            for (var i = 0; i < 40; i++) Add(canvas, random);
            CanvasDrawings.Update();
            var drawing = Assert.Single(CanvasDrawings.All);
            // Brings the vertices back to the canvas, where the edges of all nodes lie on whole
            // numbers. Rounding therefore removes only small errors of calculation.
            var corners = drawing.Vertices.Take(drawing.VertexCount)
                .Select(v => canvas.Transform.ToLocalPoint(v.Position))
                .Select(v => new Vector2(MathF.Round(v.x), MathF.Round(v.y)))
                .ToArray();
            for (var y = 0; y < Size; y++)
                for (var x = 0; x < Size; x++)
                {
                    // The middle of a pixel, counted from the middle of the canvas: pixel 0 gives
                    // -11.5. It can't fall on the edge of a node, only on the diagonal between two
                    // triangles.
                    var place = new Vector2(x + 0.5f, y + 0.5f) - new Vector2(Size, Size) / 2;
                    var world = canvas.Transform.ToWorldPoint(place);
                    var expected = Expected(world);
                    var drawn = Drawn(drawing, corners, place, world);
                    Assert.True(expected == drawn, $"tree {tree} at {place}: expected {expected}, drawn {drawn}");
                }
            // The next tree needs this, as only one drawing may exist when it is looked up.
            SceneObject.DestroyNow(canvas.Object);
        }
    }

    void Add(Canvas canvas, Random random)
    {
        // The first node hangs directly on the canvas. Later ones do so in one case of four, and
        // otherwise go below one of the last six nodes, which makes deep chains likely.
        var above = _nodes.Count > 0 && random.Next(4) > 0 ? _nodes[^random.Next(1, Math.Min(_nodes.Count, 6) + 1)] : null;
        var node = new SceneObject().Add<Node>();
        _nodes.Add(node);
        node.Transform.SetParent(above ? above.Transform : canvas.Transform, false);
        var rect = node.RectTransform;
        rect.SizeDelta = new(random.Next(1, 13), random.Next(1, 13));
        var corner = new Vector2(random.Next(Size), random.Next(Size)) - new Vector2(Size, Size) / 2;
        // The place is set from the canvas and not from the parent, so nodes often stick out of
        // the masks above them. A corner at -12 and a width of 4 put the middle at -10.
        rect.Position = canvas.Transform.ToWorldPoint(corner + rect.SizeDelta / 2);
        node.Above = above;
        node.Picture = _pictures[random.Next(3)];
        // The node is already in the list, so numbers run from 1 to 40, and 0 remains for the
        // background.
        node.Color = new Color32(10, 20, (byte)_nodes.Count);
        if (node.IsMask = random.Next(4) == 0) node.Object.Add<Mask>().ShowsGraphic = node.ShowsItself = random.Next(2) == 0;
        if (node.IsRectMask = random.Next(6) == 0) node.Object.Add<RectMask>();
    }

    int Expected(Vector3 place)
    {
        var seen = 0;
        // Relies on the nodes coming in the order of the tree, so the last one that covers the
        // place is on top. A node's own mask doesn't cut the node itself, only those below it.
        foreach (var node in _nodes[0].Canvas!.GetAllBelow<Node>())
            if (node.ShowsItself && node.Covers(place) && node.IsOpen(place)) seen = ((Color32)node.Color).b;
        return seen;
    }

    static int Drawn(CanvasDrawing drawing, Vector2[] corners, Vector2 place, Vector2 world)
    {
        var seen = 0;
        var stencil = 0;
        for (var i = 0; i < drawing.BatchCount; i++)
        {
            var batch = drawing.Batches[i];
            var clip = batch.Clip;
            // The clip holds the lowest x and y and then the highest, in world units, with its
            // edges included.
            if (batch.Clipped && !(world.x >= clip.x && world.y >= clip.y && world.x <= clip.z && world.y <= clip.w)) continue;
            for (var index = batch.FirstIndex; index < batch.FirstIndex + batch.IndexCount; index += 3)
            {
                var corner = drawing.Indices[index];
                if (!Covers(corners[corner], corners[drawing.Indices[index + 1]], corners[drawing.Indices[index + 2]], place)) continue;
                // The counter tells how many masks are open at this point. A mask of level 2
                // writes only where it is 1 and raises it to 2, an erasing one lowers it again,
                // and other graphics need exactly their level.
                var passes = batch.Stencil switch
                {
                    StencilUse.None => true,
                    StencilUse.Write => stencil == batch.StencilLevel - 1,
                    _ => stencil == batch.StencilLevel,
                };
                if (!passes) continue;
                if (batch.Stencil is StencilUse.Write or StencilUse.Erase) stencil += batch.Stencil == StencilUse.Write ? 1 : -1;
                // A mask that hides its picture uses this material: it changes the stencil but
                // leaves no colour.
                if (!ReferenceEquals(batch.Material, DefaultMaterials.UIMask)) seen = drawing.Vertices[corner].Color.b;
            }
        }
        return seen;
    }

    /// <summary>
    /// Whether the triangle with clockwise corners holds the point. A point on an edge belongs to only one of its two triangles.
    /// </summary>
    static bool Covers(Vector2 a, Vector2 b, Vector2 c, Vector2 point)
    {
        // The edge from c to a is the diagonal that both triangles of a rectangle share, running
        // in opposite directions. For the point 1, 1 between 0, 0 and 2, 2, only the triangle
        // whose diagonal runs to the right takes it.
        return Side(a, b) <= 0 && Side(b, c) <= 0 && (Side(c, a) < 0 || Side(c, a) == 0 && c.x < a.x);

        // Below zero when the point lies to the right of the line, which is the inner side for
        // clockwise corners.
        float Side(Vector2 from, Vector2 to) => (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
    }
}
