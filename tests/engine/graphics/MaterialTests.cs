/*
 * Checks where a shader's values come from, what a Material keeps when its shader changes or it is
 * copied, and how a PropertyBlock is reused. The first test draws quads and reads a pixel, since
 * only the drawn colour shows which source won. The others read the values back from the objects
 * themselves.
 */
using System;
using System.Linq;
using Engine;
using Xunit;
using static Tests.engine.graphics.Pixels;

namespace Tests.engine.graphics;

public sealed class MaterialTests
{
    /// <summary>
    /// Each source has its own red, so the pixel names the winner: 51 for the block, 102 for the
    /// material, 153 for the globals. The shader's own 0.8 gives 204.
    /// </summary>
    static readonly Color s_block = new(0.2f, 0, 0), s_own = new(0.4f, 0, 0), s_global = new(0.6f, 0, 0);

    /// <summary>
    /// The block goes before the material, then comes the default listed in the shader, then the
    /// global value. A listed name without a default lets the global value through. If nothing is
    /// set, a colour is all zero and a texture is white.
    /// </summary>
    [Theory]
    [InlineData("_Listed colour 0.8 0 0", true, true, true, "51,0,0,255")]
    [InlineData("_Listed colour 0.8 0 0", false, true, true, "102,0,0,255")]
    [InlineData("_Listed colour 0.8 0 0", false, false, true, "204,0,0,255")]
    [InlineData("_Listed colour", false, false, true, "153,0,0,255")]
    [InlineData("_Listed colour", false, false, false, "0,0,0,0")]
    [InlineData("code { uniform vec4 _Listed; }", true, true, true, "51,0,0,255")]
    [InlineData("code { uniform vec4 _Listed; }", false, true, true, "102,0,0,255")]
    [InlineData("code { uniform vec4 _Listed; }", false, false, true, "153,0,0,255")]
    [InlineData("_Listed texture black", true, true, true, "51,0,0,255")]
    [InlineData("_Listed texture black", false, true, true, "102,0,0,255")]
    [InlineData("_Listed texture black", false, false, true, "0,0,0,255")]
    [InlineData("_Listed texture", false, false, true, "153,0,0,255")]
    [InlineData("_Listed texture", false, false, false, "255,255,255,255")]
    public void A_value_comes_from_block_material_shader_or_all(string listed, bool inBlock, bool inMaterial, bool forAll, string seen)
    {
        using var game = Game();
        var isTexture = listed.Contains("texture");
        var value = isTexture ? "texture(_Listed, uv)" : "_Listed";
        var material = new Material(ShaderOf($$"""
            shader "Value"
            {{listed}}
            pass 0 { cull off fragment { return {{value}}; } }
            """));
        var block = new PropertyBlock();
        if (inMaterial) Set(material.Values, s_own);
        if (inBlock) Set(block, s_block);
        if (forAll) Set(Shader.Globals, s_global);

        var target = new RenderTexture(1, 1);
        Device.SetTarget(target);
        // With the identity, corners from -1 to 1 cover the whole target.
        Device.Values.ViewProjection = Matrix4x4.Identity;
        // The first quad is covered by the second; none of its values may be left.
        foreach (var with in new[] { new PropertyBlock(), block })
        {
            StreamedQuads.Use(material, null, with, new());
            var corners = StreamedQuads.Add(1);
            // Goes round the square: (-1, -1), (-1, 1), (1, 1), (1, -1).
            for (var i = 0; i < 4; i++) corners[i] = new() { Position = new(i < 2 ? -1 : 1, i is 0 or 3 ? -1 : 1, 0) };
        }
        Assert.Equal(seen, Read(target).Single().Text());

        // A texture is one pixel of the same colour, so both kinds of value expect the same
        // numbers.
        void Set(PropertyBlock values, Color color)
        {
            if (isTexture) values.SetTexture("_Listed", Picture(1, color));
            else values.SetColor("_Listed", color);
        }
    }

