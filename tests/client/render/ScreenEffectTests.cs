/*
 * Checks the ScreenEffect components and their shaders by drawing frames on a stage of 64 by 32
 * pixels, then comparing pictures or reading the values an effect gave its material. Add puts an
 * effect on a camera with its shader and settings, and MaterialOf reads its material back; both
 * reach non-public fields of ScreenEffect by name, so renaming those breaks the tests only when
 * they run. Effects draw one by one or as a chain, depending on the static
 * ScreenEffect.IsActivated and on each effect's m_CompatibleMode, so tests about chains set these
 * themselves. Probe is an effect that records what a chain hands to it.
 */
using System;
using System.IO;
using System.Linq;
using System.Reflection;
using Engine;
using Engine.UI;
using Tests.engine.graphics;
using Tests.engine.rendering;
using Veltra;
using Xunit;

namespace Tests;

/// <summary>The effects on a camera's whole picture, with the sample's shaders.</summary>
public sealed class ScreenEffectTests : IDisposable
{
    const BindingFlags Hidden = BindingFlags.Instance | BindingFlags.NonPublic;

    /// <summary>
    /// Not readonly, because one test disposes of the stage and puts a new one here. Dispose then
    /// ends whichever is current.
    /// </summary>
    Stage _stage = new(64, 32);

    public void Dispose() => _stage.Dispose();

    static Shader ShaderOf(string look) =>
        Pixels.ShaderOf(File.ReadAllText(Path.Combine(SamplePackage.Source, "art/Resources/Looks", look + ".shader")));

    /// <summary>
    /// The camera's object is off while the effect is added, so the effect is first enabled with
    /// its shader and settings in place. An empty look leaves the shader unset, for Probe and for
    /// the test of a missing shader.
    /// </summary>
    static T Add<T>(Camera camera, string look, Action<T>? set = null) where T : ScreenEffect, new()
    {
        camera.Object.SetActive(false);
        var effect = camera.Object.Add<T>();
        // The field is asked of ScreenEffect itself, since reflection on a derived type doesn't
        // return private fields of its base.
        if (look.Length > 0) typeof(ScreenEffect).GetField("_shader", Hidden)!.SetValue(effect, ShaderOf(look));
        set?.Invoke(effect);
        camera.Object.SetActive(true);
        return effect;
    }

    /// <summary>
    /// Callers draw a frame first, so that the effect has made its material and passed its settings
    /// on.
    /// </summary>
    static Material MaterialOf(ScreenEffect effect) => (Material)typeof(ScreenEffect).GetField("m_Material", Hidden)!.GetValue(effect)!;

    /// <summary>A picture without any symmetry.</summary>
    static void Paint()
    {
        Stage.Sprite(new(200, 60, 40), -32, -16, 40, 20);
        Stage.Sprite(new(40, 90, 220), -10, 0, 30, 9);
        Stage.Sprite(new(250, 240, 200), 14, -12, 6, 6);
    }

    /// <summary>
    /// Each colour channel may differ by one step for rounding: 100 against 101 passes, 100 against
    /// 102 fails. Alpha isn't compared.
    /// </summary>
    static void AssertSame(Color32[] expected, Color32[] found)
    {
        foreach (var (a, b) in expected.Zip(found))
            Assert.InRange(Math.Max(Math.Abs(a.r - b.r), Math.Max(Math.Abs(a.g - b.g), Math.Abs(a.b - b.b))), 0, 1);
    }

    /// <summary>
    /// Each name is a shader file in the Looks folder. A new shader is tested only once its name is
    /// added here.
    /// </summary>
    public static TheoryData<string> Looks => ["Grading", "Colorize", "Main", "Radial", "Lens", "Vignette"];

