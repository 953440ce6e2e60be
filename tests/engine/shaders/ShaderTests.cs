/*
 * Tests shader files from their text to the pixel drawn. Most tests write a small shader, put it
 * in a material, draw with it and compare a pixel as text in bytes, so that 0.2 reads as 51 and 1
 * as 255. A shader that can't be used draws magenta, 255,0,255,255, and faults go to the game's
 * log, which is why several tests end by checking that log. Shader.Globals, Device and Shader.Find
 * are static, so each test opens a game before it touches them and disposes it at the end.
 */
using System;
using System.Linq;
using Engine;
using Tests.engine.templates;
using Xunit;
using static Tests.engine.graphics.Pixels;

namespace Tests.engine.shaders;

public sealed class ShaderTests
{
    /// <summary>Uses everything that a shader file can declare. The tests append the passes.</summary>
    const string File = """
        # A remark before it begins.
        shader "Hidden/All of it"
        _Share    float 0.2
        _Count    int 3
        _Vector   vector 0.2 0.4 0.6 0.8
        _Tint     colour 0.2 0.4 0.6       # opaque
        _Turn     matrix 0 1 0 0  1 0 0 0  0 0 1 0  0 0 0 1
        _Dark     texture black
        _MainTex  texture white
        _Points   vectors 3  0.1 0 0 0  0.2 0 0 0  0.4 0 0 0
        Value     float 0.4
        _Wanted   float                    # by whoever sets it for all
        keywords A, B, C, D, E, F, G, _H_1, _Last

        code {
            uniform vec4 _Unlisted[2];
            vec4 gray(float value) { return vec4(vec3(value), 1.0); } // a brace in a remark: }
        }

        """;

    /// <summary>
    /// With two dollar signs only double braces insert a value, so the single braces stay in the
    /// shader text. The settings land inside the pass, ahead of the fragment block.
    /// </summary>
    static Material Returning(string expression, string settings = "") =>
        new(ShaderOf($$"""{{File}} pass 0 { cull off {{settings}} fragment { return {{expression}}; } }"""));

