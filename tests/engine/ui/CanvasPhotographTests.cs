/*
 * Moves a red element from its screen canvas to a canvas in the scene, renders that with a camera
 * into a texture, and moves the element back, all between two frames. The texture is read to see
 * that Render took in the move without waiting for a frame. A capture of the screen after the next
 * step shows that the element is back in its old place.
 */
using System;
using Engine;
using Engine.Rendering;
using Engine.UI;
using Tests.engine.graphics;
using Xunit;

namespace Tests.engine.ui;

/// <summary>
/// To make a picture of a screen's element, it is moved to a canvas in the scene for a moment, before a camera of its own.
/// </summary>
public sealed class CanvasPhotographTests : IDisposable
{
    readonly TestGame _game = new(options => options with { Width = 200, Height = 100, Display = Display.OffScreen });

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Shows_the_element_at_once_and_leaves_it_on_its_screen()
    {
        var screen = new SceneObject().Add<Canvas>();
        var element = new SceneObject().Add<Image>();
        element.Transform.SetParent(screen.Transform, false);
        element.Color = Color.Red;
        element.RectTransform.AnchoredPosition = new(-50, 0);
        element.RectTransform.SizeDelta = new(40, 20);
        _game.Step();

        var camera = new SceneObject().Add<Camera>();
        camera.Enabled = false;
        camera.Orthographic = true;
        // The camera sees 80 x 40 units, so the element of 40 x 20 fills the middle half of the
        // texture in both directions, pixels 16 to 48.
        camera.OrthographicSize = 20;
        camera.Aspect = 2;
        camera.ClearFlags = ClearFlags.Color;
        camera.Background = Color.Blue;
        camera.TargetTexture = new(64, 64, 24);
        var stage = new SceneObject().Add<Canvas>();
        stage.Space = CanvasSpace.World;
        stage.Camera = camera;
        // Moved without the second argument, the element keeps its place in the world, and the
        // camera is then put one unit before it.
        element.Transform.SetParent(stage.Transform);
        camera.Transform.Position = element.Transform.Position - Vector3.Forward;
        camera.Render();
        element.Transform.SetParent(screen.Transform);
        SceneObject.DestroyNow(stage);

        var picture = Pixels.Read(camera.TargetTexture);
        // Column 32 in row 32 is the middle of the element, and the same column in row 8 lies
        // outside it.
        Assert.Equal("red blue", ((Color32[])[picture[32 * 64 + 32], picture[8 * 64 + 32]]).Text());
        _game.Step();
        // The element's middle is 50 left of the screen's middle at 100, 50, hence column 50 in
        // row 50.
        Assert.Equal("255,0,0,255", Screen.Capture()[50 * 200 + 50].Text());
    }
}
