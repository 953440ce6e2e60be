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
        var canvas = new CanvasDrawing { Space = space, BatchCount = parts.Length, VertexCount = parts.Length * 4, IndexCount = parts.Length * 6, Version = 1 };
        canvas.Vertices = [.. parts.SelectMany(p => new Vector2[] { p.Place.Min, new(p.Place.x, p.Place.YMax), p.Place.Max, new(p.Place.XMax, p.Place.y) }
            .Select(corner => new UIVertex { Position = corner, Color = p.Color }))];
        canvas.Indices = [.. Enumerable.Range(0, parts.Length).SelectMany(i => new[] { 0, 1, 2, 0, 2, 3 }.Select(n => i * 4 + n))];
        canvas.Batches = [.. parts.Select((_, i) => new CanvasBatch { Material = new(Shader.Find("Engine/UI")), Texture = Texture2D.White, FirstIndex = i * 6, IndexCount = 6 })];
        CanvasDrawings.All.Add(canvas);
        return canvas;
    }

    public static CanvasDrawing Show(CanvasSpace space, Rect place, Color color) => Show(space, (place, color));

    [Fact]
    public void OverlaysLieOverEverythingByTheirOrder()
    {
        using var stage = new Stage(4, 1);
        Stage.Sprite(Color.Red, -2, -1, 4, 2).SortingOrder = 100;
        var upper = Show(CanvasSpace.Overlay, new(2, 0, 1, 1), Color.Blue);
        upper.SortingOrder = 1;
        var lower = Show(CanvasSpace.Overlay, new(1, 0, 2, 1), Color.Green);
        // However deep something lies in an overlay.
        lower.Vertices[0].Position.z = 5000;
        Assert.Equal("red green blue red", stage.Shown);
        lower.Vertices[0].Position.x = lower.Vertices[1].Position.x = 0;
        Assert.Equal("red green blue red", stage.Shown);
        lower.Version++;
        Assert.Equal("green green blue red", stage.Shown);
    }

    [Fact]
    public void MasksAndClippingLimitWhatIsDrawn()
    {
        using var stage = new Stage(5, 1);
        var canvas = Show(CanvasSpace.Overlay, (new(1, 0, 3, 1), Color.Red), (new(2, 0, 3, 1), Color.Green), (new(0, 0, 5, 1), Color.Blue), (new(0, 0, 5, 1), Color.Clear), (new(0, 0, 1, 1), Color.White));
        (canvas.Batches[0].Stencil, canvas.Batches[0].StencilLevel) = (StencilUse.Write, 1);
        (canvas.Batches[1].Stencil, canvas.Batches[1].StencilLevel) = (StencilUse.Write, 2);
        (canvas.Batches[2].Stencil, canvas.Batches[2].StencilLevel) = (StencilUse.Test, 2);
        (canvas.Batches[2].Clipped, canvas.Batches[2].Clip) = (true, new(0, 0, 3, 1));
        (canvas.Batches[3].Stencil, canvas.Batches[3].StencilLevel) = (StencilUse.Erase, 2);
        Assert.Equal("white red blue green black", stage.Shown);
    }

    [Fact]
    public void CanvasesNeverHideWhatIsDrawnLater()
    {
        using var stage = new Stage(1, 1);
        // Its own shader would keep the depth.
        Show(CanvasSpace.World, new(-1, -1, 2, 2), Color.White).Batches[0].Material = Stage.Plain(Color.Green);
        Assert.Equal("green", stage.Shown);
        Stage.Sprite(Color.Red, -1, -1, 2, 2, 1).SortingOrder = 1;
        Assert.Equal("red", stage.Shown);
    }

    [Fact]
    public void CanvasesInTheSceneJoinWhatTheCameraSorts()
    {
        using var stage = new Stage(3, 1);
        var (left, world) = (Stage.Sprite(Color.Red, -1.5f, -1, 2, 2), Show(CanvasSpace.World, new(-0.5f, -1, 2, 2), Color.Green));
        world.SortingOrder = 1;
        Assert.Equal("red green green", stage.Shown);
        left.SortingOrder = 2;
        Assert.Equal("red red green", stage.Shown);
        (left.SortingOrder, left.Transform.Position) = (1, new(-1.5f, -1, 1));
        Assert.Equal("red green green", stage.Shown);
        world.Layer = 3;
        stage.Camera.CullingMask = ~(1 << 3);
        Assert.Equal("red red black", stage.Shown);
        (world.Layer, world.Space, world.Camera) = (0, CanvasSpace.Camera, stage.Camera);
        Assert.Equal("red green green", stage.Shown);
        world.Camera = Stage.Look(1);
        world.Camera.Enabled = false;
        Assert.Equal("red red black", stage.Shown);
    }
}
