/*
 * Draws pictures with the sample's shaders and compares them pixel by pixel. A table lists first
 * values for each shader and changes to them, written as short texts that Draw splits and Set
 * hands to a material. Shaders for images are drawn on the canvas that Image builds, so Image has
 * to be called before such a Draw. The others draw into a texture of their own with the given
 * pass.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests;

/// <summary>The sample's shaders for effects on screens and between scenes.</summary>
public sealed class LookShaderTests() : RenderedGame(80, 64)
{
    /// <summary>
    /// Ends in a separator, so that more values can be added. Draw drops empty pieces, and when a
    /// name comes twice the later value counts.
    /// </summary>
    const string Burn = "_NoiseTex Noise; _EdgeTex Embers; _DissolveFactor 0.5; _MaxLength_X 1; _MaxLength_Y 1; ";
    /// <summary>
    /// The three texture slots hold different pictures, so that mixing them up or changing one can
    /// be seen.
    /// </summary>
    const string Mix = "_TransPercent 0.5; _Range 0.3; _RangeColor 1 0 0 1; _MaskTex Noise; _OldSceneTex Mask; _RangeTex Embers; ";

    /// <summary>
    /// A shader, its pass (-1 for an image on a canvas), its first values, and others, each of which must change the picture.
    /// </summary>
    static readonly (string Shader, int Pass, string Given, string Changes)[] s_inputs =
    [
        ("RotateBlur", -1, "_RotateFactor 0.2", "_RotateFactor 0.4; _MipMapLevel 3; _PivotPosition 0 0"),
        ("MoveBlur", -1, ForNineFrames("_DeltaDistance# 0.01 0 2 4"),
            "_PivotPosition 0 0; "
            + ForNineFrames("_DeltaDistance# 0 0.02 2 4; _DeltaDistance# 0.01 0 4 4; _DeltaDistance# 0.01 0 2 20")),
        ("FontBlur", -1, "_WaveMap Wave; _StepLength 0.03; _BlurSpread 3; _SamplerCount 3; _Weight 0.14",
            "_WaveMap Noise; _WaveMap_ST 2 2 0 0; _WaveMap_ST 1 1 0.5 0; _StepLength 0.06; _BlurSpread 5; _SamplerCount 2; "
            + "_Weight 0.1; _MipMapLevel 4"),
        ("Dissolve", -1, "_NoiseTex Noise; _Transition 0.5", "_Transition 0.7; _NoiseTex Mask"),
        ("Tide", -1, "_TideHeight 0.5", "_TideHeight 0.7"),
        ("Distortion", -1, "_NoiseTex Noise; _TintColor 1 0 0 0.8", "_TintColor 1 0 0 0.4; _TintColor 0 1 0 0.8; _NoiseTex Mask"),
        ("Burn", -1, Burn,
            "_DissolveFactor 0.7; _MinPosX 0.3; _MinPosY 0.3; _MaxLength_X 0.5; _MaxLength_Y 0.5; _MainTexFactor 0.2; _EdgeTexFactor 0.2; "
            + "_EdgeWidth 0.2; _HighLightWidth 0.6; _EdgeRoughness 0; _NoiseTex Mask; _EdgeTex Noise"),
        ("Transition", 0, "_BlurSize 1", "_BlurSize 4"),
        ("Transition", 1, Mix,
            "_TransPercent 0.8; _Range 0.1; _RangeColor 0 1 0 1; _MaskTex Mask; _OldSceneTex Embers; _Rotate 1; _UseRangeTex 1"),
        ("Transition", 1, Mix + "_UseRangeTex 1", "_RangeTex Noise"),
        ("MapLine", 0, "", "_MainTex_ST 4 1 0 0; _MainTex_ST 1 4 0 0; _UVSpeedX 20"),
        ("Scroll", 0, "", "_MainTex_ST 0.3 0 1 1; _MainTex_ST 0 0.3 1 1; _MainTex_ST 0 0 2 1; _MainTex_ST 0 0 1 2"),
        ("Layered", 0, "_NearTex Embers", "_LayerPosition 3"),
        ("Shadow", 0, "", "_ScaleX 4; _ScaleY 4"),
    ];

    /// <summary>The values nine times, with the numbers 0 to 8 for "#".</summary>
    static string ForNineFrames(string values) =>
        string.Join("; ", Enumerable.Range(0, 9).Select(i => values.Replace("#", $"{i}")));

    [Fact]
    public void Every_value_that_a_component_sends_changes_the_picture()
    {
        // At the time 0 a speed wouldn't change the picture.
        Game.Step();
        // Builds the canvas on which Draw finds its image by path.
        Image();
        // Collects the changes without effect, so that a failure names all of them and not just
        // the first.
        var idle = new List<string>();
        foreach (var (shader, pass, given, changes) in s_inputs)
        {
            var plain = Draw(shader, pass, given);
            // A change is added behind the given values and so overrules them. It is tried alone
            // against the plain picture, and at least 20 pixels have to differ.
            foreach (var change in changes.Split("; "))
                if (Different(plain, Draw(shader, pass, $"{given}; {change}")) < 20) idle.Add($"{shader} {pass}: {change}");
        }
        Assert.Empty(idle);
        Assert.Empty(Game.Complaints);
    }

    [Fact]
    public void At_their_ends_the_images_are_whole_or_gone()
    {
        var image = Image();
        // Without a shader the image gets no material, which gives the picture that whole images
        // are compared with.
        var plain = Draw("", -1, "");
        (string Shader, string Whole, string Gone)[] ends =
        [
            ("Dissolve", "_NoiseTex Noise; _Transition 1", "_NoiseTex Noise; _Transition 0"),
            ("Burn", Burn + "; _DissolveFactor 0", Burn + "; _DissolveFactor 1.01"),
        ];
        foreach (var (shader, whole, gone) in ends)
        {
            Assert.Equal(0, Different(plain, Draw(shader, -1, whole)));
            // Gone means black. Alpha is set to 255 on both sides, as it doesn't matter here.
            Assert.All(Draw(shader, -1, gone), pixel => Assert.Equal(new(0, 0, 0), pixel with { a = 255 }));
        }
        Assert.Equal(0, Different(plain, Draw("Tide", -1, "_TideHeight 0")));

        // Masks and colours work as with the canvas's own shader.
        image.Transform.Parent!.Object.Add<RectMask>();
        // A fully transparent image has to vanish with each shader, which shows that the shaders
        // heed the image's colour. The first seven rows of the table are those for images, so a
        // new image shader belongs among them and the 7 has to grow.
        image.Color = new(1, 1, 1, 0);
        foreach (var (shader, _, given, _) in s_inputs[..7])
            Assert.All(Draw(shader, -1, given), pixel => Assert.Equal(new(0, 0, 0), pixel with { a = 255 }));
        image.Color = Color.White;
        ((RectTransform)image.Transform.Parent).SizeDelta = new(-32, 0);
        // The frame is now 80 - 32 = 48 pixels wide and spans columns 16 to 64. Column 8 lies
        // outside and has to be black, while something has to be left inside.
        foreach (var (shader, _, given, _) in s_inputs[..7])
        {
            var masked = Draw(shader, -1, given);
            Assert.All(Enumerable.Range(0, 64), y => Assert.Equal(new(0, 0, 0), masked[y * 80 + 8] with { a = 255 }));
            Assert.Contains(masked, pixel => pixel with { a = 255 } != new Color32(0, 0, 0));
        }
    }

    /// <summary>An image that fills the screen, in a frame.</summary>
    static Image Image()
    {
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var frame = ScreenParts.Place<Image>(canvas, "frame", 80, 64);
        frame.Color = Color.Clear;
        // Stretches the frame over the canvas, so that a negative SizeDelta later makes it
        // narrower by that amount.
        frame.RectTransform.AnchorMin = default;
        frame.RectTransform.AnchorMax = new(1, 1);
        frame.RectTransform.SizeDelta = default;
        var image = ScreenParts.Place<Image>(frame, "image", 80, 64);
        var picture = Resources.Load<Texture2D>("Looks/GhostShip")!;
        image.Sprite = new(picture, new(0, 0, picture.Width, picture.Height), default, 1);
        return image;
    }

    /// <summary>
    /// Draws the canvas's image with the shader or, with a pass, a picture. The values are written as "_Factor 0.5; _MaskTex Noise".
    /// </summary>
    Color32[] Draw(string shader, int pass, string values)
    {
        // An empty name means no material, and then the values have to be empty too, since Set
        // would have nothing to write to.
        var material = shader == "" ? null : new Material(Resources.Load<Shader>("Looks/" + shader));
        foreach (var value in values.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            Set(material!, value.Split(' '));
        if (pass < 0)
        {
            SceneObject.Find("Canvas/frame/image")!.Get<Image>()!.Material = material;
            Game.Step(1, 0);
            return Screen.Capture();
        }
        // Shaders with a pass need no canvas: the picture is drawn through that pass into a small
        // texture and read back.
        var target = new RenderTexture(64, 64);
        Graphics.Blit(Resources.Load<Texture2D>("Looks/GhostShip"), target, material, pass);
        return engine.graphics.Pixels.Read(target);
    }

    static void Set(Material material, string[] value)
    {
        // A value that begins with a letter names a picture, and others are numbers.
        if (char.IsLetter(value[1][0]))
        {
            material.SetTexture(value[0], Resources.Load<Texture2D>("Looks/" + value[1]));
            return;
        }
        // Three zeros are added so that one to four numbers fill a vector: "0.5" becomes (0.5, 0,
        // 0, 0), and of seven numbers the first four are used.
        var numbers = value[1..].Select(number => float.Parse(number, CultureInfo.InvariantCulture)).Concat(new float[3]).ToArray();
        material.SetVector(value[0], new(numbers[0], numbers[1], numbers[2], numbers[3]));
    }

    /// <summary>
    /// Counts the pixels whose three colour differences add up to more than 2, so that rounding
    /// isn't taken for a change. Alpha isn't compared.
    /// </summary>
    static int Different(Color32[] a, Color32[] b) =>
        a.Zip(b, (x, y) => Math.Abs(x.r - y.r) + Math.Abs(x.g - y.g) + Math.Abs(x.b - y.b)).Count(difference => difference > 2);
}
