/*
 * Checks through rendered pixels how edges come out when several samples are taken per pixel. The
 * constructor runs before each test and sets up a four-pixel stage, four samples and a red quad; a
 * test then changes cameras, quality or materials and reads Stage.Shown, which renders one more
 * frame. Quality.Samples is static, so setting it in the constructor also undoes what an earlier
 * test left there.
 */
using System;
using Engine;
using Tests.engine.graphics;
using Xunit;

namespace Tests.engine.rendering;

/// <summary>On a screen of 4 x 1 pixels, a red quad covers the first pixel and the left half of the second.</summary>
public sealed class MultisamplingTests : IDisposable
{
    /// <summary>
    /// Two of the four samples are inside the quad, so red is 255 * 2 / 4 = 127.5, rounded to 128.
    /// </summary>
    const string Smooth = "red 128,0,0,255 black black";

    sealed class Effect : ScriptComponent, IImageEffect, IAfterRender
    {
        public string Seen = "", SeenAfterRender = "";

        public void OnAfterRender() => SeenAfterRender = Pixels.Read(RenderTexture.Active).Text();

        public void DrawEffect(RenderTexture source, RenderTexture? destination) => Seen = Pixels.Read(source).Text();
    }

    readonly Stage _stage = new(4, 1);
    readonly MeshRenderer _quad;

    public MultisamplingTests()
    {
        Quality.Samples = 4;
        _quad = Stage.Mesh(Color.Red);
        // The view runs from -2 to 2. A width of 2 around -1.5 reaches from -2.5 to -0.5, which is
        // halfway through the second pixel.
        _quad.Transform.LocalPosition = new(-1.5f, 0, 0);
        _quad.Transform.LocalScale = new(2, 2, 1);
    }

    [Fact]
    public void EdgesAreSmoothUnlessCameraOrSettingSayNo()
    {
        Assert.Equal(Smooth, _stage.Shown);
        // Moves the edge off the pixel's centre, where a single sample could be in or out.
        _quad.Transform.LocalPosition -= new Vector3(0.05f, 0, 0);
        _stage.Camera.AntiAliasing = false;
        Assert.Equal("red black black black", _stage.Shown);
        _stage.Camera.AntiAliasing = true;
        Quality.Samples = 1;
        Assert.Equal("red black black black", _stage.Shown);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CallbacksAndEffectsGetTheResolvedPicture(bool hdr)
    {
        _stage.Camera.HDR = hdr;
        var effect = _stage.Camera.Object.Add<Effect>();
        Assert.Equal(Smooth, _stage.Shown);
        Assert.Equal((Smooth, Smooth), (effect.SeenAfterRender, effect.Seen));
    }

    [Fact]
    public void EdgesBlendWithWhatEarlierCamerasAndCommandBuffersDrew()
    {
        var below = Stage.Look(1);
        below.Depth = -1;
        below.Background = Color.Blue;
        below.CullingMask = 0;
        _stage.Camera.ClearFlags = ClearFlags.Depth;
        Assert.Equal("red 128,0,128,255 blue blue", _stage.Shown);

        var commands = new CommandBuffer();
        commands.Blit(Pixels.Picture(1, Color.Green), null);
        _stage.Camera.AddCommandBuffer(commands);
        _stage.Camera.ClearFlags = ClearFlags.Color;
        // Covers pixels 1 and 2. The view is now two units wide, from -1 to 1, so the edge at -0.5
        // still halves pixel 1, while pixels 0 and 3 keep the lower camera's blue.
        _stage.Camera.Viewport = new(0.25f, 0, 0.5f, 1);
        Assert.Equal("blue 128,128,0,255 green blue", _stage.Shown);
    }

    [Fact]
    public void ALaterCameraIsHiddenByTheDepthButCanDrawTheSameSurfaceAgain()
    {
        var later = Stage.Look(1);
        later.Depth = 1;
        later.ClearFlags = ClearFlags.Nothing;
        later.CullingMask = 1 << 3;
        _stage.Camera.CullingMask = 1;
        // A slope, so that the samples of a pixel differ in depth.
        _quad.Transform.LocalPosition = new(0, 0, 0);
        _quad.Transform.LocalScale = new(20, 20, 1);
        _quad.Transform.LocalEulerAngles = new(30, 30, 0);
        var second = SceneObject.Copy(_quad);
        second.Object.Layer = 3;
        second.SharedMaterial = Stage.Plain(Color.Green);
        Assert.Equal("green green green green", _stage.Shown);
        // Two units farther from the camera, so the depth kept from the first camera must reject
        // it.
        second.Transform.LocalPosition = new(0, 0, 2);
        Assert.Equal("red red red red", _stage.Shown);
    }

    [Fact]
    public void SoftThingsBehindAnEdgeDoNotFadeBecauseOfIt()
    {
        _stage.Camera.DepthTexture = true;
        var mist = Stage.Sprite(Color.Green, -2, -1, 4, 2, z: 1);
        mist.SharedMaterial = new(Shader.Find("Engine/Particle"));
        mist.SharedMaterial.SetFloat("_SoftRange", 1);
        // The mist lies one unit behind the quad. Its half of the second pixel has full green,
        // 128, since the quad's depth must not count as a surface there.
        Assert.Equal("red 128,128,0,255 green green", _stage.Shown);
    }

    [Fact]
    public void ATransparentBackgroundLeavesNoFringeInATexture()
    {
        var target = new RenderTexture(4, 1, 24);
        _stage.Camera.TargetTexture = target;
        _stage.Camera.Background = new(0, 0, 1, 0);
        _stage.Game.Step();
        // A plain average at the edge would be 128,0,128,128. Colours are expected to count by
        // their alpha, so the clear blue adds nothing and only alpha is halved.
        Assert.Equal("red 255,0,0,128 0,0,255,0 0,0,255,0", Pixels.Read(target).Text());
    }

    [Fact]
    public void ACameraThatSeesNoObjectTakesNoMultisampledBuffer()
    {
        // The next camera that multisamples takes this buffer from the pool.
        var pooled = RenderTexture.GetMultisampled(4, 1, RenderTextureFormat.Default, 4);
        RenderTexture.ReleaseTemporary(pooled);
        // The lease changes when the pool hands the buffer out again, which shows whether a camera
        // took it.
        var lease = pooled.Lease;
        _quad.Enabled = false;
        _stage.Game.Step();
        Assert.Equal(lease, pooled.Lease);
        _quad.Enabled = true;
        _stage.Game.Step();
        Assert.NotEqual(lease, pooled.Lease);
    }

    public void Dispose() => _stage.Dispose();
}
