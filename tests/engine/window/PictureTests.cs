/*
 * Checks that a PNG from Screen.CapturePng has its first row at the top. A coroutine takes it at
 * the end of the frame that the single step runs, and the test decodes it and reads pixels on both
 * sides of the sprite's edges.
 */
using Engine;
using SkiaSharp;
using Tests.engine.rendering;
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

    [Fact]
    public void TheSavedPictureStandsUpright()
    {
        using var stage = new Stage(20, 10);
        // Covers the upper left corner, columns 0 to 3 and rows 0 and 1 of the picture; upside
        // down, (0, 9) would be red.
        Stage.Sprite(Color.Red, -10, 3, 4, 2);
        var photographer = new SceneObject().Add<Photographer>();
        stage.Game.Step();

        using var picture = SKBitmap.Decode(photographer.Png);
        Assert.Equal((20, 10), (picture.Width, picture.Height));
        // From the upper left, on both sides of an edge.
        (int X, int Y, SKColor Color)[] pixels =
        [
            (0, 0, SKColors.Red), (3, 1, SKColors.Red), (4, 1, SKColors.Black), (3, 2, SKColors.Black), (0, 9, SKColors.Black),
        ];
        Assert.All(pixels, p => Assert.Equal(p.Color, picture.GetPixel(p.X, p.Y)));
    }
}