    [Theory]
    [MemberData(nameof(Looks))]
    public void Every_value_and_keyword_of_a_shader_changes_the_picture(string look)
    {
        var shader = ShaderOf(look);
        var properties = shader.Source.Properties;
        // The first picture is the source of each draw. The second and third are what a texture
        // property holds at setting 1 and at setting 2.
        Texture2D[] pictures = [Painted(1), Painted(2), Painted(3)];
        var target = new RenderTexture(8, 8);

        static Texture2D Painted(int seed) => Pixels.Picture(8, [.. Enumerable.Range(0, 64).Select(i => Shade(i * seed))]);
        // Each channel stays between 60 and 209, away from black and white, where a change could
        // be cut off. For i = 5 the remainders are 35, 115 and 55, which gives (95, 175, 115).
        static Color32 Shade(int i) => new((byte)(60 + i * 37 % 150), (byte)(60 + i * 53 % 150), (byte)(60 + i * 71 % 150));

        void Set(Material material, ShaderSource.Property property, int setting)
        {
            if (property.Kind == ShaderSource.Kind.Texture) material.SetTexture(property.Id, pictures[setting]);
            else
            {
                // Setting 1 already moves a value off its default, in x by 0.11, and setting 2 by
                // 0.22. A strength whose default is zero thus can't hide the other values that
                // depend on it.
                var change = new Vector4(0.11f, 0.07f, 0.05f, 0.13f) * setting;
                material.SetVector(property.Id, shader.Source.Defaults.GetVector(property.Id) + change);
            }
        }

        Color32[] Draw(int pass, string? keyword, ShaderSource.Property? changed)
        {
            // A new material for each draw keeps values and keywords of one draw out of the next.
            // With null for the changed property this draws the picture to compare with.
            var material = new Material(shader);
            foreach (var property in properties) Set(material, property, property == changed ? 2 : 1);
            if (keyword is not null) material.EnableKeyword(keyword);
            Graphics.Blit(pictures[0], target, material, pass);
            return Pixels.Read(target);
        }

        var passes = Enumerable.Range(0, ShaderSource.MostPasses).Where(shader.HasPass).ToArray();
        // Null stands for no keyword. Keywords are tried one at a time, not in combination.
        string?[] keywords = [null, .. shader.Source.Keywords];
        // One pair of keyword and pass in which the picture changes is enough for a property.
        // _MainTex is left out, as a blit hands its source over under that name.
        Assert.All(properties.Where(p => p.Name != "_MainTex"), property =>
            Assert.Contains(keywords, k => passes.Any(pass => !Draw(pass, k, null).SequenceEqual(Draw(pass, k, property)))));
        Assert.All(shader.Source.Keywords, keyword =>
            Assert.Contains(passes, pass => !Draw(pass, null, null).SequenceEqual(Draw(pass, keyword, null))));
        Assert.Empty(_stage.Game.Complaints);
    }

    [Fact]
    public void At_rest_an_effect_leaves_the_picture_as_it_is()
    {
        Paint();
        var plain = _stage.Frame();
        var camera = _stage.Camera;
        // These are functions so that each effect is added only in its turn and destroyed before
        // the next. Effects added without settings must be neutral by their defaults; the others
        // get the values that cancel them out.
        foreach (var add in (Func<ScreenEffect>[])[
            () => Add<ScreenColorGrading>(camera, "Grading"),
            () => Add<ScreenColorize>(camera, "Colorize"),
            () => Add<ScreenColorize>(camera, "Colorize", e => e.Contrast = 1),
            () => Add<ScreenMain>(camera, "Main", e =>
            {
                e.ColorSuppress = 1;
                e.GlowIntensity = 0;
            }),
            () => Add<ScreenRadialBlur>(camera, "Radial", e => e.m_BlurRadius = default),
            () => Add<ScreenLensDistortionBlur>(camera, "Lens", e =>
            {
                e.m_Distortion = 0;
                e.m_CubicDistortion = 0;
                e.m_Scale = 1;
            }),
            () => Add<ScreenVignetting>(camera, "Vignette", e => e.VignettePower = 0)])
        {
            var effect = add();
            AssertSame(plain, _stage.Frame());
            SceneObject.DestroyNow(effect);
        }
        Assert.Empty(_stage.Game.Complaints);
    }

    [Fact]
    public void Without_a_shader_it_says_so_once_and_the_picture_passes()
    {
        Paint();
        var plain = _stage.Frame();
        // An empty look leaves the effect without a shader. Two frames are drawn below, yet a
        // single error may be logged.
        Add<ScreenVignetting>(_stage.Camera, "");
        Assert.Equal(plain, _stage.Frame());
        Assert.Equal(plain, _stage.Frame());
        Assert.StartsWith("Missing shader in ", Assert.Single(_stage.Game.Errors));
    }

