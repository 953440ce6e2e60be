using System;
using Engine;
using SkiaSharp;
using Xunit;

namespace Tests.engine.window;

public class PictureTests
{
    sealed class Photographer : ScriptComponent
    {
        public byte[] Png = [];
        protected override void StartStep() => Run(Take());

        System.Collections.IEnumerator Take()
        {
            yield return Wait.FrameEnd;
            Png = Screen.CapturePng();
        }
    }

    static TestGame OffScreen() => new(options => options with { Display = Display.OffScreen, Width = 200, Height = 100 });

    static SceneObject Show(string name, Vector3 position, Vector2 size, Color color)
    {
        var o = new SceneObject(name);
        o.Transform.LocalPosition = position;
        var block = o.Add<Block>();
        (block.Size, block.Color) = (size, color);
        return o;
    }

    [Fact]
    public void NearBlocksCoverFarOnesWhereTheyStand()
    {
        using var game = OffScreen();
        Show("near", new(-50, 20, 1), new(20, 10), Color.Red);
        Show("far", new(-50, 20, 2), new(40, 40), Color.Green);
        Show("stretched", new(50, -20, 0), new(10, 10), Color.Blue).Transform.LocalScale = new(-2, 1, 1);
        Show("hidden", default, new(10, 10), Color.White).SetActive(false);
        Show("outside", new(0, 300, 0), new(10, 10), Color.White);
        var photographer = new SceneObject().Add<Photographer>();
        game.Step();

        using var picture = SKBitmap.Decode(photographer.Png);
        Assert.Equal((200, 100), (picture.Width, picture.Height));
        (int X, int Y, SKColor Color)[] pixels =
        [
            // From the upper left, on both sides of an edge.
            (40, 25, SKColors.Red), (59, 34, SKColors.Red), (60, 34, SKColors.Lime), (59, 35, SKColors.Lime),
            (30, 10, SKColors.Lime), (29, 10, SKColors.Black), (69, 49, SKColors.Lime), (69, 50, SKColors.Black),
            (140, 65, SKColors.Blue), (159, 74, SKColors.Blue), (139, 65, SKColors.Black), (160, 74, SKColors.Black),
            (100, 50, SKColors.Black), (100, 0, SKColors.Black),
        ];
        Assert.All(pixels, p => Assert.Equal(p.Color, picture.GetPixel(p.X, p.Y)));
    }

    [Fact]
    public void IdleFramesAllocateNothing()
    {
        using var game = OffScreen();
        Show("block", default, new(10, 10), Color.Red);
        game.Step(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        game.Step(10_000);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
