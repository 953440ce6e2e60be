/*
 * Adds effects such as rain, snow and a ripple to the camera of a stage and compares the frames
 * they give. A plain night colour or a picture taken beforehand is the measure of what an effect
 * has changed. Some tests replace a shader or blit with one directly, so that its offsets can be
 * read or set exactly. Each frame that is taken also moves the game on, so the counts of frames
 * are times.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Tests.engine.graphics;
using Tests.engine.rendering;
using Xunit;

namespace Tests;

/// <summary>The effects that draw over a camera's picture, here a plain dark blue.</summary>
public sealed class WeatherTests : IDisposable
{
    static readonly Color32 s_night = new(10, 12, 40);

    readonly Stage _stage = new(160, 90);

    public WeatherTests() => _stage.Camera.Background = s_night;

    public void Dispose() => _stage.Dispose();

    T Add<T>() where T : ShaderEffect, new() => _stage.Camera.Object.Add<T>();

    [Fact]
    public void Rain_scrolls_in_game_time_and_makes_up_for_a_pause()
    {
        // Replaces the rain's shader by one that writes its offsets as colours, 4 levels for each
        // unit. It has to be there before the effect is added.
        ShaderLibrary.Add(Pixels.ShaderOf(
            """
            shader "Hidden/Rain"
            _HorizonOffset float
            _DownOffset float
            pass 0 { fragment { return vec4(_HorizonOffset, _DownOffset, 0.0, 255.0) * 4.0 / 255.0; } }
            """));
        var rain = Add<Rain>();
        var compiled = Shader.Compiled;
        rain.m_HorizonSpeed = 0.5f;
        Color32 Offsets(int frames)
        {
            // Taking the frame is itself the last of the steps.
            _stage.Game.Step(frames - 1);
            return _stage.Frame()[0];
        }

        Assert.Equal(new(2, 4, 0), Offsets(30));
        Assert.Equal(new(3, 6, 0), Offsets(15));
        rain.Enabled = false;
        Assert.Equal(s_night, Offsets(299));
        rain.Enabled = true;
        // The 300 frames without rain count too: 30 + 15 + 300 frames are 11.5 seconds, which
        // gives 11.5 * 0.5 * 4 = 23 across and 11.5 * 4 = 46 down.
        Assert.Equal(new(23, 46, 0), Offsets(1));
        // Switching off and on must not compile a shader again.
        Assert.Equal(compiled, Shader.Compiled);
    }

    [Fact]
    public void Rain_and_snow_move_in_front_of_the_picture()
    {
        foreach (var add in (Func<ShaderEffect>[])[Add<Rain>, Add<Snow>])
        {
            var weather = add();
            var before = _stage.Frame();
            var after = _stage.Frame();
            int[] changed = [.. Enumerable.Range(0, after.Length).Where(i => after[i] != s_night)];
            // Of the 14400 pixels, 288 to 10800 may be covered: enough to be seen, and not so many
            // that they hide the picture.
            Assert.InRange(changed.Length, after.Length / 50, after.Length * 3 / 4);
            Assert.All(changed,
                i => Assert.True(after[i].r >= s_night.r && after[i].b >= s_night.b, $"{after[i]} is darker than the night"));
            // A drop or flake where the frame before had none shows that the pattern moves.
            Assert.Contains(changed, i => before[i] == s_night);
            // The next effect goes onto the same camera and needs the plain night again.
            weather.Enabled = false;
            Assert.All(_stage.Frame(), pixel => Assert.Equal(s_night, pixel));
        }
    }

    [Theory]
    [InlineData("Hidden/Rain")]
    [InlineData("Hidden/Snow")]
    public void Weather_repeats_without_a_jump_where_its_offsets_begin_anew(string shader)
    {
        var picture = new RenderTexture(160, 90);
        var material = new Material(Shader.Find(shader));
        Color32[] At(float across, float down)
        {
            material.SetFloat("_HorizonOffset", across);
            material.SetFloat("_DownOffset", down);
            Graphics.Blit(Texture2D.Black, picture, material, 0);
            return Pixels.Read(picture);
        }
        var start = At(0, 0);
        // An empty picture would pass all comparisons below.
        Assert.Contains(start, pixel => pixel.b > 60);
        int Changed(Color32[] later) => start.Zip(later).Count(pair => Math.Abs(pair.First.b - pair.Second.b) > 3);
        // Rounding may move a pixel into the next cell of the pattern.
        Assert.All((Color32[][])[At(1024, 0), At(0, 1024), At(-1024, -1024)],
            later => Assert.InRange(Changed(later), 0, start.Length / 50));
        // The counterpart to the check above: an offset within the pattern must change at least
        // 1440 pixels, or a picture that never moves would pass.
        Assert.InRange(Changed(At(0, 512.3f)), start.Length / 10, start.Length);
    }

    [Fact]
    public void Snow_grows_denser_with_its_layers()
    {
        var snow = Add<Snow>();
        int Lit(float layers)
        {
            snow.m_Layers = layers;
            return _stage.Frame().Count(pixel => pixel != s_night);
        }
        int[] lit = [Lit(0), Lit(5), Lit(10), Lit(30), Lit(50), Lit(100)];
        Assert.Equal(0, lit[0]);
        // Distinct drops equal counts and Order sorts them, so the lists agree only if each count
        // is higher than the one before.
        Assert.Equal(lit.Distinct().Order(), lit);
    }

    [Fact]
    public void The_ripple_plays_once_and_leaves_the_picture_as_it_was()
    {
        // Stripes 4 wide with gaps of 4, so that even a small shift of the picture changes pixels.
        for (var x = -80; x < 80; x += 8) Stage.Sprite(Color.White, x, -45, 4, 90);
        var still = _stage.Frame();
        var ripple = Add<DistortionRipple>();
        bool IsStill(int frames)
        {
            _stage.Game.Step(frames - 1);
            return _stage.Frame().SequenceEqual(still);
        }
        // The counts add up: the picture is untouched after 29 frames, distorted after 45, and
        // whole again after 63 and 123.
        Assert.Equal([true, false, true, true], [IsStill(29), IsStill(16), IsStill(18), IsStill(60)]);
        ripple.m_EffectDuration = 0;
        Assert.True(IsStill(1));
    }

    [Fact]
    public void A_depth_texture_generator_shows_the_cameras_picture_and_gives_its_textures_back()
    {
        Stage.Sprite(Color.Red, -40, -20, 60, 30);
        var plain = _stage.Frame();
        var generator = _stage.Camera.Object.Add<DepthTextureGenerator>();
        // Ends switched on, so that the generator is destroyed while it is in use.
        foreach (var isOn in (bool[])[true, false, true])
        {
            generator.Enabled = isOn;
            Assert.Equal(plain, _stage.Frame());
        }
        SceneObject.DestroyNow(generator);
        Assert.Equal(plain, _stage.Frame());
        Assert.Empty(_stage.Game.Complaints);
    }
}