    [Fact]
    public void Lookup_keywords_follow_the_tables_and_their_blends()
    {
        var effect = Add<ScreenColorize>(_stage.Camera, "Colorize");
        var table = Pixels.Picture(1, Color.Red);
        // A row holds: first table set, second table set, LookupBlend, LookupDualBlend, keyword.
        // Without the second table its blend is ignored, so (1, 0.5) gives _LUT_SINGLE. With both
        // tables a dual blend of 1 leaves one table to read, so (0.5, 1) gives _LUT_SINGLE_BLEND.
        // A LookupBlend of 0 needs no keyword at all.
        foreach (var (single, dual, blend, dualBlend, expected) in ((bool, bool, float, float, string)[])
            [
                (false, false, 1, 0, ""), (true, false, 0, 0, ""),
                (true, false, 0.5f, 0, "_LUT_SINGLE_BLEND"), (true, false, 0.7f, 0, "_LUT_SINGLE_BLEND"),
                (true, false, 1, 0.5f, "_LUT_SINGLE"), (true, true, 1, 0.5f, "_LUT_DUAL"), (true, true, 0.5f, 0.5f, "_LUT_DUAL_BLEND"),
                (true, true, 0.5f, 1, "_LUT_SINGLE_BLEND"), (true, true, 0, 1, ""),
            ])
        {
            effect.LookupSingleTexture = single ? table : null;
            effect.LookupDualTexture = dual ? table : null;
            effect.LookupBlend = blend;
            effect.LookupDualBlend = dualBlend;
            _stage.Frame();
            // The same effect serves all rows, so a keyword left on from the row before would show
            // up here.
            Assert.Equal(expected, string.Join(' ', MaterialOf(effect).Keywords));
        }
    }

    /// <summary>
    /// Expected values are those found in the material after one frame. For _BloomRange, 0.25 to
    /// 0.75 becomes a scale of 1 / (0.75 - 0.25) = 2 and an offset of -0.25 * 2 = -0.5, which maps
    /// 0.25 to 0 and 0.75 to 1.
    /// </summary>
    [Fact]
    public void Effects_tell_their_shaders_what_they_are_set_to()
    {
        var camera = _stage.Camera;
        var table = Pixels.Picture(1, Color.Red);
        (ScreenEffect Effect, string Value, Vector4 Expected)[] cases =
        [
            (Add<ScreenColorGrading>(camera, "Grading", e =>
            {
                e.LookUpTex1 = table;
                e.LookUpTex2 = table;
                e.BlendAmount1 = 0.5f;
                e.BlendAmount2 = 0.3f;
            }), "_BlendAmount3", new(0.2f, 0, 0, 0)),
            (Add<ScreenColorize>(camera, "Colorize", e =>
            {
                e.LookupSingleTexture = table;
                e.LookupDualTexture = table;
                // The dual blend divides the share of the tables: 0.5 * (1 - 0.2) = 0.4 and 0.5 *
                // 0.2 = 0.1, the last two expected numbers.
                e.LookupBlend = 0.5f;
                e.LookupDualBlend = 0.2f;
            }), "_LUT_Param", new(0.5f, 0.5f, 0.4f, 0.1f)),
            (Add<ScreenColorize>(camera, "Colorize", e =>
            {
                // A contrast of 2 around the middle adds 0.5 - 0.5 * 2 = -0.5, and the brightness
                // brings that to -0.4. The fade adds 0.5 * 1 to red only, which ends at 0.1.
                e.Contrast = 2;
                e.Brightness = 0.1f;
                e.FadeIntensity = 0.5f;
                e.FadeColor = new(1, 0, 0);
            }), "_SimpleControlAdd", new(0.1f, -0.4f, -0.4f, 0)),
            (Add<ScreenMain>(camera, "Main", e => e.DownSampleRatio = 0.25f), "_DownSampleSize", new(0.375f, 0.5f, -1, 0)),
            (Add<ScreenMain>(camera, "Main", e => e.BlurIntensityFar3 = 4), "_BloomTintB", Vector4.One * 0.5f),
            (Add<ScreenMain>(camera, "Main", e => e.BloomRange = new(0.25f, 0.75f)), "_BloomRange", new(2, -0.5f, 0, 0)),
            (Add<ScreenLensDistortionBlur>(camera, "Lens", e => e.m_Quality = ScreenLensDistortionBlur.QualityPreset.Low),
                "_Params", new(4, 0.05f, 0.05f, 0.8f)),
        ];
        var radial = Add<ScreenRadialBlur>(camera, "Radial");
        _stage.Frame();
        Assert.All(cases, c => Assert.InRange((MaterialOf(c.Effect).GetVector(c.Value) - c.Expected).Length, 0, 0.0001f));
        // The blurred texture is an eighth of the stage's width: 64 / 8 = 8.
        Assert.Equal(8, MaterialOf(radial).GetTexture("_BluredTex")!.Width);
    }

