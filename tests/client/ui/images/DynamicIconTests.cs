using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests.client.ui.images;

public sealed class DynamicIconTests : IClassFixture<PicturePackage>, IDisposable
{
    readonly ScriptGame _game;
    readonly Image _image;
    readonly UIDynamicIcon _icon;

    public DynamicIconTests(PicturePackage package)
    {
        _game = package.Start();
        var parent = new SceneObject("Parent").Add<Image>();
        parent.RectTransform.SizeDelta = new(1000, 800);
        _image = new SceneObject("Icon").Add<Image>();
        _image.Transform.SetParent(parent.Transform, false);
        _image.Object.SetActive(false);
        _icon = _image.Object.Add<UIDynamicIcon>();
        _icon.IsAutoNativeSize = true;
        ScriptGame.Host.luaState!["icon"] = _icon;
        _game.Eval("arrived = {} icon:SetImageLoadedCallBack(function(list) list[1] = icon.Image.Sprite.Name end, arrived)");
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The steps: a picture's name gives it to the icon, "none" takes it away, "show" activates the icon, "hold" lets other code load the
    /// boat, and "|" is a frame. Expected are the icon's state, its picture, and the first one that a script was notified of.
    /// </summary>
    [Theory]
    [InlineData("show", "Unloaded")]
    [InlineData("show Boat", "Loading")]
    [InlineData("show Boat | | | |", "Loaded Boat Boat")]
    [InlineData("Boat show | | | |", "Loaded Boat Boat")]
    [InlineData("Boat none show | | | |", "Unloaded")]
    [InlineData("hold show Boat", "Loaded Boat Boat")]
    [InlineData("show Boat Boat Oar | | | |", "Loaded Oar Oar")]
    [InlineData("show Boat Oar Boat | | | |", "Loaded Boat Boat")]
    [InlineData("show Boat | | | | Oar | | | | Oar", "Loaded Oar Boat")]
    [InlineData("show Boat none | | | |", "Unloaded")]
    [InlineData("show Boat | | | | Words | | | |", "Failed Boat")]
    public void A_path_is_loaded_and_let_go(string steps, string shown)
    {
        foreach (var step in steps.Split(' ')) Do(step);
        var visible = _image.Enabled && _image.Color.a == 1;
        string[] seen = [$"{_icon.state}", visible ? _image.Sprite!.Name : "", _game.Eval("return arrived[1] or ''")];
        Assert.Equal(shown, string.Join(' ', seen.Where(text => text != "")));
        Assert.Equal(steps.Contains("Words") ? ["Load sprite Words error."] : [], _game.Errors.Where(line => !line.Contains("null")));

        SceneObject.DestroyNow(_icon.Object);
        _game.Game.Step(5);
        if (steps.Contains("hold")) ResourcesLoad.UnuseAsset("Pictures/Boat");
        Assert.DoesNotContain(KZAssetManager.getInstance.Records.Keys, path => !path.Contains("/json/"));
    }

    [Fact]
    public void What_was_loaded_after_all_assets_were_cleared_stays()
    {
        foreach (var step in (string[])["show", "Boat", "|", "|", "|", "|"]) Do(step);
        ResourcesLoad.ClearAssetBundleRef();
        Do("hold");
        SceneObject.DestroyNow(_icon.Object);
        Assert.Contains(KZAssetManager.getInstance.Records.Keys, path => path.Contains("Boat"));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_tint_set_when_the_image_comes_on_is_seen_once_the_sprite_is_there()
    {
        _icon.OnImageEnabled = () => _image.Color = Color.Red;
        Do("show");
        Do("Boat");
        Assert.Equal(Color.Red with { a = 0 }, _image.Color);
        _game.Game.Step(4);
        Assert.Equal((UIDynamicIcon.State.Loaded, Color.Red), (_icon.state, _image.Color));
        Assert.Equal(Vector2.One, _image.RectTransform.Rect.Size);
    }

    /// <summary>The expected left and lower edge are measured from those of the parent, which is 1000 × 800 in size.</summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 210, 210, 420, 420)]
    [InlineData(0, 30, 200, 100, 30, 30, 200, 100)]
    [InlineData(1, 0, 200, 100, 700, 50, 200, 100)]
    [InlineData(2, 0, 0, 0, 450, 247, 300, 300)]
    [InlineData(3, 0, 200, 100, 400, 350, 200, 100)]
    public void A_portrait_takes_one_of_the_fixed_places(
        int type, float offset, float sizeX, float sizeY, float left, float bottom, float width, float height)
    {
        _icon.SetAnchorPostion(type, offset, sizeX, sizeY, flip: 1);
        var rect = _image.RectTransform;
        var corner = (Vector2)rect.LocalPosition + rect.Rect.Min + new Vector2(500, 400);
        Assert.Equal(new Rect(left, bottom, width, height), new(corner, rect.Rect.Size));
        Assert.Equal(-1, rect.LocalScale.x);
    }

    void Do(string step)
    {
        switch (step)
        {
            case "|": _game.Game.Step(); break;
            case "show": _image.Object.SetActive(true); break;
            case "hold": ResourcesLoad.LoadObject("Pictures/Boat", typeof(Sprite)); break;
            case "none": _icon.ImagePath = ""; break;
            case "Words": _icon.ImagePath = step; break;
            default: _icon.ImagePath = "Pictures/" + step; break;
        }
    }
}
