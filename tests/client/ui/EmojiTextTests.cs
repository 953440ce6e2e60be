/*
 * Checks a label whose text may hold tags: <t=1,name> becomes a quad that leaves room for an icon,
 * <t=4,text=target> becomes coloured text that can be clicked. The constructor starts a game with
 * scripts, prepares the assets and puts one label on a canvas. The tests set Text, which is
 * converted at once, then step the game so that the objects for icons and links appear below the
 * label, where Items finds them. Clicks are followed to a script function or to the application's
 * AddressOpener.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

public sealed class EmojiTextTests : IClassFixture<RichTextPackage>, IDisposable
{
    readonly ScriptGame _scripts;
    readonly TestGame _game;
    readonly Canvas _canvas;
    readonly EmojiText.EmojiText _label;

    public EmojiTextTests(RichTextPackage package)
    {
        // The scripts keep what they hear in one global, which a test reads back with "return
        // heard". hearFor takes the table given with the listener as its first argument, so "chat
        // page" shows that both the table and the link arrived.
        _scripts = new ScriptGame(package.File).Start("""
            heard = ''
            function hear(...) heard = heard .. table.concat({ ... }, ' ') end
            function hearFor(t, link) hear(t.name, link) end
            """);
        _game = _scripts.Game;
        KZAssetManager.getInstance.Init();
        _canvas = new SceneObject("canvas").Add<Canvas>();
        _label = new SceneObject("label").Add<EmojiText.EmojiText>();
        _label.Transform.SetParent(_canvas.Transform, false);
        _label.RectTransform.SizeDelta = new(200, 30);
        _label.FontSize = 20;
    }

    /// <summary>
    /// Leaves out inactive children, so an item that is switched off but still hangs below the
    /// label does not count as shown.
    /// </summary>
    Transform[] Items
    {
        get
        {
            var children = Enumerable.Range(0, _label.Transform.ChildCount).Select(_label.Transform.GetChild);
            return [.. children.Where(item => item.Object.Active)];
        }
    }

    public void Dispose() => _scripts.Dispose();

    /// <summary>
    /// A link shows what stands before its first "=", so "Shop=a=b" shows Shop, and a link without
    /// text leaves nothing behind. A tag of another type, an icon tag with two names and a tag that
    /// is not closed stay as they were typed.
    /// </summary>
    [Theory]
    [InlineData("a<t=1,red>b", "a<quad Size=20 Width=1.25>b")]
    [InlineData("<t=4,Shop=a=b>!", "<color=#FF0000>Shop</color>!")]
    [InlineData("<t=4,Shop>", "<color=#FF0000>Shop</color>")]
    [InlineData("a<t=4,=page>b", "ab")]
    [InlineData("a<t=2,red>b<t=1,red,blue><t=4,c>", "a<t=2,red>b<t=1,red,blue><color=#FF0000>c</color>")]
    [InlineData("<t=1,", "<t=1,")]
    public void Tags_are_converted(string source, string converted)
    {
        _label.Text = source;
        Assert.Equal(converted, _label.Text);
    }

    /// <summary>
    /// The space inside the link is replaced as well as the one outside, and the tags must still be
    /// understood. The three items are the icon and the two objects of the link, its click area and
    /// its line.
    /// </summary>
    [Fact]
    public void Unbreakable_spaces_keep_icons_and_links()
    {
        _label.Object.Add<TextSpaceReplace>();
        _label.Text = "a <t=1,red><t=4,b c=page>";
        _game.Step(2);
        Assert.Equal("a\u00A0<quad Size=20 Width=1.25><color=#FF0000>b\u00A0c</color>", _label.Text);
        Assert.Equal(3, Items.Length);
    }

    [Fact]
    public void A_typed_text_keeps_the_icons_that_are_there()
    {
        _label.Text = "a<t=1,red>bcdef";
        var writer = _label.Object.Add<UIAnimationTextTypeWriter>();
        writer.wordsPerMin = 10;
        writer.Play();
        var icons = new List<int>();
        // The count is taken after each frame, because a look at the end alone would miss an icon
        // that comes too early. The icon follows the first letter: none for two frames, then one
        // for three, then none in the sixth.
        for (var i = 0; i < 6; i++)
        {
            _game.Step(1, 0.1001f);
            icons.Add(Items.Length);
        }
        Assert.Equal([0, 0, 1, 1, 1, 0], icons);
    }

    [Fact]
    public void Another_font_size_and_a_copy_begin_from_the_original_text()
    {
        _label.Text = "<t=1,red>";
        _game.Step(2);
        _label.FontSize = 30;
        _game.Step(2);
        // The icon's side is the font size times the quad's width, 30 * 1.25 = 37.5. The converted
        // text no longer names the icon, so the new size can only be worked out from the text that
        // was set.
        Assert.Equal(new Vector2(37.5f, 37.5f), ((RectTransform)Assert.Single(Items)).SizeDelta);

        var copy = SceneObject.Copy(_label.Object, _canvas.Transform).Get<EmojiText.EmojiText>()!;
        Assert.Equal("<quad Size=30 Width=1.25>", copy.Text);
        _game.Step(2);
        // ChildCount includes inactive children, unlike Items, so an icon copied along with the
        // label and left beside a newly made one would give 2.
        Assert.Equal(1, copy.Transform.ChildCount);
    }

    /// <summary>Icons and the lines under links are made of the same objects.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Items_are_used_again_and_go_with_the_label(bool isParked)
    {
        // The items are looked for by these names: free ones are parked below "EmojiTextPool", in
        // the child named after their kind. Without the two children there is no such place, and
        // the looks must come out the same.
        var pool = new SceneObject("EmojiTextPool").Transform;
        var parked = new List<Transform>();
        foreach (var kind in isParked ? new[] { "Image", "DummyImage" } : [])
        {
            parked.Add(new SceneObject(kind).Transform);
            parked[^1].Parent = pool;
        }
        var looks = new List<string>();
        foreach (var text in new[] { "<t=1,red><t=1,blue>", "<t=4,it's.=x>", "<t=1,none>", "<t=1,blue>", "" })
        {
            _label.Text = text;
            // The items of the old text are gone before the new one is drawn.
            Assert.Empty(Items);
            _game.Step(2);
            // A DummyImage is the click area of a link and is left out, so the link shows only its
            // line, "plain". An icon whose name has no sprite still gets an image, but with an
            // alpha of 0.
            looks.Add(string.Join(' ', Items.Select(item => item.Get<Image>()!).Where(image => image is not EmojiText.DummyImage)
                .Select(image => (image.Sprite ? image.Sprite.Name : "plain") + (image.Color.a > 0 ? "" : ", unseen"))));
        }
        Assert.Equal(["red blue", "plain", "plain, unseen", "blue", ""], looks);
        // The texts need at most two images at once, for red and blue, and one DummyImage for the
        // link. If items are used again, exactly these 3 are parked after the empty text.
        Assert.Equal(isParked ? 3 : 0, parked.Sum(place => place.ChildCount));
        // Parked items are not below the label, so destroying the label does not take them along
        // by itself. They must still be gone afterwards.
        SceneObject.Destroy(_label.Object);
        _game.Step(2);
        Assert.Equal(0, parked.Sum(place => place.ChildCount));
    }

    [Fact]
    public void The_line_under_a_link_has_its_own_place_and_thickness()
    {
        _label._underlineOffsetY = -5;
        _label._underlineHeight = 3;
        _label.Text = "<t=4,link=page>";
        _game.Step(2);
        // The order matters: a link's click area comes first and its line second. The line takes
        // its position and width from the area, moved by the offset and with its own height.
        var (area, line) = ((RectTransform)Items[0], (RectTransform)Items[1]);
        Assert.Equal(area.AnchoredPosition + new Vector2(0, -5), line.AnchoredPosition);
        Assert.Equal(area.SizeDelta with { y = 3 }, line.SizeDelta);
    }

    [Fact]
    public void A_free_emoji_goes_to_the_next_label()
    {
        // CreateEmoji is called directly, without any text, and the size of 20 in the tag gives an
        // icon of 20 * 1.25 = 25. Setting a text without tags then frees the icon.
        var tag = new EmojiText.TagData(EmojiText.TagType.icon, "red", 20, default, new());
        _label.CreateEmoji(tag);
        var emoji = (RectTransform)Assert.Single(Items);
        Assert.Equal(new(25, 25), emoji.SizeDelta);
        _label.Text = "a";
        _game.Step(2);
        Assert.Empty(Items);

        var other = new SceneObject().Add<EmojiText.EmojiText>();
        other.Transform.SetParent(_canvas.Transform, false);
        other.CreateEmoji(tag);
        // The very same object must turn up below the second label, which shows that free icons
        // are shared between labels and not kept by the one that made them.
        Assert.Same(emoji, Assert.Single(other.GetAllBelow<Image>()).Transform);
    }

    /// <summary>The script that sets the listener, the link, what the script hears, and what is opened as a web page.</summary>
    [Theory]
    [InlineData("label:AddHyperlinkListener(hear)", "page", "page", "")]
    [InlineData("label:AddHyperlinkListener(hearFor, { name = 'chat' })", "page", "chat page", "")]
    [InlineData("label:AddHyperlinkListener(hear) label:RemoveHyperlinkListener()", "https://a/b", "", "https://a/b")]
    [InlineData("", "store://a", "", "")]
    [InlineData("", "", "", "")]
    public void A_clicked_link_goes_to_its_listener_or_to_the_browser(string script, string link, string heard, string opened)
    {
        var addresses = new List<string>();
        Application.AddressOpener = address =>
        {
            addresses.Add(address);
            return true;
        };
        Application.LinkSchemes.Add("store");
        // The row's script runs in the same chunk as the local it uses. The label is found by the
        // name of its object, which the constructor sets.
        _scripts.Eval($"local label = Engine.SceneObject.Find('label'):Get(EmojiText.EmojiText) {script}");
        _label.Text = $"<t=4,link={link}>";
        _game.Step(2);
        new Finger(_game).Tap("label/__HyperlinkImage");
        Assert.Equal((heard, opened), (_scripts.Eval("return heard"), string.Join(' ', addresses)));
    }

    [Fact]
    public void A_listener_whose_scripts_have_ended_hears_nothing()
    {
        var isOpened = false;
        Application.AddressOpener = _ => isOpened = true;
        _scripts.Eval("Engine.SceneObject.Find('label'):Get(EmojiText.EmojiText):AddHyperlinkListener(hear)");
        _label.Text = "<t=4,link=http://a/>";
        _game.Step(2);
        // The restart ends the scripts that own the listener, while the label keeps running. The
        // link is a web address, so isOpened would reveal a click that falls through to the
        // browser, and Errors one that calls into the ended scripts.
        ScriptGame.Host.ReStart();
        new Finger(_game).Tap("label/__HyperlinkImage");
        Assert.False(isOpened);
        Assert.Empty(_game.Errors);
    }
}
