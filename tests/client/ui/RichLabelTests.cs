/*
 * Runs the same checks on CustomText, EmojiText and InlineText, each with its own way of writing
 * pictures and links. Show builds the label for a kind, and Picture and Link write its tags. The
 * pictures are then searched for in a capture of the screen, where letters are grey and pictures
 * red or blue, and links are tapped with a finger. Whatever a click reaches, the handler on the
 * label or the AddressOpener, ends up in s_clicked.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using EmojiUI;
using Engine;
using Engine.Pointers;
using Engine.UI;
using KZ;
using Veltra.Framework;
using Xunit;

namespace Tests;

/// <summary>What the three labels that show more than text have in common, seen in the picture and felt with a finger.</summary>
public sealed class RichLabelTests : IClassFixture<RichTextPackage>, IDisposable
{
    /// <summary>
    /// Width also turns the index of a captured pixel into its column and row, so the display must
    /// have this size.
    /// </summary>
    const int Width = 300, Height = 200;

    sealed class Ear : ScriptComponent, IHyperLinkClickHandler
    {
        public void OnHyperLinkClick(PointerData eventData, string? msg) => s_clicked.Add(msg ?? "nothing");
    }

    /// <summary>Sets the text after the label's own frame step, as a list's cell may.</summary>
    sealed class LateWriter : ScriptComponent
    {
        public string? Next;

        protected override void LateStep()
        {
            if (Next is not null) Get<Label>()!.Text = Next;
            // Cleared so that the text is set in one frame only.
            Next = null;
        }
    }

    /// <summary>
    /// Static so that Ear, which is added by type, can reach it. The constructor empties it for
    /// each test.
    /// </summary>
    static readonly List<string> s_clicked = [];

    readonly TestGame _game;
    readonly Canvas _canvas;

    public RichLabelTests(RichTextPackage package)
    {
        _game = new(o => o with { Package = package.File, Display = Display.OffScreen, Width = Width, Height = Height });
        VeltraFramework.Start();
        KZAssetManager.getInstance.Init();
        _canvas = new SceneObject("canvas").Add<Canvas>();
        Application.AddressOpener = address =>
        {
            s_clicked.Add(address);
            return true;
        };
        s_clicked.Clear();
    }

    public void Dispose() => _game.Dispose();

    /// <summary>Each kind of label with two scale factors and two pivots.</summary>
    public static TheoryData<string, float, float> Labels(string kinds)
    {
        // Each kind gives 2 * 2 = 4 cases, so three kinds make 12.
        var cases = new TheoryData<string, float, float>();
        foreach (var kind in kinds.Split())
            foreach (var scale in new[] { 1f, 1.5f })
                foreach (var pivot in new[] { 0.5f, 1 })
                    cases.Add(kind, scale, pivot);
        return cases;
    }

    [Theory]
    [MemberData(nameof(Labels), "custom emoji inline")]
    public void A_picture_lies_in_its_gap_of_the_text(string kind, float scale, float pivot)
    {
        var label = Show(kind, scale, pivot);
        label.Text = $"口口{Picture(kind, "red")}口口";
        AssertPictureInGap(Color.Red);

        // Another picture of the same size, set as late as it can be.
        label.Object.Add<LateWriter>().Next = $"口口口{Picture(kind, "blue")}口";
        // The gap is now one letter further to the right, so a picture that kept its old place
        // would lie on a letter.
        AssertPictureInGap(Color.Blue);

        label.Text = "口";
        _game.Step(3);
        // Letters have equal red and blue, so any other pixel would be a rest of a picture.
        Assert.DoesNotContain(Screen.Capture(), c => c.b != c.r);
        Assert.Empty(_game.Complaints);
    }

    /// <summary>The letters are 20 units wide. The link takes the last two of the first line and the only one of the second.</summary>
    [Theory]
    [MemberData(nameof(Labels), "custom emoji")]
    public void Each_letter_of_a_link_clicks_on_both_lines(string kind, float scale, float pivot)
    {
        var label = Show(kind, scale, pivot);
        // Four letters of 20 units fit into 85 and a fifth does not. The link therefore covers 40
        // to 80 in the first line and 0 to 20 in the second, and the taps at 30 miss it in both.
        label.RectTransform.SetSize(RectTransform.Axis.Horizontal, 85);
        label.Text = $"口口{Link(kind, "灯笼灯", "http://a/")}口";
        _game.Step(3);
        foreach (var (x, y, clicks) in new[] { (30, 12, false), (45, 12, true), (75, 12, true), (10, 36, true), (30, 36, false) })
        {
            s_clicked.Clear();
            // The top left corner in world space, whatever the pivot is. The offsets are in the
            // label's units and count downwards, hence the scale and the minus sign.
            var corner = (Vector2)label.Transform.ToWorldPoint(new(label.RectTransform.Rect.x, label.RectTransform.Rect.YMax, 0));
            new Finger(_game).Tap(corner + new Vector2(x, -y) * scale);
            Assert.Equal(clicks ? ["http://a/"] : [], s_clicked);
        }
        Assert.Empty(_game.Complaints);
    }

    /// <summary>A search that backtracks would take hours for these.</summary>
    [Theory]
    [InlineData("custom", "<a <a x= <quad ")]
    [InlineData("custom", "<a></a")]
    [InlineData("emoji", "<t=1,<t=4,")]
    [InlineData("inline", "[#[-[1#")]
    public void Hostile_texts_are_shown_as_they_are(string kind, string part)
    {
        var label = Show(kind, 1, 0.5f);
        label.Vertical = Label.VerticalWrap.Overflow;
        label.Text = string.Concat(Enumerable.Repeat(part, 10_000));
        _game.Step(2);
        // One character for each of the text and one at the end means that nothing was taken for a
        // tag and nothing was cut off. Overflow is needed for this, as the text is far higher than
        // the label.
        Assert.Equal(label.Text.Length + 1, label.Generator.Characters.Length);
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void A_still_picture_takes_the_place_of_one_that_is_loading()
    {
        var label = Show("custom", 1, 0.5f);
        label.Text = "<quad anim=1/><quad name=blue anim=x/>";
        // One frame lets the label begin with the old pictures. The eight frames after the change
        // leave time for a late one to arrive, and it must not appear.
        _game.Step();
        label.Text = "<quad name=red/>";
        _game.Step(8);
        var pixels = Screen.Capture();
        Assert.Contains(pixels, pixel => pixel.Equals(Color.Red));
        Assert.DoesNotContain(pixels, pixel => pixel.Equals(Color.Blue));
    }

    [Fact]
    public void Another_loader_gives_the_text_its_pictures_anew()
    {
        var label = (CustomText)Show("custom", 1, 0.5f);
        label.Text = "<quad name=red size=20/>";
        _game.Step(3);
        // Only the loader changes and the text is not set again, so blue appears only if the label
        // asks for its pictures once more.
        label.LoadSprite = name => Resources.Load<Sprite>(name == "red" ? "icons/blue" : "");
        _game.Step(3);
        Assert.Contains(Screen.Capture(), pixel => pixel.Equals(Color.Blue));
    }

    [Fact]
    public void A_picture_stands_at_the_left_of_a_gap_that_is_wider()
    {
        Show("custom", 1, 0.5f).Text = "<quad name=red size=20 width=4 />口";
        _game.Step(3);
        var pixels = Screen.Capture();
        var end = Places(pixels, pixel => pixel == (Color32)Color.Red).Max(place => place.X);
        // The gap is 4 * 20 = 80 units wide and the picture takes the first 20, so the letter
        // begins about 60 after it. The range allows for the empty margin beside the letter.
        Assert.InRange(Places(pixels, pixel => pixel.r > 50 && pixel.r == pixel.b).Min(place => place.X) - end, 55, 70);
    }

    static string Picture(string kind, string name) => kind switch
    {
        "custom" => $"<quad name={name} size=20/>",
        "emoji" => $"<t=1,{name}>",
        _ => $"[#{name}]",
    };

    /// <summary>
    /// For a custom label the first and last letters go into lb and rb and only the middle stands
    /// between the tags, so the text needs at least two letters.
    /// </summary>
    static string Link(string kind, string text, string target) =>
        kind == "custom" ? $"<a msg={target} lb={text[0]} rb={text[^1]}>{text[1..^1]}</a>" : $"<t=4,{text}={target}>";

    /// <summary>Shows a label that is stretched over a part of the canvas, so that its size differs from its size delta.</summary>
    Label Show(string kind, float scale, float pivot)
    {
        _canvas.ScaleFactor = scale;
        var made = new SceneObject("label");
        made.Transform.SetParent(_canvas.Transform, false);
        // An InlineText gets its pictures from a manager above it, which has to be ready before
        // the label is made.
        if (kind == "inline")
        {
            var manager = _canvas.Object.Add<InlineManager>();
            manager.PreparedAtlas = ["Squares.asset"];
            manager.Initialize();
        }
        Label label = kind switch
        {
            "custom" => made.Add<CustomText>(),
            "emoji" => made.Add<EmojiText.EmojiText>(),
            _ => made.Add<InlineText>(),
        };
        made.Add<Ear>();
        label.FontSize = 20;
        label.RectTransform.Pivot = new(pivot, pivot);
        // The anchors span 0.8 of the canvas: 240 units at a scale of 1, and 160 at 1.5, where the
        // canvas is only 200 wide. The horizontal size delta stays 0.
        label.RectTransform.AnchorMin = new(0.1f, 0.5f);
        label.RectTransform.AnchorMax = new(0.9f, 0.5f);
        label.RectTransform.SizeDelta = new(0, 60);
        return label;
    }

    void AssertPictureInGap(Color32 color)
    {
        _game.Step(3);
        var pixels = Screen.Capture();
        var picture = Places(pixels, pixel => pixel == color);
        var letters = Places(pixels, pixel => pixel.r > 50 && pixel.r == pixel.b);
        Assert.NotEmpty(picture);
        var (left, right) = (picture.Min(p => p.X), picture.Max(p => p.X));
        // The search goes up to the right edge of the picture, not the left one, so a letter that
        // reaches into the picture makes "before" too large and the check below fails.
        var before = letters.Where(p => p.X < right).Max(p => p.X);
        var after = letters.Where(p => p.X > before).Min(p => p.X);
        Assert.True(before < left && right < after, $"letters end at {before}, picture from {left} to {right}, letters from {after}");
        Assert.InRange((left + right) / 2, letters.Min(p => p.X), after);
        // The space on both sides may differ by 4 pixels. With letters up to 100, a picture from
        // 103 to 122 and letters from 126 on, it is 3 - 4 = -1, which passes.
        Assert.True(Math.Abs(left - before - (after - right)) <= 4,
            $"letters end at {before}, picture from {left} to {right}, letters from {after}");
        Assert.InRange(picture.Average(p => p.Y) - letters.Average(p => p.Y), -8, 8);
    }

    /// <summary>
    /// The pixels lie row by row, so with a width of 300 index 605 is column 5 of row 2.
    /// </summary>
    static (int X, int Y)[] Places(Color32[] pixels, Func<Color32, bool> isMeant) =>
        [.. from i in Enumerable.Range(0, pixels.Length) where isMeant(pixels[i]) select (i % Width, i / Width)];
}