    [Fact]
    public void A_material_keeps_its_values_whatever_its_shader_knows()
    {
        var first = ShaderOf("""
            shader "First"
            _Gloss float 0.5
            _MainTex texture
            queue transparent
            keywords A
            pass 0 { fragment { return color; } }
            """);
        var second = ShaderOf("""
            shader "Second"
            _Glow float
            queue opaque+5
            pass 0 { fragment { return color; } }
            pass 2 { fragment { return color; } }
            """);
        var material = new Material(first) { MainTextureScale = new(2, 3) };
        Assert.Equal((0.5f, 3000, 1), (material.GetFloat("_Gloss"), material.Queue, material.PassCount));
        Assert.True(material.Has("_Gloss"));

        material.SetInt("_Gloss", 2);
        // The first shader doesn't list _Glow, yet the value must be there once the second one is
        // set.
        material.SetFloat("_Glow", 7);
        material.EnableKeyword("A");
        material.Shader = second;

        // The queue follows the new shader, opaque being 2000, plus 5. Passes 0 and 2 count as
        // two, although the number 1 is left out.
        Assert.Equal((2f, 7f, 2005, 2), (material.GetFloat("_Gloss"), material.GetFloat("_Glow"), material.Queue, material.PassCount));
        // Has goes by what the shader lists, so it is false even though GetFloat still finds the
        // 2.
        Assert.False(material.Has("_Gloss"));
        // The texture's scale is in x and y, its offset in z and w.
        Assert.Equal(new Vector4(2, 3, 0, 0), material.GetVector("_MainTex_ST"));

        // A queue set on the material replaces the shader's 2005, and the copies must take it
        // over.
        material.Queue = 10;
        material.SetMatrix("_Turn", Matrix4x4.TRS(new(1, 2, 3), Quaternion.Identity, new(1, 1, 1)));
        material.SetTexture("_MainTex", Texture2D.Black);
        foreach (var copy in new[] { new Material(material), SceneObject.Copy(material) })
        {
            // Changes the original after both copies were made; they must stay at 7.
            material.SetFloat("_Glow", 8);
            Assert.Equal((second, 10, 7f), (copy.Shader, copy.Queue, copy.GetFloat("_Glow")));
            // Row 2 of column 3 is the z of the translation (1, 2, 3).
            Assert.Equal(3, copy.GetMatrix("_Turn")[2, 3]);
            Assert.Equal((Texture2D.Black, new Vector2(2, 3), true), (copy.MainTexture, copy.MainTextureScale, copy.IsKeywordOn("A")));
            // Set back, so that the 8 is a change again in the round for the second copy.
            material.SetFloat("_Glow", 7);
        }
    }

    [Fact]
    public void A_block_is_filled_again_and_again()
    {
        var block = new PropertyBlock();
        block.SetVectors("_Points", [new(1, 0, 0, 0), new(2, 0, 0, 0)]);
        block.SetFloat("_A", 1);
        var other = new PropertyBlock();
        other.CopyFrom(block);
        // The shorter array replaces the longer one as a whole, while the copy made before keeps
        // its two points.
        block.SetVectors("_Points", [new(3, 0, 0, 0)]);
        Assert.Equal((2, 1f, 0f), (other.GetVectors("_Points").Length, other.GetFloat("_A"), other.GetFloat("_B")));
        Assert.Equal(3, Assert.Single(block.GetVectors("_Points")).x);
        var before = GC.GetAllocatedBytesForCurrentThread();
        // Switches between two points and one. Both lengths were set before the count started, so
        // the block has to reuse its storage whether the array grows or shrinks.
        for (var i = 0; i < 1000; i++) block.SetVectors("_Points", i % 2 == 0 ? [new(1, 0, 0, 0), new(2, 0, 0, 0)] : [new(3, 0, 0, 0)]);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // Copying an empty block removes what was there instead of adding to it, so _A reads as 0
        // again.
        other.CopyFrom(new());
        Assert.True(other.IsEmpty);
        Assert.Equal(0, other.GetFloat("_A"));
    }
}