    [Fact]
    public void Everything_that_a_file_lists_reaches_the_pixel()
    {
        using var game = Game();
        // _Wanted has no value in the file, so the global 0.6 reaches the pixel as 153. _Share has
        // 0.2 there, which wins over the global 1: the row expects 51, not 255. _Unlisted is
        // declared only in the code block, and a global fills it all the same.
        Shader.Globals.SetFloat("_Wanted", 0.6f);
        Shader.Globals.SetFloat("_Share", 1);
        Shader.Globals.SetVectors("_Unlisted", [default, new(0, 0.8f, 0, 0)]);
        (string Expression, string Seen)[] rows =
        [
            ("gray(_Share)", "51,51,51,255"),
            ("gray(float(_Count) / 5.0)", "153,153,153,255"),
            ("_Vector", "51,102,153,204"),
            ("_Tint", "51,102,153,255"),
            ("_Turn * _Vector", "102,51,153,204"),
            ("texture(_Dark, uv) + texture(_MainTex, uv) * 0.4", "102,102,102,255"),
            ("_Dark_ST * 0.2", "51,51,0,0"),
            ("gray(_Points[0].x + _Points[1].x + _Points[2].x + 0.1)", "204,204,204,255"),
            ("gray(Value)", "102,102,102,255"),
            ("gray(_Wanted)", "153,153,153,255"),
            ("gray(_Unlisted[1].y)", "204,204,204,255"),
        ];
        // Each row makes and draws a shader of its own. _Turn swaps x and y, so 0.2 0.4 0.6 0.8
        // comes out as 102,51,153,204. The points give 0.1 + 0.2 + 0.4 + 0.1 = 0.8, or 204.
        Assert.Equal(rows.Select(r => r.Seen), rows.Select(r => Draw(Returning(r.Expression)).Text()));
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Every_shader_knows_camera_scene_and_object()
    {
        using var game = Game(10, 20);
        // Six steps bring Clock.x to 0.2, which its row expects as 51.
        game.Step(6);
        // Nothing is drawn into this texture, and its row expects to read a depth of 1 from it: 1
        // * 0.2 is 51.
        var depth = new RenderTexture(10, 20, 24, RenderTextureFormat.Depth);
        // TargetSize.zw holds one divided by width and height: 2 / 10 = 0.2 is 51, and 2 / 20 =
        // 0.1 is 25.5, which rounds to 26.
        Device.SetTarget(new(10, 20));
        Device.OpaqueDepth = depth;
        // A reference, so the assignments below change the device's own values and not a copy.
        ref var frame = ref Device.Values;
        // GLSL indexes a matrix by column first, so [3][0] is the x of a translation and [3][1]
        // its y. Each of the three matrices moves by another amount, so a mix-up would change the
        // pixel.
        frame.View = Matrix4x4.TRS(new(0.2f, 0, 0), Quaternion.Identity, new(1, 1, 1));
        frame.Projection = Matrix4x4.TRS(new(0, 0.4f, 0), Quaternion.Identity, new(1, 1, 1));
        frame.ViewProjection = Matrix4x4.Identity;
        frame.CameraPosition = new(0.2f, 0.4f, 0.6f, 0);
        // The light meets the normal 0,0,1 head on, so lit gives the full red 0.4 of the light
        // plus the green 0.2 of the ambient light: 102,51,0.
        frame.LightDirection = new(0, 0, 1, 0);
        frame.LightColor = new(0.4f, 0, 0, 0);
        frame.Ambient = new(0, 0.2f, 0, 0);
        frame.FogColor = new(0, 0, 1, 0);
        frame.FogRange = new(-1, 0.5f, 1, 0);
        var o = new ObjectValues
        {
            ToWorld = Matrix4x4.TRS(new(0.6f, 0, 0), Quaternion.Identity, new(4, 4, 4)),
            LightMapIndex = 2,
            LightMapPlace = new(0.2f, 0.4f, 0.6f, 0.8f),
        };
        var block = new PropertyBlock();
        // The last column of the 10 wide target has its centre at 0.9, beyond the 0.5 where the
        // rectangle ends, so inside gives 0 there.
        block.SetVector("_ClipRect", new(-1, -1, 0.5f, 1));
        (string Expression, string Seen)[] rows =
        [
            ("vec4(ViewMatrix[3][0], ProjectionMatrix[3][1], ObjectMatrix[3][0], 1.0)", "51,102,153,255"),
            ("vec4(CameraPosition.xyz, 1.0)", "51,102,153,255"),
            ("vec4(TargetSize.zw * 2.0, 0.0, 1.0)", "51,26,0,255"),
            ("vec4(Clock.x, 0.0, 0.0, 1.0)", "51,0,0,255"),
            ("vec4(lit(vec3(0.0, 0.0, 1.0)), 1.0)", "102,51,0,255"),
            ("vec4(fogged(vec3(1.0, 0.0, 0.0)), 1.0)", "128,0,128,255"),
            ("LightMapPlace", "51,102,153,204"),
            ("gray(LightMapIndex / 5.0)", "102,102,102,255"),
            ("texture(LightMap, uv2)", "255,255,255,255"),
            ("gray(texture(OpaqueDepth, uv).r * 0.2)", "51,51,51,255"),
            ("gray(inside(_ClipRect))", "0,0,0,255"),
        ];
        var quad = Quad();
        Assert.Equal(rows.Select(r => r.Seen), rows.Select(r =>
        {
            // Use comes before Draw, because it selects the program, the block and the object's
            // values that the draw call then works with.
            Device.Use(Returning(r.Expression), 0, block, DrawKind.Mesh, o);
            quad.Draw(0, 6);
            return Read(RenderTexture.Active)[^1].Text();
        }));
        Assert.Empty(game.Log);
    }

    /// <summary>
    /// Two triangles that cover the square from -1 to 1, with positions alone. Scaled by 4 and
    /// moved by 0.6 it spans -3.4 to 4.6 across, so it still fills the target.
    /// </summary>
    static Geometry Quad()
    {
        var quad = new Geometry();
        quad.Set<Vector3>(VertexPart.Position, [new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)]);
        quad.SetIndices([0, 1, 2, 0, 2, 3]);
        return quad;
    }

