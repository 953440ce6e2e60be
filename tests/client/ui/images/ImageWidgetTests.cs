using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests.client.ui.images;

/// <summary>The other widgets that change a picture or a field.</summary>
public sealed class ImageWidgetTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// What the widget has: an image, which may show a sprite already, a function that loads and may find nothing, and a path.
    /// </summary>
    [Theory]
    [InlineData("image function path", "BigAssets/lake", "")]
    [InlineData("image sprite function path", "", "")]
    [InlineData("function path", "", "null image component-Big")]
    [InlineData("image path", "", "null load function")]
    [InlineData("image function", "", "resPath is null")]
    [InlineData("image function path nothing", "BigAssets/lake", "can't load sprite----lake")]
    public void A_big_picture_comes_from_the_scripts_and_goes_back_to_them(string parts, string asked, string error)
    {
        List<string> loaded = [], unloaded = [];
        var sprite = new Sprite(new Texture2D(1, 1), new(0, 0, 1, 1), default);
        if (parts.Contains("function"))
            ResourcesLoad.luaLoadResourceFunc = (path, _) =>
            {
                loaded.Add(path);
                return parts.Contains("nothing") ? null : sprite;
            };
        ResourcesLoad.luaUnloadResourceFunc = unloaded.Add;
        var big = new SceneObject("Big");
        big.SetActive(false);
        var image = parts.Contains("image") ? big.Add<Image>() : null;
        if (parts.Contains("sprite") && image) image.Sprite = sprite;
        big.Add<UIDynamicLoadImage>().resPath = parts.Contains("path") ? "lake" : "";
        big.SetActive(true);

        Assert.Equal(asked, string.Concat(loaded).Replace("BundleResources/UI/", ""));
        Assert.Contains(error, string.Concat(_game.Errors));
        Assert.Equal(error == "", !_game.Errors.Any());
        SceneObject.DestroyNow(big);
        Assert.Equal(error == "" ? loaded : [], unloaded);
    }

    [Fact]
    public void A_curve_drives_the_material_from_its_start_until_the_component_is_disabled()
    {
        var image = new SceneObject("Image").Add<Image>();
        image.Object.SetActive(false);
        image.Material = new Material(Shader.Find("Engine/UI")!);
        var curve = image.Object.Add<UIImageCurveShader>();
        curve.curve = Curve.Linear(0, 0, 1, 1);
        curve.speed = 2;
        image.Object.SetActive(true);

        Assert.Equal(0, PercentAfter(3));
        curve.StartCurve();
        Assert.Equal(6 * TestGame.Frame, PercentAfter(3), 1e-4f);
        curve.Enabled = false;
        curve.Enabled = true;
        Assert.Equal(6 * TestGame.Frame, PercentAfter(3), 1e-4f);
        curve.StartCurve();
        Assert.Equal(1, PercentAfter(60));

        float PercentAfter(int frames)
        {
            _game.Step(frames);
            return image.Material!.GetFloat("_Percent");
        }
    }

    [Fact]
    public void A_tap_empties_the_field()
    {
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var field = new SceneObject("Field").Add<Image>().Object.Add<InputField>();
        field.Transform.SetParent(canvas.Transform, false);
        var hint = new SceneObject("Hint").Add<Label>();
        field.Text = "old";
        hint.Text = "old";
        field.Object.Add<UIInputFieldAutoClear>().text = hint;
        _game.Step();
        new Finger(_game).Tap("Field");
        Assert.Equal(("", ""), (field.Text, hint.Text));
    }
}