    [Fact]
    public void A_new_material_gets_the_keywords_again()
    {
        Paint();
        ScreenEffect.IsActivated = true;
        var effect = Add<ScreenMain>(_stage.Camera, "Main", e =>
        {
            e.m_Satration = 1;
            e.EmphasisEmission = true;
        });
        var first = _stage.Frame();
        // Switching the effect off and on has to bring back the same picture, keywords included.
        // The check in between proves that the effect is visible at all.
        effect.Enabled = false;
        Assert.NotEqual(first, _stage.Frame());
        effect.Enabled = true;
        Assert.Equal(first, _stage.Frame());
    }

    [Fact]
    public void The_main_effect_draws_pictures_of_any_size_and_returns_its_textures()
    {
        var effect = Add<ScreenMain>(_stage.Camera, "Main", e =>
        {
            e.BloomMerge = true;
            // A range of no width is the edge case of the scale 1 / (most - least), whose divisor
            // is zero here.
            e.BloomRange = default;
            e.ColorSuppress = 0;
        });
        // One normal frame lets the effect set itself up before DoScreenEffect is called directly,
        // without a camera.
        _stage.Frame();
        // One pixel can't be halved any further, and the long narrow size reaches that limit in
        // one direction long before the other.
        foreach (var (width, height) in ((int, int)[])[(1, 1), (7, 200), (300, 180)])
        {
            var (source, target) = (new RenderTexture(width, height), new RenderTexture(width, height));
            Graphics.Blit(Texture2D.White, source);
            AssertTexturesReturn(() =>
            {
                foreach (var view in Enum.GetValues<ScreenMain.EDebugView>())
                {
                    effect.DebugView = view;
                    effect.DoScreenEffect(source, target, null);
                }
            });
        }
        Assert.Empty(_stage.Game.Complaints);
    }

    /// <summary>The device numbers its textures: each that isn't returned to the pool makes the next number rise.</summary>
    static void AssertTexturesReturn(Action draw)
    {
        // The first draw may fill the pool, so the number is taken after it. The two draws that
        // follow must manage with the textures already there.
        draw();
        var before = NextNumber();
        draw();
        draw();
        // NextNumber may create a texture itself.
        Assert.InRange(NextNumber(), before, before + 1);

        static uint NextNumber()
        {
            var number = Device.GL.GenTexture();
            Device.GL.DeleteTexture(number);
            // These calls go past Device, so the bindings it has noted can no longer be relied on.
            Device.ForgetBindings();
            return number;
        }
    }