    [Fact]
    public void Passes_have_their_own_settings_and_gaps_copy()
    {
        using var game = Game();
        // The carried value is set in the vertex block and read in the fragment block. It is
        // multiplied by 0, so it has to compile but doesn't change the colour.
        var material = new Material(ShaderOf(File + """
            pass 0 { fragment { return vec4(0.2, 0.0, 0.0, 1.0); } }
            pass 3 { blend add
                     mask gb
                     carry vec2 turned
                     vertex { turned = uv.yx; }
                     fragment { return vec4(0.2, 0.2, turned.x * 0.0 + 0.2, 1.0); } }
            pass 6 { blend add  fragment { return vec4(0.2, 0.0, 0.0, 1.0); } }
            """));
        // Counts the passes that are declared, not the highest number, which is 6.
        Assert.Equal(3, material.PassCount);
        // Pass 3 adds only green and blue, so red stays 0 on black. Pass 2 lies in a gap and
        // copies the picture. With -1 the declared passes run in order and the gaps are left out:
        // 51,0,0, then 51,51,51, then 102,51,51. A copy in between would bring in the picture's
        // 10,20,30.
        Assert.Equal(["51,0,0,255", "0,51,51,255", "51,0,0,255", "10,20,30,255", "102,51,51,255"],
            new[] { 0, 3, 6, 2, -1 }.Select(pass => Draw(material, pass, Picture(1, new Color32(10, 20, 30)), Color.Black).Text()));
    }

    [Fact]
    public void Keywords_are_compiled_for_each_set_when_first_needed()
    {
        using var game = Game();
        // The blank line at the end puts a line break after the last #endif. Without it the
        // semicolon that Returning appends would stand on the directive's line.
        var material = Returning("""
            vec4(0.0, 0.0, 0.0, 1.0)
            #ifdef A
            + vec4(0.2, 0.0, 0.0, 0.0)
            #endif
            #ifdef _Last
            + vec4(0.0, 0.4, 0.0, 0.0)
            #endif

            """);
        var before = Shader.Compiled;
        Assert.Equal("0,0,0,255", Draw(material).Text());
        material.EnableKeyword("A");
        Assert.Equal("51,0,0,255", Draw(material).Text());
        material.EnableKeyword("_Last");
        // The shader doesn't list this keyword, so it must neither change the pixel nor count as a
        // set of its own.
        material.EnableKeyword("Unknown");
        Assert.Equal("51,102,0,255", Draw(material).Text());
        material.DisableKeyword("A");
        Assert.Equal("0,102,0,255", Draw(material).Text());
        material.EnableKeyword("A");
        Draw(material);
        // The sets are none, A, A with _Last, and _Last alone. The last draw returns to A with
        // _Last, which is already compiled.
        Assert.Equal(4, Shader.Compiled - before);
    }

    [Fact]
    public void A_skinned_mesh_follows_its_bones()
    {
        using var game = Game();
        var target = new RenderTexture(4, 1);
        Device.SetTarget(target);
        Device.Values.ViewProjection = Matrix4x4.Identity;
        var mesh = new Geometry();
        // The first quarter of the target; three quarters of its weight follow the second bone.
        mesh.Set<Vector3>(VertexPart.Position, [new(-1, -1, 0), new(-1, 1, 0), new(-0.5f, 1, 0), new(-0.5f, -1, 0)]);
        // Bone 1 is named twice, with 0.25 + 0.5 = 0.75, and bone 0 has the other 0.25. Weights
        // for the same bone must add up.
        mesh.Set<Vector4>(VertexPart.Weights, [.. Enumerable.Repeat(new Vector4(0.25f, 0.25f, 0.5f, 0), 4)]);
        mesh.Set<Vector4>(VertexPart.Bones, [.. Enumerable.Repeat(new Vector4(1, 0, 1, 0), 4)]);
        mesh.SetIndices([0, 1, 2, 0, 2, 3]);
        Matrix4x4 Moved(float x) => Matrix4x4.TRS(new(x, 0, 0), Quaternion.Identity, new(1, 1, 1));
        // Fills the start of the buffer, so that the mesh's bones don't begin at 0. If FirstBone
        // were ignored, this matrix would throw the mesh off the target.
        BoneBuffer.Write([Moved(9)]);
        // 0.75 * 2/3 = 0.5, a quarter of the width from -1 to 1, so the mesh moves by exactly one
        // of the four pixels.
        var o = new ObjectValues { FirstBone = BoneBuffer.Write([Moved(0), Moved(2 / 3f)]) };

        var material = new Material(ShaderOf("shader \"White\"\npass 0 {\n fragment { return color; } }"));
        Assert.True(Device.Use(material, 0, null, DrawKind.Skinned, o));
        mesh.Draw(0, 6);

        Assert.Equal("clear white clear clear", Read(target).Text());
    }

