/*
 * Checks the mirror cameras that VesperWaterReflection makes for the cameras looking at a surface:
 * what they show, when they and their textures come and go, and that the light count is restored.
 * The surface lies at height 0, and its shader shows only the reflection texture. Something at
 * height 4 must therefore appear at the pixel where its counterpart at height -4 would be. At
 * finds that pixel in a picture from the stage's camera.
 */
using System;
using System.IO;
using System.Linq;
using Engine;
using Tests.engine.rendering;
using Xunit;

namespace Tests;

/// <summary>A level surface below two cameras that look down on it, with a shader that shows the reflection alone.</summary>
public sealed class WaterTests : IDisposable
{
    const int Width = 40, Height = 30;

    readonly Stage _stage = new(Width, Height);
    readonly VesperWaterReflection _water;

    public WaterTests()
    {
        Turn(_stage.Camera, 30);
        var surface = Stage.Mesh(Color.White, PrimitiveKind.Plane);
        // The test shader multiplies its positions by the same scale before it applies the matrix,
        // so the two have to change together.
        surface.Transform.LocalScale = new(100, 1, 100);
        surface.SharedMaterial = new(engine.graphics.Pixels.ShaderOf(
            """
            shader "Test/Reflection"
            _ReflectionTex texture
            _ProjMatrix matrix
            pass 0 {
              carry vec4 seen
              vertex { seen = _ProjMatrix * vec4(position * vec3(100.0, 1.0, 100.0), 1.0); }
              fragment { return texture(_ReflectionTex, seen.xy / seen.w); }
            }
            """));
        _water = surface.Object.Add<VesperWaterReflection>();
        // With an offset the reflection would be shifted against the positions that the tests
        // calculate.
        _water.m_ClipPlaneOffset = 0;
    }

    /// <summary>
    /// Searched anew on each call, so a result that was kept can be compared with the present
    /// mirrors.
    /// </summary>
    static Camera[] Mirrors => [.. SceneObject.FindAll<Camera>().Where(camera => camera.Name.StartsWith("Mirror"))];

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void It_mirrors_what_stands_above_the_surface_and_is_not_on_the_waters_layer(bool orthographic)
    {
        _stage.Camera.Orthographic = orthographic;
        var red = Block(Color.Red, new(-6, 4, 0));
        // This block is below the surface, which hides it, and it must not get into the reflection
        // either.
        Block(Color.Blue, new(6, -4, 0));
        var green = Block(Color.Green, new(6, 4, 8));
        // The layer that the reflection leaves out.
        green.Object.Layer = 4;

        var picture = _stage.Frame();
        Assert.Equal(new(255, 0, 0), At(picture, red.Transform.Position with { y = -4 }));
        Assert.DoesNotContain(new Color32(0, 0, 255), picture);
        Assert.NotEqual(new(0, 255, 0), At(picture, green.Transform.Position with { y = -4 }));
        Assert.Empty(_stage.Game.Complaints);
    }

    [Fact]
    public void Each_camera_gets_a_mirror_of_its_own_until_the_water_is_switched_off()
    {
        var second = Stage.Look(Height);
        Turn(second, 60);
        _stage.Frame();
        var mirrors = Mirrors;
        Assert.Equal(
            ((Camera[])[_stage.Camera, second]).Select(camera => $"Mirror Refl Camera id{_water.InstanceId} for {camera.InstanceId}"),
            mirrors.Select(mirror => mirror.Name));
        var texture = mirrors[0].TargetTexture!;

        // A new size must replace the textures but keep the cameras. The old texture then converts
        // to false, as destroyed objects do.
        _water.m_TextureSize = 64;
        _stage.Frame();
        Assert.False(texture);
        Assert.Equal(mirrors, Mirrors);
        Assert.Equal(64, mirrors[1].TargetTexture!.Width);

        texture = mirrors[1].TargetTexture!;
        _water.Enabled = false;
        // No frame lies between, so switching off has to remove the mirrors at once.
        Assert.Empty(Mirrors);
        Assert.False(texture);
        _water.Enabled = true;
        _stage.Frame();
        Assert.Equal(2, Mirrors.Length);
        Assert.Empty(_stage.Game.Complaints);
    }

    [Fact]
    public void Switched_off_it_leaves_the_plain_colour_of_the_water()
    {
        var water = new Material(engine.graphics.Pixels.ShaderOf(
            File.ReadAllText(Path.Combine(SamplePackage.Source, "art/Resources/Looks/Water.shader"))));
        water.SetColor("_Color", Color.Green);
        _water.Get<Renderer>()!.SharedMaterial = water;
        // The default place is the origin, which the camera looks at, so this reads the middle of
        // the picture.
        Assert.NotEqual(new(0, 255, 0), At(_stage.Frame(), default));
        _water.Enabled = false;
        Assert.Equal(new(0, 255, 0), At(_stage.Frame(), default));
    }

    [Fact]
    public void After_a_failure_the_lights_are_as_before_and_the_next_frame_reflects()
    {
        Quality.PixelLightCount = 3;
        var red = Block(Color.Red, new(-6, 4, 0));
        var lights = red.Object.Add<LightCounter>();
        // No texture can be that large, so making the reflection fails in the middle of a frame.
        _water.m_TextureSize = int.MaxValue;
        _stage.Frame();
        Assert.NotEmpty(_stage.Game.Errors);
        Assert.Equal(3, Quality.PixelLightCount);
        _water.m_TextureSize = 256;
        Assert.Equal(new(255, 0, 0), At(_stage.Frame(), red.Transform.Position with { y = -4 }));
        // The mirror draws with no pixel lights, and the count is back at 3 when the camera itself
        // draws.
        Assert.Equal((3, 0, 3), (lights.Seen, lights.Mirrored, Quality.PixelLightCount));
    }

    /// <summary>Records how many lights its object may get in the picture and in the reflection.</summary>
    sealed class LightCounter : ScriptComponent, IWillDraw
    {
        /// <summary>
        /// -1 means that the object hasn't been drawn there, which differs from the 0 expected in
        /// the reflection.
        /// </summary>
        public int Seen = -1, Mirrored = -1;

        public void OnWillDraw()
        {
            if (Camera.Current!.Name.StartsWith("Mirror")) Mirrored = Quality.PixelLightCount;
            else Seen = Quality.PixelLightCount;
        }
    }

    static void Turn(Camera camera, float down)
    {
        camera.Transform.EulerAngles = new(down, 0, 0);
        // Stepping back along the view keeps the origin in the middle. With 30 degrees, the camera
        // is 40 * sin 30 = 20 above the surface.
        camera.Transform.Position = camera.Transform.Forward * -40;
        camera.FieldOfView = 40;
    }

    static MeshRenderer Block(Color color, Vector3 place)
    {
        var block = Stage.Mesh(color, PrimitiveKind.Cube);
        block.Transform.Position = place;
        block.Transform.LocalScale = new(4, 4, 4);
        return block;
    }

    /// <summary>
    /// The picture holds its rows one after another, so a pixel at x 20.7 and y 15.2 has the index
    /// 15 * 40 + 20 = 620. The place must be within the view of the stage's camera.
    /// </summary>
    Color32 At(Color32[] picture, Vector3 place)
    {
        var pixel = _stage.Camera.WorldToScreen(place);
        return picture[(int)pixel.y * Width + (int)pixel.x];
    }
}