    /// <summary>
    /// Cases: one camera on the screen, two cameras on top of each other, and one camera with a
    /// texture of its own, with and without a depth buffer.
    /// </summary>
    [Theory]
    [InlineData(false, null)]
    [InlineData(true, null)]
    [InlineData(false, 24)]
    [InlineData(false, 0)]
    public void A_chain_draws_what_its_effects_draw_alone(bool stacked, int? ownDepth)
    {
        Paint();
        var camera = _stage.Camera;
        var own = ownDepth is { } depth ? new RenderTexture(64, 32, depth) : null;
        if (own) camera.TargetTexture = own;
        if (stacked)
        {
            // Masks are bits: 1 is layer 0 and 2 is layer 1. The first camera keeps the painted
            // sprites, the second draws only the new one.
            camera.CullingMask = 1;
            Stage.Sprite(new(90, 200, 90), -20, -14, 50, 8).Object.Layer = 1;
            // From here on the variable means the upper camera, so the effects go there. It is
            // drawn later and clears only depth, which keeps the lower camera's picture beneath it
            // for the effects to work on.
            camera = Stage.Look(32);
            camera.Depth = 1;
            camera.ClearFlags = ClearFlags.Depth;
            camera.CullingMask = 2;
        }
        // The red badge in the middle belongs to the canvas and must stay pure red, whatever the
        // effects do to the camera's picture.
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        ScreenParts.Place<Image>(canvas, "badge", 8, 8).Color = Color.Red;

        Color32[] Shown()
        {
            var screen = _stage.Frame();
            Assert.Equal("255,0,0,255", screen[16 * 64 + 32].Text());
            // With a texture of its own the camera's picture is read from there, while the badge
            // is still looked for on the screen.
            return own ? Pixels.Read(own) : screen;
        }

        (Color32[] Both, Color32[] Second) Draw(bool chained)
        {
            ScreenEffect.IsActivated = chained;
            ScreenEffect[] effects =
            [
                Add<ScreenColorize>(camera, "Colorize", e =>
                {
                    e.m_Satration = 0.8f;
                    e.m_CompatibleMode = !chained;
                }),
                Add<ScreenVignetting>(camera, "Vignette", e => e.m_CompatibleMode = !chained),
            ];
            var both = Shown();
            AssertTexturesReturn(() => _stage.Frame());
            // With the first effect off, the second must draw as it would alone, also when it was
            // part of a chain.
            effects[0].Enabled = false;
            var second = Shown();
            foreach (var effect in effects) SceneObject.DestroyNow(effect);
            return (both, second);
        }

        var plain = Shown();
        var alone = Draw(chained: false);
        // Without these two checks the comparisons below could pass with effects that do nothing.
        Assert.NotEqual(plain, alone.Both);
        Assert.NotEqual(alone.Second, alone.Both);
        var chained = Draw(chained: true);
        AssertSame(alone.Both, chained.Both);
        AssertSame(alone.Second, chained.Second);
        Assert.Equal(plain, Shown());
        Assert.Empty(_stage.Game.Complaints);
    }

    [Fact]
    public void A_claimed_layer_is_drawn_after_the_earlier_effects_but_behind_what_hides_it()
    {
        ScreenEffect.IsActivated = true;
        // The blocks are 20 wide: green covers x from -20 to 0, white from -10 to 10 and in front.
        // Column 15 is x = -17, green alone; column 27 is x = -5, where white hides green.
        Block(Color.Green, -10, 5).Object.Layer = 1;
        Block(Color.White, 0, 0);
        Add<ScreenColorize>(_stage.Camera, "Colorize", e =>
        {
            e.m_Satration = 1;
            e.m_CompatibleMode = false;
        });
        var second = Add<ScreenVignetting>(_stage.Camera, "Vignette", e =>
        {
            // Without power the vignette changes nothing, so the second effect matters only
            // through the layer it claims.
            e.VignettePower = 0;
            e.m_CompatibleMode = false;
        });
        string Shown() => new[] { _stage.Frame()[16 * 64 + 15], _stage.Frame()[16 * 64 + 27] }.Text();

        Assert.Equal("150,150,150,255 white", Shown());
        // Mask 2 claims layer 1 for the second effect. The green block is now drawn after the
        // first effect has taken the colours away, and so keeps its own.
        second.OverwriteCullingMask = 2;
        Assert.Equal("green white", Shown());
        Assert.Equal(-1, _stage.Camera.CullingMask.value);
        // A layer that the camera itself doesn't draw isn't brought back by the claim.
        _stage.Camera.CullingMask = 1;
        Assert.DoesNotContain("green", Shown());

        static MeshRenderer Block(Color color, float x, float z)
        {
            var block = Stage.Mesh(color);
            block.Transform.LocalPosition = new(x, 0, z);
            block.Transform.LocalScale = new(20, 20, 1);
            return block;
        }
    }

