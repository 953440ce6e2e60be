/*
 * Checks when components write their values to an image's material, and which values they write.
 * The tests share one material, which Add puts on a new image and Burning on a burn effect, and
 * read the results back from it. Setters are checked at once, while changes to fields need a step
 * of the game first. Burning also places two markers, from which the effect works out the region
 * that Region reads.
 */
using System;
using System.Linq;
using Engine;
using Engine.Rendering;
using Engine.UI;
using KZ;
using Tests.engine.graphics;
using Xunit;

namespace Tests;

/// <summary>The components that hand values to the materials of images.</summary>
public sealed class ImageEffectsTests : IDisposable
{
    readonly TestGame _game = new(o => o with { Width = 200, Height = 100 });
    readonly Canvas _canvas = new SceneObject("Canvas").Add<Canvas>();

    readonly Material _material = new(Pixels.ShaderOf(
        """
        shader "Test/Values"
        _TintColor colour 1 0.2 0.2 1
        pass 0 { fragment { return vec4(1.0); } }
        """));

    public void Dispose() => _game.Dispose();

    T Add<T>(Material? material) where T : Component, new()
    {
        var image = ScreenParts.Place<Image>(_canvas, "image", 10, 10);
        image.Material = material;
        return image.Object.Add<T>();
    }

    [Fact]
    public void A_value_is_written_when_it_changes_and_by_its_setter_at_once()
    {
        var dissolve = Add<ScreenDissolveEffectController>(_material);
        float Written() => _material.GetFloat("_Transition");
        _game.Step();
        Assert.Equal(1, Written());
        // Writes 7 behind the component's back. As neither the setter nor the next frame has a new
        // value to hand on, the 7 has to stay.
        _material.SetFloat("_Transition", 7);
        dissolve.SetTransition(1);
        _game.Step();
        Assert.Equal(7, Written());
        dissolve.SetTransition(0.5f);
        Assert.Equal(0.5f, Written());
        // A field set directly reaches the material in the next frame, unlike the setter above.
        dissolve.transition = 0.25f;
        _game.Step();
        Assert.Equal(0.25f, Written());

        Add<GhostShipTideController>(_material).SetHeight(0.3f);
        Assert.Equal(0.3f, _material.GetFloat("_TideHeight"));
        Add<ScreenDistortionEffectController>(_material).SetEffectTransparency(0.5f);
        // Just the alpha changes, and the colour stays as the shader declares it.
        Assert.Equal(new Color(1, 0.2f, 0.2f, 0.5f), _material.GetColor("_TintColor"));
    }

    [Fact]
    public void An_image_without_a_material_of_its_own_is_left_alone()
    {
        var distortion = Add<ScreenDistortionEffectController>(null);
        distortion.SetEffectTransparency(0.5f);
        // Without a material the new value isn't even kept, so the field still holds 1.
        Assert.Equal(1, distortion.transparency);
        Add<ScreenDissolveEffectController>(null).SetTransition(0.5f);
        // Images without a material share this default one, so a value written to it would show on
        // the others as well.
        Assert.Equal(0, DefaultMaterials.UI.GetFloat("_Transition"));
        Assert.Empty(_game.Complaints);
    }

    /// <summary>
    /// The last three numbers are expected after 30, 59 and 69 frames. When burning, the factor
    /// rises by itself and stops at 1.01, whatever manual says. Otherwise manual hands on the
    /// factor that a script has set, and without it the material gets 0.
    /// </summary>
    [Theory]
    [InlineData(true, true, 0, 0.5f, 0.99f, 1.01f)]
    [InlineData(true, false, 0, 0.5f, 0.99f, 1.01f)]
    [InlineData(false, true, 0.4f, 0.4f, 0.4f, 0.4f)]
    [InlineData(false, false, 0.4f, 0, 0, 0)]
    public void Fire_runs_by_itself_or_as_scripts_say(bool burn, bool manual, float start, float half, float nearly, float end)
    {
        var effect = Burning(start);
        effect.burn = burn;
        effect.manual = manual;
        foreach (var (frames, factor) in ((int, float)[])[(30, half), (29, nearly), (10, end)])
        {
            _game.Step(frames);
            Assert.Equal(factor, _material.GetFloat("_DissolveFactor"), 0.02f);
        }
        // A change of the delay after the end must not start the fire again or move its factor.
        effect.delay = 0;
        _game.Step(1, 0);
        Assert.Equal(end, effect.dissolvefactor, 0.001f);
    }

