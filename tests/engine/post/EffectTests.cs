/*
 * Draws small scenes through the post effects and checks the resulting pixels. Each test builds
 * its own PostStage, places sprites or striped boards, and calls Frame with settings that replace
 * those of the frame before. Pictures are flat arrays, so a pixel is found at y * width + x. Most
 * checks allow a margin or compare two places or frames instead of asking for exact colours.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Tests.engine.rendering;
using Xunit;
using static Tests.engine.post.PostStage;

namespace Tests.engine.post;

public class EffectTests
{
    static readonly Color32 s_plain = new(200, 100, 50);

    [Fact]
    public void EveryPartOfTheGradingDoesWhatItsNameSays()
    {
        using var stage = new PostStage(4, 4);
        // The one input of all rows is (200, 100, 50). Full contrast doubles the distance from
        // 128, so 100 becomes 72 and the others are clamped to 255 and 0. A lift of 0.2 moves each
        // channel a fifth of the way to 255: 200 + 11, 100 + 31, 50 + 41. The green mixer takes
        // twice the blue, which is 100 again, so that row expects no change.
        stage.Camera.Background = s_plain;
        (ColorGrading Setting, Func<Color32, bool> Holds)[] rows =
        [
            (new() { saturation = On(-100f) }, c => c.r == c.g && c.g == c.b && Near(c.r, 124)),
            (new() { saturation = On(50f) }, c => c.r > 230 && c.b < 20),
            (new() { contrast = On(-100f) }, c => IsNear(c, 128, 128, 128)),
            (new() { contrast = On(100f) }, c => IsNear(c, 255, 72, 0)),
            (new() { postExposure = On(-2.2f) }, c => IsNear(c, 100, 50, 25)),
            (new() { temperature = On(100f) }, c => c.r > 240 && c.b < 30),
            (new() { temperature = On(-100f) }, c => c.r < 160 && c.b > 65),
            (new() { tint = On(100f) }, c => c.r > 210 && c.g < 90 && c.b > 55),
            (new() { tint = On(-100f) }, c => c.r < 190 && c.g > 110 && c.b < 45),
            (new() { hueShift = On(120f) }, c => IsNear(c, 50, 200, 100)),
            (new() { mixerRed = On(new Vector3(0, 100, 0)) }, c => IsNear(c, 100, 100, 50)),
            (new() { mixerGreen = On(new Vector3(0, 0, 200)) }, c => IsNear(c, 200, 100, 50)),
            (new() { mixerBlue = On(new Vector3(50, 50, 0)) }, c => IsNear(c, 200, 100, 150)),
            (new() { lift = On(new Vector4(0, 0, 0, 0.2f)) }, c => IsNear(c, 211, 131, 91)),
            (new() { gain = On(new Vector4(0.5f, 1, 2, 0)) }, c => IsNear(c, 100, 100, 100)),
            (new() { gamma = On(new Vector4(1, 2, 1, 0)) }, c => c.r == 200 && c.g > 140 && c.b == 50),
            (new() { tonemapper = On(Tonemapper.Neutral) }, c => c.r is > 150 and < 190 && c.g == 100 && c.b == 50),
        ];
        for (var i = 0; i < rows.Length; i++)
        {
            // Index 5 is the pixel at (1, 1) of the 4 by 4 picture, away from the border.
            var color = stage.Frame(rows[i].Setting)[5];
            Assert.True(rows[i].Holds(color), $"row {i}: {color}");
        }
    }

    [Fact]
    public void BrightThingsGlowAsFarAsDiffusionSays()
    {
        using var stage = new PostStage(256, 128);
        // The lamp covers pixels 120 to 135 across, and the grey sprite 188 to 203.
        Stage.Sprite(Color.White, -8, -8, 16, 16);
        Stage.Sprite(new Color32(100, 100, 100), 60, -8, 16, 16);
        int At(Color32[] picture, int x) => picture[64 * 256 + x].r;

        var small = stage.Frame(new Bloom { intensity = On(3f), threshold = On(0.8f), diffusion = On(2f) });
        var large = stage.Frame(new Bloom { intensity = On(3f), threshold = On(0.8f), diffusion = On(9f) });
        Assert.True(At(small, 118) > 40, $"beside the lamp: {At(small, 118)}");
        Assert.True(At(large, 60) > At(small, 60) + 3, $"further out: {At(small, 60)}, {At(large, 60)}");
        // Grey 100 is about 0.39, below the threshold of 0.8, so it must not glow. The difference
        // is exactly 100 only if no glow reaches either place.
        Assert.Equal(At(small, 190), At(small, 240) + 100);

        var streak = stage.Frame(new Bloom { intensity = On(2f), threshold = On(0.8f), anamorphicRatio = On(1f) });
        // Compares 40 pixels to the left of the lamp's middle with 40 pixels above it.
        Assert.True(At(streak, 128 - 40) > streak[(64 + 40) * 256 + 128].r + 5, "wider than high");
    }

    [Fact]
    public void ASmallLightGlowsTheSameWhereverItMoves()
    {
        using var stage = new PostStage(256, 128);
        var lamp = Stage.Sprite(Color.White, 0, 0, 2, 2);
        var sums = new List<int>();
        for (var x = 0; x < 16; x++)
        {
            // The integer division moves the lamp up on every second frame only, so the steps
            // across and up combine in different ways.
            lamp.Transform.LocalPosition = new(x, x / 2, 0);
            sums.Add(stage.Frame(new Bloom { intensity = On(10f), threshold = On(0.5f), diffusion = On(4f) }).Sum(p => p.r));
        }
        // The brightest sum may exceed the darkest by less than a tenth of it, so a moving light
        // does not flicker.
        Assert.True(sums.Max() - sums.Min() < sums.Min() / 10, string.Join(", ", sums));
    }

    [Fact]
    public void RedAndBluePartTowardsTheBorder()
    {
        using var stage = new PostStage(256, 128);
        // White covers 10 to 245 across, and the black bar 124 to 131. This gives one edge near
        // the border and two near the middle.
        Stage.Sprite(Color.White, -118, -200, 236, 400);
        Stage.Sprite(Color.Black, -4, -200, 8, 400);
        var picture = stage.Frame(new ChromaticAberration { intensity = On(1f) });
        var row = picture.AsSpan(64 * 256, 256).ToArray();
        Assert.Contains(row.Skip(240), p => p.r > p.b + 100);
        // Pixels 100 to 155 include both edges of the bar, which must stay free of colour because
        // the shift grows from the middle outwards.
        Assert.DoesNotContain(row.Skip(100).Take(56), p => p.r != p.b || p.r != p.g);
    }

    [Fact]
    public void WhatIsNotInFocusIsBlurred()
    {
        using var stage = new PostStage(320, 180);
        // The boards fill the left and right halves at different depths. Seen from z -10 they are
        // 5 and 50 away, the two focus distances tried below.
        Board(-80, 160, -5);
        Board(80, 160, 40);
        (int Near, int Far) Sharpness(float focus)
        {
            var picture = stage.Frame(new DepthOfField
            {
                focusDistance = On(focus),
                aperture = On(1f),
                focalLength = On(100f),
                kernelSize = On(3),
            });
            // Each sample is 60 pixels long, or 15 stripes, and stays clear of the seam at 160. A
            // contrast of 255 means pure black and white, so no blur at all.
            return (Contrast(picture, 90 * 320 + 40, 60), Contrast(picture, 90 * 320 + 220, 60));
        }
        Assert.True(Sharpness(5) is (255, < 100), $"near: {Sharpness(5)}");
        Assert.True(Sharpness(50) is (< 100, 255), $"far: {Sharpness(50)}");
    }

    [Fact]
    public void ThePictureSmearsOnlyWhileTheCameraMoves()
    {
        using var stage = new PostStage(320, 180);
        Board(0, 800, 0);
        var contrasts = new List<int>();
        // The first frame has no movement before it, and the second and the last stand still. A
        // move of 8 is one black and white pair, so the stripes themselves look alike at every
        // stop and only the blur can lower the contrast.
        foreach (var x in (float[])[0, 0, 8, 16, 16])
        {
            stage.Camera.Transform.LocalPosition = new(x, 0, -10);
            contrasts.Add(Contrast(stage.Frame(new MotionBlur { shutterAngle = On(360f), sampleCount = On(8) }), 90 * 320 + 100, 60));
        }
        Assert.True(contrasts is [255, 255, < 100, < 100, 255], string.Join(", ", contrasts));
    }

    [Fact]
    public void CornersTakeTheColourOfTheVignette()
    {
        using var stage = new PostStage(64, 64);
        stage.Camera.Background = s_plain;
        var picture = stage.Frame(new Vignette { intensity = On(1f), color = On(Color.Red) });
        // The first and last pixels of the first and last rows.
        foreach (var corner in (int[])[0, 63, 63 * 64, 64 * 64 - 1])
            Assert.True(IsNear(picture[corner], 252, 6, 3), picture[corner].ToString());
        Assert.Equal(s_plain, picture[32 * 64 + 32]);
    }

    [Fact]
    public void NothingIsCompiledAfterWarming()
    {
        using var stage = new PostStage(64, 64);
        ((IPostProcess)stage.Camera.Get<PostLayer>()!).Warm();
        // Read after warming, so only what the frames below compile would change the count.
        var compiled = Shader.Compiled;
        PostSetting[] blurs =
        [
            new Bloom { intensity = On(1f) },
            new DepthOfField { focalLength = On(50f) },
            new MotionBlur { shutterAngle = On(90f) },
        ];
        stage.Frame(blurs);
        // Moves the camera between the frames so that the motion blur has a movement to work on.
        stage.Camera.Transform.LocalPosition += Vector3.Up;
        stage.Frame([.. blurs, new ChromaticAberration { intensity = On(1f) }]);
        stage.Frame(new ColorGrading { tonemapper = On(Tonemapper.Neutral) }, new Vignette { intensity = On(1f) });
        Assert.Equal(compiled, Shader.Compiled);
    }

    static bool IsNear(Color32 c, int r, int g, int b) => Near(c.r, r) && Near(c.g, g) && Near(c.b, b);

    /// <summary>
    /// Two steps either way are allowed for rounding.
    /// </summary>
    static bool Near(int a, int b) => Math.Abs(a - b) <= 2;
}