    /// <summary>
    /// The offset is added to the camera's 60 degrees and the sum kept between 1 and 179: 60 + 150
    /// = 210 becomes 179, and 60 - 90 = -30 becomes 1. Depths of 0 and 0 leave the usual range of
    /// -1 to 1.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 60, -1, 1)]
    [InlineData(30, -1, 1, 90, -1, 1)]
    [InlineData(150, 0, 1, 179, 0, 1)]
    [InlineData(-90, -1, -0.5f, 1, -1, -0.5f)]
    public void An_effect_of_a_chain_changes_view_angle_and_depths(
        float angle, float least, float most, float seenAngle, float near, float far)
    {
        ScreenEffect.IsActivated = true;
        var camera = _stage.Camera;
        foreach (var orthographic in (bool[])[true, false])
        {
            camera.Orthographic = orthographic;
            var before = camera.Projection;
            var probe = Add<Probe>(camera, "", effect =>
            {
                effect.m_CompatibleMode = false;
                effect.m_FOVOffset = angle;
                (effect.m_DepthMinValue, effect.m_DepthMaxValue) = (least, most);
            });
            _stage.Frame();
            Assert.True(Vector3.Distance(new(seenAngle, near, far), probe.Seen) < 0.001f, $"{probe.Seen}");
            // The changes hold only while the effect draws. After the frame the camera must have
            // its own angle and projection again.
            Assert.Equal((60f, before), (camera.FieldOfView, camera.Projection));
            SceneObject.DestroyNow(probe);
        }
    }

    [Fact]
    public void Effects_after_the_one_that_ends_the_HDR_colours_get_ordinary_ones()
    {
        ScreenEffect.IsActivated = true;
        var probes = Enumerable.Range(0, 3).Select(i => Add<Probe>(_stage.Camera, "", effect =>
        {
            effect.m_CompatibleMode = false;
            effect.EndsHDR = i == 1;
        })).ToArray();
        _stage.Frame();
        var (hdr, ordinary) = (RenderTextureFormat.DefaultHDR, RenderTextureFormat.Default);
        // The effect that ends HDR still reads an HDR picture itself; only the one after it gets
        // the ordinary format.
        Assert.Equal([hdr, hdr, ordinary], probes.Select(probe => probe.Format));
    }

    [Fact]
    public void A_grab_pass_works_only_beside_a_camera_and_while_enabled()
    {
        Assert.False(new SceneObject("Grab").Add<ScreenGrabPass>().Enabled);
        Assert.StartsWith("Grab pass component requires a camera.", Assert.Single(_stage.Game.Errors));
        // The object is off while the pass is added, so that its mask is set before it is enabled.
        _stage.Camera.Object.SetActive(false);
        var pass = _stage.Camera.Object.Add<ScreenGrabPass>();
        pass.CullingMask = 1;
        _stage.Camera.Object.SetActive(true);
        Assert.True(pass.IsGrabPassOnly);
        pass.Enabled = false;
        Assert.False(pass.Init(_stage.Camera));
    }

    [Fact]
    public void Scene_shaders_find_the_neutral_colour_adjustment_in_every_run()
    {
        static Vector4 Adjustment() => Shader.Globals.GetVector("_Screen_Color_Adjust");
        Assert.Equal(new(1, 0, 1, 1), Adjustment());
        // A new stage is a new run, in which the global shader value must be set again.
        _stage.Dispose();
        _stage = new();
        Assert.Equal(new(1, 0, 1, 1), Adjustment());
        RenderSettings.FogColor = Color.White;
        ScreenEffect.IsActivated = true;
        // Two main effects in one chain may use the colour adjustment and the fog for themselves,
        // but must leave both as they were after the frame.
        for (var i = 0; i < 2; i++) Add<ScreenMain>(_stage.Camera, "Main", e => e.m_CompatibleMode = false);
        _stage.Frame();
        Assert.Equal((new(1, 0, 1, 1), Color.White), (Adjustment(), RenderSettings.FogColor));
    }

    sealed class Probe : ScreenEffect
    {
        public Vector3 Seen;
        public RenderTextureFormat Format;
        public bool EndsHDR;

        public override bool IsHDRtoLDR() => EndsHDR;

        /// <summary>
        /// It has no shader, so it reports itself as ready.
        /// </summary>
        public override bool CheckResources() => true;

        public override void DoScreenEffect(RenderTexture source, RenderTexture? destination, Camera? camera)
        {
            // A camera looks along negative z in its own space, so these points lie on the near
            // and far planes. An unchanged projection takes them to -1 and 1.
            var near = camera!.Projection.MultiplyPoint(new(0, 0, -camera.Near));
            var far = camera.Projection.MultiplyPoint(new(0, 0, -camera.Far));
            Seen = new(camera.FieldOfView, near.z, far.z);
            Format = source.Format;
            // The picture has to be passed on, since later effects in the chain read what this one
            // writes.
            Graphics.Blit(source, destination);
        }
    }
}
