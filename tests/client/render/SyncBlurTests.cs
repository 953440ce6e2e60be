/*
 * Checks how SyncBlur takes the picture of a back camera, sends it through the passes of its
 * material and puts it behind what its own camera draws. The test shader adds one step of red or
 * green per pass, so the colour of a pixel tells how often each pass ran. The constructor wires a
 * blue back camera and the blur to the stage, and each test then changes settings or takes parts
 * away.
 */
using System;
using Engine;
using KZ;
using Tests.engine.graphics;
using Tests.engine.rendering;
using Xunit;

namespace Tests;

public sealed class SyncBlurTests : IDisposable
{
    /// <summary>A shader that counts its passes in the picture: pass 0 adds red, and pass 3 green.</summary>
    const string Counting =
        """
        shader "Test/Passes"
        _MainTex texture
        _BlurSize float
        keywords _FastBlur
        pass 0 { fragment { return texture(_MainTex, uv) + vec4(1.0, 0.0, 0.0, 0.0) / 255.0; } }
        pass 3 { fragment { return texture(_MainTex, uv) + vec4(0.0, 1.0, 0.0, 0.0) / 255.0; } }
        """;

    readonly Stage _stage = new(64, 32);
    readonly Material _material = new(Pixels.ShaderOf(Counting));
    readonly Camera _back;
    readonly SyncBlur _blur;

    public SyncBlurTests()
    {
        _back = new SceneObject("Back").Add<Camera>();
        _back.ClearFlags = ClearFlags.Color;
        _back.Background = Color.Blue;
        // Clearing only the depth keeps the backdrop that was put into the picture before.
        _stage.Camera.ClearFlags = ClearFlags.Depth;
        _blur = _stage.Camera.Object.Add<SyncBlur>();
        _blur.m_BackLayerCamera = _back;
        _blur.m_BlurMaterial = _material;
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_backdrop_goes_through_the_passes_in_turn_and_into_the_picture()
    {
        // Each step halves the size: 64 x 32 becomes 16 x 8 with 2, and 32 x 16 with 1.
        _blur.DownSampleNum = 2;
        Assert.Equal("2,1,255,255", _stage.At(3, 3));
        Assert.Equal((16, 8, 0.75f, true), Built());

        // The blur is redrawn only when the spread changes.
        _blur.BlurIterations = 3;
        _blur.isLowLOD = true;
        _blur.DownSampleNum = 1;
        Assert.Equal("2,1,255,255", _stage.At(3, 3));
        _blur.BlurSpreadSize = 1;
        // Pass 3 has run once for each of the 3 iterations, and pass 0 once more than that.
        Assert.Equal("4,3,255,255", _stage.At(3, 3));
        Assert.Equal((32, 16, 0.5f, false), Built());

        (int, int, float, bool) Built() =>
            (_back.TargetTexture!.Width, _back.TargetTexture.Height, _material.GetFloat("_BlurSize"), _material.IsKeywordOn("_FastBlur"));
    }

    [Fact]
    public void It_comes_and_goes_with_the_component_also_over_what_was_drawn_before()
    {
        Stage.Sprite(Color.White, -4, -4, 8, 8).Object.Layer = 3;
        // The back camera leaves out layer 3, so only the stage's camera draws the white sprite.
        _back.CullingMask = 1;
        string Corner() => _stage.At(0, 0);
        Assert.Equal("2,1,255,255", Corner());
        _blur.Enabled = false;
        // Without a target the back camera draws straight into the picture, before the stage's
        // camera because of its lower depth. Switched on again, the blur has to cover that blue.
        _back.TargetTexture = null;
        _back.Depth = -1;
        Assert.Equal("blue", Corner());
        _blur.Enabled = true;
        Assert.Equal("2,1,255,255", Corner());
        Assert.Equal("white", _stage.At(32, 16));
        SceneObject.DestroyNow(_blur);
        Assert.Empty(_stage.Game.Complaints);
    }

    [Fact]
    public void Without_a_backdrop_nothing_is_drawn_and_without_a_material_it_stays_off()
    {
        _stage.Camera.ClearFlags = ClearFlags.Color;
        SceneObject.DestroyNow(_back.Object);
        Assert.Equal("black", _stage.At(0, 0));

        var other = Stage.Look(4).Object.Add<SyncBlur>();
        // This step runs while the material is missing. Giving one afterwards and enabling the
        // component doesn't bring it back.
        _stage.Game.Step();
        other.m_BlurMaterial = _material;
        other.Enabled = true;
        _stage.Game.Step();
        Assert.False(other.Enabled);
        Assert.Empty(_stage.Game.Complaints);
    }
}