    /// <summary>
    /// The last two texts fail in the GLSL itself. Only the start of their message is compared,
    /// since the line must be one of the shader file while the wording after it is the compiler's.
    /// </summary>
    [Theory]
    [InlineData("", "test.shader:1: expected: shader \"Name\"")]
    [InlineData("shader \"A\"\n_Size  rope 1\npass 0 { fragment { return color; } }",
        "test.shader:2: _Size: expected float, int, vector, colour, matrix, texture or vectors, found \"rope\"")]
    [InlineData("shader \"A\"\n\npass 0 { fragment { return color; }", "test.shader:3: the pass has no end")]
    [InlineData("shader \"A\"\npass 0 {\n  fragment {\n    return nothing;\n  }\n}", "test.shader:4: ")]
    [InlineData("shader \"A\"\npass 0 {\n  vertex { position = 1; }\n  fragment { return color; }\n}", "test.shader:3: ")]
    public void A_fault_is_told_once_with_its_line_and_shows(string text, string told)
    {
        using var game = Game();
        var shader = ShaderOf(text);
        var material = new Material(shader);
        Assert.Equal("255,0,255,255", Draw(material).Text());
        // The second draw must not log again: Assert.Single below fails on a second entry.
        Assert.Equal("255,0,255,255", Draw(material).Text());
        Assert.False(shader.IsSupported);
        Assert.Contains("Error", material.Shader.Name);
        Assert.StartsWith(told, Assert.Single(game.Log).Text);
    }

    [Fact]
    public void A_damaged_asset_is_found_by_its_name_and_leaves_the_others_alone()
    {
        using var game = Game();
        var damaged = new Shader();
        ((IPackedAsset)damaged).Load(new("Town/Flag.shader", "shader \"Town/Flag\"\n_Wind rope"u8.ToArray(), []));
        // A file with a fault on its second line still registers, so a search gives this very
        // object and not null.
        Assert.Same(damaged, Shader.Find("Town/Flag"));
        // Materials without a shader still get the error shader.
        Assert.Equal("255,0,255,255", Draw(new((Shader?)null)).Text());
    }

    [Fact]
    public void A_material_finds_its_shader_when_that_arrives()
    {
        using var game = Game();
        // The material refers to its shader by name only, and no shader of that name is loaded
        // yet.
        var tree = new DraftTree { Records = { Packed.Record<Material>(("shader", "Town/Flag")) } };
        var material = (Material)AwaitedAssets.Empty(typeof(Material))!;
        material.State = EngineObject.Life.Alive;
        ((IPackedAsset)material).Load(new("Flag.mat", Packed.Bytes(tree), []));
        Assert.Equal("255,0,255,255", Draw(material).Text());
        // The missing shader is reported at most once, however often the material is drawn.
        Assert.Equal("255,0,255,255", Draw(material).Text());
        Assert.Contains("Town/Flag", Assert.Single(game.Log).Text);
        var flag = "shader \"Town/Flag\"\npass 0 { fragment { return color; } }"u8.ToArray();
        ((IPackedAsset)new Shader()).Load(new("Town/Flag.shader", flag, []));
        // Nothing is assigned to the material again. It finds the shader by name once that is
        // loaded, and the default colour draws white.
        Assert.Equal("255,255,255,255", Draw(material).Text());
    }

    [Fact]
    public void A_missing_shader_reads_as_an_error()
    {
        using var game = Game();
        Assert.Null(Shader.Find("engine/copy"));
        // The constructor takes the null that Find gives, and Shader then returns the error
        // shader, so its name can be read.
        var material = new Material(Shader.Find("engine/copy"));
        Assert.Contains("Error", material.Shader.Name);
        Assert.Equal("255,0,255,255", Draw(material).Text());
    }

    [Fact]
    public void The_shaders_that_come_with_the_engine_compile_for_every_use()
    {
        using var game = Game();
        var shaders = ShaderLibrary.Names.Select(Shader.Find).ToArray();
        // An empty list would pass the loops below without compiling anything.
        Assert.NotEmpty(shaders);
        // Each pass is compiled for each kind of draw, once without keywords and once with all:
        // nine keywords give (1 << 9) - 1 = 511. The programs themselves aren't looked at, as a
        // fault shows in the log.
        foreach (var shader in shaders)
            foreach (var pass in shader!.Passes)
                foreach (var kind in Enum.GetValues<DrawKind>())
                    foreach (var keywords in new[] { 0ul, (1ul << shader.Source.Keywords.Count) - 1 })
                        shader.ProgramFor(pass, keywords, kind);
        Assert.Empty(game.Log);
    }
}
