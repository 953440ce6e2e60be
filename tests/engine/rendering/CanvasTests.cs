/*
 * Checks how canvases mix with the rest of the picture: by order, depth, masks, clipping and
 * choice of camera. Show builds a canvas by hand as arrays of vertices, indices and batches and
 * adds it to the shared list CanvasDrawings.All, from where the following frames draw it. The
 * tests then change its fields in place and compare a row of pixels.
 */
using System.Linq;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.engine.rendering;

public class CanvasTests
{
    /// <summary>A canvas of plain rectangles, one batch each.</summary>
    public static CanvasDrawing Show(CanvasSpace space, params (Rect Place, Color Color)[] parts)
    {
        var canvas = new CanvasDrawing
        {
            Space = space,
            BatchCount = parts.Length,
            VertexCount = parts.Length * 4,
            IndexCount = parts.Length * 6,
            Version = 1,
        };
        canvas.Vertices = [.. parts.SelectMany(p =>
            Corners(p.Place).Select(corner => new UIVertex { Position = corner, Color = p.Color }))];
        // Two triangles per rectangle, shifted by four vertices each time. The second rectangle
        // gets 4, 5, 6, 4, 6, 7, and its batch starts at index 6.
        canvas.Indices = [.. Enumerable.Range(0, parts.Length).SelectMany(i => new[] { 0, 1, 2, 0, 2, 3 }.Select(n => i * 4 + n))];
        canvas.Batches = [.. parts.Select((_, i) => new CanvasBatch
        {
            Material = new(Shader.Find("Engine/UI")),
            Texture = Texture2D.White,
            FirstIndex = i * 6,
            IndexCount = 6,
        })];
        CanvasDrawings.All.Add(canvas);
        return canvas;
    }

    /// <summary>
    /// Goes around from the lower left by way of the upper left. The indices rely on this order,
    /// and so does the test that moves a left edge through vertices 0 and 1.
    /// </summary>
    static Vector2[] Corners(Rect place) => [place.Min, new(place.x, place.YMax), place.Max, new(place.XMax, place.y)];

    public static CanvasDrawing Show(CanvasSpace space, Rect place, Color color) => Show(space, (place, color));

    [Fact]
    public void OverlaysLieOverEverythingByTheirOrder()
    {
        using var stage = new Stage(4, 1);
        Stage.Sprite(Color.Red, -2, -1, 4, 2).SortingOrder = 100;
        // Added first but with the higher order, so it must cover the green where both lie on
        // pixel 2. Overlay places count pixels from the left edge, while the sprite's count from
        // the middle.
        var upper = Show(CanvasSpace.Overlay, new(2, 0, 1, 1), Color.Blue);
        upper.SortingOrder = 1;
        var lower = Show(CanvasSpace.Overlay, new(1, 0, 2, 1), Color.Green);
        // Depth has no effect in an overlay.
        lower.Vertices[0].Position.z = 5000;
        Assert.Equal("red green blue red", stage.Shown);
        // Moves the left edge from pixel 1 to 0. The picture stays as it was until Version
        // changes, so each change to the arrays needs a new number to be seen.
        lower.Vertices[0].Position.x = lower.Vertices[1].Position.x = 0;
        Assert.Equal("red green blue red", stage.Shown);
        lower.Version++;
        Assert.Equal("green green blue red", stage.Shown);
    }

    [Fact]
    public void MasksAndClippingLimitWhatIsDrawn()
    {
        using var stage = new Stage(5, 1);
        var canvas = Show(CanvasSpace.Overlay,
            (new(1, 0, 3, 1), Color.Red),
            (new(2, 0, 3, 1), Color.Green),
            (new(0, 0, 5, 1), Color.Blue),
            (new(0, 0, 5, 1), Color.Clear),
            (new(0, 0, 1, 1), Color.White));
        // Counting from 0, red marks pixels 1 to 3 with level 1. Green reaches level 2 only where
        // level 1 is already, on 2 and 3, so 4 stays black. Blue needs level 2 and is clipped to x
        // below 3, which leaves pixel 2.
        canvas.Batches[0].Stencil = StencilUse.Write;
        canvas.Batches[0].StencilLevel = 1;
        canvas.Batches[1].Stencil = StencilUse.Write;
        canvas.Batches[1].StencilLevel = 2;
        canvas.Batches[2].Stencil = StencilUse.Test;
        canvas.Batches[2].StencilLevel = 2;
        canvas.Batches[2].Clipped = true;
        canvas.Batches[2].Clip = new(0, 0, 3, 1);
        canvas.Batches[3].Stencil = StencilUse.Erase;
        canvas.Batches[3].StencilLevel = 2;
        Assert.Equal("white red blue green black", stage.Shown);
    }

    [Fact]
    public void CanvasesNeverHideWhatIsDrawnLater()
    {
        using var stage = new Stage(1, 1);
        // A shader for the scene, which writes depth.
        Show(CanvasSpace.World, new(-1, -1, 2, 2), Color.White).Batches[0].Material = Stage.Plain(Color.Green);
        Assert.Equal("green", stage.Shown);
        // Its higher order draws the sprite after the canvas, so it must show whatever depth the
        // canvas has written.
        Stage.Sprite(Color.Red, -1, -1, 2, 2, 1).SortingOrder = 1;
        Assert.Equal("red", stage.Shown);
    }

    [Fact]
    public void CanvasesInTheSceneJoinWhatTheCameraSorts()
    {
        using var stage = new Stage(3, 1);
        var left = Stage.Sprite(Color.Red, -1.5f, -1, 2, 2);
        // The sprite spans -1.5 to 0.5 and the canvas -0.5 to 1.5. Both cover the middle pixel,
        // which tells who is on top.
        var world = Show(CanvasSpace.World, new(-0.5f, -1, 2, 2), Color.Green);
        world.SortingOrder = 1;
        Assert.Equal("red green green", stage.Shown);
        left.SortingOrder = 2;
        Assert.Equal("red red green", stage.Shown);
        left.SortingOrder = 1;
        // With equal orders the distance decides: one unit further away, the sprite falls behind
        // the canvas.
        left.Transform.Position = new(-1.5f, -1, 1);
        Assert.Equal("red green green", stage.Shown);
        world.Layer = 3;
        stage.Camera.CullingMask = ~(1 << 3);
        Assert.Equal("red red black", stage.Shown);
        world.Layer = 0;
        world.Space = CanvasSpace.Camera;
        world.Camera = stage.Camera;
        Assert.Equal("red green green", stage.Shown);
        // A canvas tied to another camera isn't drawn by this one, even though the other is
        // disabled.
        world.Camera = Stage.Look(1);
        world.Camera.Enabled = false;
        Assert.Equal("red red black", stage.Shown);
    }
}
