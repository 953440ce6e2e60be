/*
 * Checks what cameras leave on the screen or in a texture, and the sums that lead from pixels to
 * places and back. The picture tests build a Stage of a few pixels, often with a second camera,
 * and compare the colour names in Shown. One unit of the scene is one pixel there, so positions
 * can be read as pixels around the middle. An effect whose drawing can be swapped controls the
 * last step, from the camera's own texture to its destination.
 */
using System;
using System.Linq;
using Engine;
using Tests.engine.graphics;
using Xunit;

namespace Tests.engine.rendering;

public class CameraTests
{
    sealed class Effect : ScriptComponent, IImageEffect
    {
        /// <summary>
        /// Draws nothing by default. The picture is expected to come through all the same, while
        /// the camera has to take the way over a texture.
        /// </summary>
        public Action<RenderTexture, RenderTexture?> Draw = (_, _) => { };
        public void DrawEffect(RenderTexture source, RenderTexture? destination) => Draw(source, destination);
    }

    /// <summary>A second camera that draws only one layer.</summary>
    static Camera Second(float depth, ClearFlags flags, Color background, int layer)
    {
        var camera = Stage.Look(1);
        camera.Depth = depth;
        camera.ClearFlags = flags;
        camera.Background = background;
        // Layer 3, for example, gives the mask 8, so the camera sees that layer and no other.
        camera.CullingMask = 1 << layer;
        return camera;
    }

    /// <summary>
    /// Sky clears like Color here because the scene has no sky. Depth keeps the red but lets the
    /// green quad through, although it is behind the wall. Nothing keeps the depth as well, so the
    /// wall hides the green.
    /// </summary>
    [Theory]
    [InlineData(ClearFlags.Color, "blue green blue blue")]
    [InlineData(ClearFlags.Sky, "blue green blue blue")]
    [InlineData(ClearFlags.Depth, "red green red red")]
    [InlineData(ClearFlags.Nothing, "red red red red")]
    public void FlagsSayWhatACameraLeavesOfThePictureBeneath(ClearFlags flags, string expected)
    {
        // With an effect, the camera draws into a texture of its own.
        foreach (var effect in (bool[])[false, true])
        {
            using var stage = new Stage(4, 1);
            var wall = Stage.Mesh(Color.Red);
            wall.Transform.LocalScale = new(4, 1, 1);
            var behind = Stage.Mesh(Color.Green);
            behind.Object.Layer = 3;
            // Spans x from -1 to 0, the second of the four pixels, one unit behind the wall.
            behind.Transform.LocalPosition = new(-0.5f, 0, 1);
            // The first camera sees layer 0 only, so green can come only from the second.
            stage.Camera.CullingMask = 1;
            var second = Second(1, flags, Color.Blue, 3);
            if (effect) second.Object.Add<Effect>();
            Assert.Equal(expected, stage.Shown);
            // Now the first camera draws last. The second clears to blue, so anything of it left
            // on top would show.
            stage.Camera.Depth = 2;
            second.ClearFlags = ClearFlags.Color;
            Assert.Equal("red red red red", stage.Shown);
        }
    }

    [Fact]
    public void NothingChangesOutsideTheViewport()
    {
        using var stage = new Stage(4, 1);
        stage.Camera.Background = Color.Red;
        var second = Second(1, ClearFlags.Color, Color.Green, 0);
        // From a quarter to three quarters of four pixels: the second and third. That is two wide
        // and one high, hence the aspect of 2.
        second.Viewport = new(0.25f, 0, 0.5f, 1);
        Assert.Equal("red green green red", stage.Shown);
        Assert.Equal((2, 1, 2), (second.PixelWidth, second.PixelHeight, second.Aspect));
        second.Object.Add<Effect>().Draw = (source, destination) =>
        {
            // The effect gets a texture of the viewport's size, not the screen's, and what it
            // draws must land in the two middle pixels.
            Assert.Equal((2, 1), (source.Width, source.Height));
            Graphics.Blit(Pixels.Picture(2, Color.Blue, Color.White), destination);
        };
        Assert.Equal("red blue white red", stage.Shown);
    }

