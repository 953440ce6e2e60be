/*
 * Tests that streamed quads are batched without changing what covers what. Quads go to a target
 * four pixels wide, and the draw counter and the final pixels are compared. The target and the
 * view projection must be set before the first quad.
 */
using Engine;
using Xunit;
using static Tests.engine.graphics.Pixels;

namespace Tests.engine.graphics;

public sealed class StreamedQuadsTests
{
    [Fact]
    public void Equal_neighbours_join_and_everything_keeps_its_order()
    {
        using var game = Game();
        var target = new RenderTexture(4, 1);
        Device.SetTarget(target);
        Device.Values.ViewProjection = Matrix4x4.Identity;
        var material = DefaultMaterials.Sprite;
        var other = new Material(DefaultMaterials.Sprite);
        var shade = new PropertyBlock();
        shade.SetColor("_Color", Color.Blue);
        var before = target.Draws;

        // These two share material, texture and block, so they wait as one draw and the counter
        // stands still.
        Add(0, 4, Color.Red, material);
        Add(0, 1, Color.Green, material);
        Assert.Equal(before, target.Draws);
        Add(1, 1, Color.White, material, texture: Texture2D.Black);
        Add(2, 1, Color.White, other, block: shade);
        Add(2, 1, Color.White, other);
        // A picture drawn in between covers what came before, and not what follows.
        Graphics.Blit(Texture2D.White, target, new(ShaderOf("""
            shader "Third"
            pass 0 { fragment { if (uv.x < 0.5 || uv.x > 0.75) discard; return vec4(1.0, 0.0, 1.0, 1.0); } }
            """)));
        Add(3, 1, Color.Blue, material);

        Assert.Equal("green black magenta blue", Read(target).Text());
        // One joined pair, one quad with a texture, one with a block, one without, the blit and
        // the last quad make six.
        Assert.Equal(6, target.Draws - before);
    }

    static void Add(int left, int width, Color color, Material material, Texture? texture = null, PropertyBlock? block = null)
    {
        StreamedQuads.Use(material, texture, block, new());
        var corners = StreamedQuads.Add(1);
        for (var i = 0; i < 4; i++)
        {
            // Corners run lower left, upper left, upper right, lower right; x / 2 - 1 maps pixels
            // 0 to 4 onto -1 to 1.
            var x = i < 2 ? left : left + width;
            corners[i] = new() { Position = new(x / 2f - 1, i is 0 or 3 ? -1 : 1, 0), Color = color };
        }
    }
}