    [Theory]
    [InlineData(CanvasSpace.Overlay)]
    [InlineData(CanvasSpace.Camera)]
    public void It_burns_between_its_markers_whatever_the_canvas_measures(CanvasSpace space)
    {
        _canvas.Space = space;
        _canvas.Camera = new SceneObject("Camera").Add<Camera>();
        // Has to be set before Burning, whose markers divide their positions by it to stay at the
        // same pixels.
        _canvas.ScaleFactor = 2;
        Burning(0);
        _game.Step();
        // Shares of the 200 x 100 screen: the corner at 20 / 200 and 20 / 100, then the lengths
        // (120 - 20) / 200 and (60 - 20) / 100.
        Assert.Equal("0.1 0.2 0.5 0.4", Region());
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void It_waits_for_a_layout_that_places_its_markers()
    {
        var effect = Burning(0);
        var row = ScreenParts.Place<RowLayout>(_canvas, "row", 200 / _canvas.ScaleFactor, 100 / _canvas.ScaleFactor);
        row.ControlsWidth = false;
        row.ControlsHeight = false;
        row.Alignment = TextAnchor.LowerLeft;
        row.Spacing = 96 / _canvas.ScaleFactor;
        // The markers leave their own positions for those that the row gives them during the step.
        // At a scale factor of 1 the second one starts at 4 + 96 = 100, half the width, so an
        // effect that read them too early would give another region.
        effect.start_spot!.RectTransform.SetParent(row.RectTransform);
        effect.end_spot!.RectTransform.SetParent(row.RectTransform);
        _game.Step();
        Assert.Equal("0 0 0.5 0", Region());
    }

    [Fact]
    public void Without_a_marker_or_canvas_it_burns_the_whole_picture_and_passes_over_empty_entries()
    {
        var effect = Burning(0);
        effect.end_spot = null;
        // An empty entry must neither stop the effect nor keep the real material from getting its
        // values.
        effect.materialList.Add(null);
        _game.Step();
        Assert.Equal("0 0 1 1", Region());
        Assert.Equal(2, _game.Errors.Length);
        _game.Log.Clear();

        // This effect has neither shader nor canvas, and both are reported. The first effect has
        // had its say and must not add to the log again.
        var outside = new SceneObject("outside").Add<BurnEffect>();
        outside.materialList.Add(_material);
        _game.Step();
        Assert.Equal("0 0 1 1", Region());
        Assert.Equal(["shader is null", "Canvas can not found!"], _game.Errors);
    }

    /// <summary>An effect that burns the rectangle from (20, 20) to (120, 60) on a canvas of 200 x 100 pixels.</summary>
    BurnEffect Burning(float factor)
    {
        var effect = new SceneObject("fire").Add<BurnEffect>();
        effect.Transform.SetParent(_canvas.Transform, false);
        effect.shader = _material.Shader;
        effect.dissolvefactor = factor;
        effect.materialList.Add(_material);
        effect.start_spot = Marker(20, 20);
        effect.end_spot = Marker(120, 60);
        return effect;

        Image Marker(float x, float y)
        {
            var marker = ScreenParts.Place<Image>(_canvas, "marker", 4, 4);
            // With anchors and pivot at 0 the position runs from the canvas's lower left corner to
            // that of the marker.
            marker.RectTransform.AnchorMin = default;
            marker.RectTransform.AnchorMax = default;
            marker.RectTransform.Pivot = default;
            marker.RectTransform.AnchoredPosition = new Vector2(x, y) / _canvas.ScaleFactor;
            return marker;
        }
    }

    /// <summary>
    /// The corner and then the lengths of the burning region, as shares of the screen.
    /// </summary>
    string Region()
    {
        string[] names = ["_MinPosX", "_MinPosY", "_MaxLength_X", "_MaxLength_Y"];
        return string.Join(" ", names.Select(name => MathF.Round(_material.GetFloat(name), 3)));
    }
}