    [Fact]
    public void TexturesAreDrawnBeforeTheScreen()
    {
        using var stage = new Stage(2, 1);
        var target = new RenderTexture(1, 1);
        // By its depth of 5 it would come after the stage's camera. Its target texture makes it
        // draw first, so the wall can show the green of the same frame. Nothing lies on layer 5,
        // so the colour comes from clearing.
        var monitor = Second(5, ClearFlags.Color, Color.Green, 5);
        monitor.TargetTexture = target;
        var wall = Stage.Mesh(Color.White);
        wall.Transform.LocalScale = new(2, 1, 1);
        wall.SharedMaterial!.MainTexture = target;
        Assert.Equal("green green", stage.Shown);
    }

    [Fact]
    public void ACameraWhoseTargetWasReleasedDrawsNothing()
    {
        using var stage = new Stage(1, 1);
        stage.Camera.Background = Color.Red;
        var second = Second(1, ClearFlags.Color, Color.Green, 0);
        var lent = RenderTexture.GetTemporary(1, 1);
        second.TargetTexture = lent;
        RenderTexture.ReleaseTemporary(lent);
        // The pool hands out the same object again, while the camera still holds it as its target.
        // The blue put into it belongs to the new borrower and must survive the frame.
        var next = RenderTexture.GetTemporary(1, 1);
        Graphics.Blit(Pixels.Picture(1, Color.Blue), next);
        Assert.Same(lent, next);
        Assert.Equal("red", stage.Shown);
        Assert.Equal("blue", Pixels.Read(next).Text());

        var owned = new RenderTexture(1, 1);
        second.TargetTexture = owned;
        // A destroyed target must not send the camera to the screen instead. Only setting the
        // target to null does that, as the last step shows.
        SceneObject.DestroyNow(owned);
        Assert.Equal("red", stage.Shown);
        Assert.Equal("red", stage.Shown);
        // The camera has been left out of three frames by now, but only two messages mention the
        // target, so not every such frame reports it.
        Assert.Equal(2, stage.Game.Log.Count(l => l.Text.Contains("target")));
        second.TargetTexture = null;
        Assert.Equal("green", stage.Shown);
    }

    [Fact]
    public void BuffersKeepThePictureFromTheScreenUntilAnEffectBringsItThere()
    {
        using var stage = new Stage(1, 1);
        stage.Camera.Background = Color.Red;
        var color = new RenderTexture(1, 1);
        var depth = new RenderTexture(1, 1, 24, RenderTextureFormat.Depth);
        stage.Camera.SetBuffers(color, depth);
        Assert.Equal("black", stage.Shown);
        Assert.Equal("red", Pixels.Read(color).Text());
        var effect = stage.Camera.Object.Add<Effect>();
        // The effect ignores its source and copies the colour buffer. Its destination is still the
        // screen, which is how the red gets there.
        effect.Draw = (_, destination) => Graphics.Blit(color, destination);
        Assert.Equal("red", stage.Shown);
        effect.Draw = (_, destination) => Graphics.Blit(Pixels.Picture(1, Color.Green), destination);
        // With effectsFollow the effect's destination is the colour buffer too, so green replaces
        // the red in it and the screen stays black.
        stage.Camera.SetBuffers(color, depth, effectsFollow: true);
        Assert.Equal("black", stage.Shown);
        Assert.Equal("green", Pixels.Read(color).Text());
        // Null buffers send the camera back to the screen. The effect has to go as well, as it
        // would still paint green.
        stage.Camera.SetBuffers(null, null);
        effect.Enabled = false;
        Assert.Equal("red", stage.Shown);
    }

