/*
 * Tests render textures by drawing known colours without a window and comparing what is read back:
 * the pooling of temporaries, mipmaps, blending, and a screen rendered below its own size. Each
 * test opens its own game before it draws and disposes it at the end. Colours are compared as
 * text, so a failure shows names or numbers.
 */
using System.Linq;
using Engine;
using Xunit;
using static Tests.engine.graphics.Pixels;

namespace Tests.engine.graphics;

public sealed class RenderTextureTests
{
    [Fact]
    public void A_new_one_is_clear_and_of_a_possible_size()
    {
        using var game = Game();
        // Sizes below 1 become 1, and a depth of 16 becomes 24.
        var texture = new RenderTexture(0, -5, 16);
        Assert.Equal("clear", Read(texture).Text());
        Assert.Equal((1, 1, 24), (texture.Width, texture.Height, texture.Depth));
    }

    [Fact]
    public void Temporaries_are_used_again_by_size_depth_and_format()
    {
        using var game = Game();
        var first = RenderTexture.GetTemporary(4, 4, 16);
        Graphics.Blit(Texture2D.White, first);
        first.Filter = TextureFilter.Point;
        RenderTexture.ReleaseTemporary(first);
        // The second release adds one log entry and must not pool the texture twice, or two later
        // requests would share it.
        RenderTexture.ReleaseTemporary(first);
        Assert.Single(game.Log);
        Assert.NotSame(first, RenderTexture.GetTemporary(4, 4));
        Assert.NotSame(first, RenderTexture.GetTemporary(4, 4, 24, RenderTextureFormat.DefaultHDR));
        Assert.NotSame(first, RenderTexture.GetTemporary(4, 4, 24, linear: true));

        // Matches because the 16 asked for at first also became 24. The old filter and white
        // pixels must be gone.
        var again = RenderTexture.GetTemporary(4, 4, 24);

        Assert.Same(first, again);
        Assert.NotSame(first, RenderTexture.GetTemporary(4, 4, 24));
        Assert.Equal(TextureFilter.Bilinear, again.Filter);
        Assert.All(Read(again), p => Assert.Equal((Color32)Color.Magenta, p));

        RenderTexture.ReleaseTemporary(again);
        game.Step(100);
        Assert.False(again);
    }

    [Fact]
    public void Smaller_copies_follow_the_picture()
    {
        using var game = Game();
        var texture = new RenderTexture(4, 4) { AutoMipMaps = true };
        var level = new Material(ShaderOf("""
            shader "Level"
            _MainTex texture white
            pass 0 { fragment { return textureLod(_MainTex, uv, 2.0); } }
            """));
        // Level 2 of a 4 by 4 texture is one pixel. The second colour shows that the levels are
        // made anew after another draw.
        foreach (var color in new Color32[] { new(40, 80, 120), new(200, 100, 0) })
        {
            Graphics.Blit(Picture(1, color), texture);
            Assert.Equal(color, Draw(level, source: texture));
        }
    }

    [Theory]
    [InlineData("none", "200,0,0,51")]
    [InlineData("alpha", "40,80,0,131")]
    [InlineData("add", "40,100,0,100")]
    [InlineData("multiply", "0,0,0,100")]
    public void Blending_keeps_the_targets_coverage(string blend, string expected)
    {
        // For alpha, 51 / 255 is 0.2: red 200 * 0.2 = 40, green 100 * 0.8 = 80, coverage 51 + 100
        // * 0.8 = 131.
        using var game = Game();
        // A fifth of a strong red, over green.
        var shader = ShaderOf($"shader \"Blend\"\npass 0 {{ blend {blend}\n fragment {{ return vec4(200.0, 0.0, 0.0, 51.0) / 255.0; }} }}");
        Assert.Equal(expected, Draw(new(shader), before: new Color32(0, 100, 0, 100)).Text());
    }

    [Fact]
    public void The_screen_is_read_in_its_own_pixels_whatever_size_is_rendered()
    {
        using var game = Game(8, 4);
        Screen.SetResolution(2, 1);
        game.Step();
        Graphics.Blit(Picture(2, Color.Red, Color.Blue), null);
        var seen = Read(null, 8, 4);
        Assert.Equal((2, 1), (ScreenPicture.Texture.Width, ScreenPicture.Texture.Height));
        Assert.Equal(["red", "blue"], new[] { seen[0], seen[^1] }.Select(p => new[] { p }.Text()));
        Assert.Equal(seen, Screen.Capture());
        var corner = Picture(2, Color.Green, Color.Green);
        // Starts one pixel left of the screen, so the first pixel has no source and stays green;
        // the second gets the red at x = 0.
        corner.ReadPixels(new(-1, 0, 5, 5), 0, 0);
        Assert.Equal("green red", corner.GetPixels().Text());
        Assert.False(RenderTexture.Active);

        Screen.Resize(16, 12);
        game.Step();
        // The rendered size keeps its share of the window: 2 of 8 is a quarter, so 16 by 12 gives
        // 4 by 3.
        Assert.Equal((4, 3), (ScreenPicture.Texture.Width, ScreenPicture.Texture.Height));
    }
}