    [Fact]
    public void CommandBuffersPaintOverTheClearedTargetBehindTheObjects()
    {
        using var stage = new Stage(2, 1);
        Stage.Mesh(Color.Green).Transform.LocalPosition = new(0.5f, 0, 0);
        var buffer = new CommandBuffer();
        var picture = Pixels.Picture(1, Color.Blue);
        // The null target stands for whatever the camera draws into, so the buffer also works when
        // an effect gives the camera a texture of its own. It fills both pixels, and the quad then
        // covers the right one.
        buffer.Blit(picture, null);
        stage.Camera.AddCommandBuffer(buffer);
        Assert.Equal("blue green", stage.Shown);
        stage.Camera.Object.Add<Effect>();
        Assert.Equal("blue green", stage.Shown);
        stage.Camera.RemoveCommandBuffer(buffer);
        Assert.Equal("black green", stage.Shown);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PixelsAndPlacesLeadToEachOther(bool orthographic)
    {
        using var stage = new Stage(80, 40);
        var camera = stage.Camera;
        camera.Orthographic = orthographic;
        camera.OrthographicSize = 5;
        // The right half of 80 by 40 pixels runs from x 40 to 80, so its middle is (60, 20).
        camera.Viewport = new(0.5f, 0, 0.5f, 1);
        camera.Transform.LocalEulerAngles = new(0, 90, 0);
        // The conversions must work without an active camera.
        camera.Object.SetActive(false);
        // Ten units before the camera, in the middle of the right half of the screen.
        Assert.True(new Vector3(60, 20, 10) == camera.WorldToScreen(new(10, 0, -10)));
        // The third number is the distance in front of the camera, here from close by to far away.
        // The points all lie inside the viewport.
        foreach (var point in (Vector3[])[new(60, 20, 10), new(41, 3, 0.5f), new(77, 38, 200)])
        {
            var place = camera.ScreenToWorld(point);
            Assert.True((camera.WorldToScreen(place) - point).Length < 0.01f, $"{point} came back as {camera.WorldToScreen(place)}");
            var ray = camera.ScreenRay(point);
            // A cross product near zero means that the place lies along the ray. It is measured
            // from the ray's own origin, which differs from pixel to pixel in an orthographic
            // camera.
            Assert.True(Vector3.Cross(ray.direction, (place - ray.origin).Normalized).Length < 0.001f);
        }
        // The camera looks along +x, so +z is on its left.
        Assert.True(camera.ScreenToWorld(new(50, 20, 10)).z > -10);
    }

    [Fact]
    public void ACopyOfTheSettingsStandsWhereTheOtherCameraStands()
    {
        using var stage = new Stage(1, 1);
        var camera = stage.Camera;
        var hidden = new SceneObject().Add<Camera>();
        var buffer = new CommandBuffer();
        buffer.Blit(Pixels.Picture(1, Color.Red), null);
        camera.AddCommandBuffer(buffer);
        camera.FieldOfView = 33;
        camera.Object.Layer = 4;
        camera.Transform.LocalPosition = new(1, 2, 3);
        camera.Projection = Matrix4x4.Identity;
        // The other camera is enabled. CopyFrom must not carry that over, so this one stays
        // disabled.
        hidden.Enabled = false;
        hidden.CopyFrom(camera);
        Assert.Equal((33, 4, new Vector3(1, 2, 3), Matrix4x4.Identity, false),
            (hidden.FieldOfView, hidden.Object.Layer, hidden.Transform.Position, hidden.Projection, hidden.Enabled));
        hidden.TargetTexture = new(1, 1);
        // Render works on a disabled camera. Black instead of red shows that the command buffer
        // didn't come along with the settings.
        hidden.Render();
        Assert.Equal("black", Pixels.Read(hidden.TargetTexture).Text());
    }

    [Fact]
    public void TheMainCameraIsTheOneThatDraws()
    {
        using var stage = new Stage(1, 1);
        Assert.Same(stage.Camera, Camera.Main);
        var copy = SceneObject.Copy(stage.Camera);
        stage.Camera.Object.SetActive(false);
        // Main passes over cameras that are inactive or disabled, and is null when no other is
        // left.
        Assert.Same(copy, Camera.Main);
        copy.Enabled = false;
        Assert.Null(Camera.Main);
    }
}
