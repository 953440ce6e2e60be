/*
 * Checks labels whose text holds tags such as [#red], and the InlineManager above them that draws
 * the pictures from its atlases. The constructor renders off screen and prepares one atlas; Show
 * then puts a label below the manager. Most tests step the game and judge the result by Count, the
 * number of purely red and purely blue pixels on the screen, or by the picture data and the lines
 * that the label has worked out.
 */
using System;
using System.Linq;
using EmojiUI;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests;

public sealed class InlineTextTests : IClassFixture<RichTextPackage>, IDisposable
{
    readonly TestGame _game;
    readonly InlineManager _manager;

    public InlineTextTests(RichTextPackage package)
    {
        _game = new(o => o with { Package = package.File, Display = Display.OffScreen, Width = 200, Height = 100 });
        _manager = new SceneObject("canvas").Add<Canvas>().Object.Add<InlineManager>();
        // The atlases must be listed before Initialize. A test that adds another one has to call
        // Initialize again.
        _manager.PreparedAtlas = ["Squares.asset"];
        _manager.Initialize();
    }

    public void Dispose() => _game.Dispose();

    /// <summary>"blink" is blue for a tenth of a second, then red for a fifth. The pictures of both labels may share a mesh.</summary>
    [Theory]
    [InlineData(EmojiRenderType.RenderUnit)]
    [InlineData(EmojiRenderType.RenderGroup)]
    public void Each_picture_is_drawn_once_where_its_label_is(EmojiRenderType type)
    {
        _manager.RenderType = type;
        var first = Show("[#red]口[#blink]", 25);
        var second = Show("[#red]", -25);
        _game.Step(2);
        // The three pictures are equally large, so the blue pixels of "blink" measure one picture.
        // At first two are red and one is blue; four frames later "blink" has turned red as well,
        // which makes three. A picture drawn twice or left out would break these ratios.
        var (red, blue) = Count();
        Assert.Equal(red, 2 * blue);
        _game.Step(4);
        Assert.Equal((3 * blue, 0), Count());

        first.RectTransform.AnchoredPosition += new Vector2(10, -3);
        _game.Step(2);
        Assert.Equal((3 * blue, 0), Count());
        _manager.AnimationSpeed = 0;
        // This swaps the two render types while labels are alive, and relies on their values being
        // 0 and 1. With a speed of 0 "blink" is blue again, and without the second label one red
        // and one blue picture remain.
        _manager.RenderType = 1 - type;
        second.Object.SetActive(false);
        _game.Step(2);
        Assert.Equal((blue, blue), Count());
        SceneObject.Destroy(first.Object);
        _game.Step(2);
        Assert.Equal((0, 0), Count());
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void A_label_that_changes_while_hidden_shows_its_new_pictures_and_size()
    {
        // The width of a single letter is the measure. A label that kept the size of its old text
        // would give 1 times this width, below the lower limit of 2.5.
        var label = Show("口", 0);
        var width = label.PreferredWidth;
        label.Object.SetActive(false);
        label.Text = "[#red]口口[9#red][#none]";
        label.Object.SetActive(true);
        _game.Step(2);
        Assert.True(Count().Red > 0);
        Assert.InRange(label.PreferredWidth, 2.5f * width, 5 * width);
        // The last entry is left out because the generator adds one character after the end of the
        // text.
        Assert.DoesNotContain(label.Generator.Characters.ToArray()[..^1], character => character.Advance == 0);
    }

    [Fact]
    public void A_fitted_label_shows_all_of_its_text_in_one_line()
    {
        // The space offers a place to break the line. If the preferred width came out too small,
        // the text would wrap there or the picture would be marked as ignored.
        var label = Show("口口 口口口[#red]", 0);
        var fitter = label.Object.Add<ContentFitter>();
        (fitter.Horizontal, fitter.Vertical) = (ContentFitter.Fit.Preferred, ContentFitter.Fit.Preferred);
        _game.Step(2);
        Assert.Equal((1, false), (label.Generator.Lines.Length, Assert.Single(label.PopEmojiData).ignore));
    }

    /// <summary>A picture whose digits were on two lines would stand between them.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("a")]
    [InlineData("Lanterns")]
    public void Each_of_many_pictures_stands_in_a_line(string before)
    {
        var label = Show(before + string.Concat(Enumerable.Repeat("[#red]", 25)), 0);
        label.RectTransform.SizeDelta = new(150, 200);
        _game.Step(2);
        // Pictures in one line share a height up to small differences, which the rounding removes.
        // There must be as many different heights as lines, so a picture halfway between two lines
        // would add one too many.
        var heights = label.PopEmojiData.Select(picture => MathF.Round(picture.pos[0].y)).Distinct();
        Assert.Equal((25, label.Generator.Lines.Length), (label.PopEmojiData.Count, heights.Count()));
        // Without this a text that fits in one line would pass and prove nothing. The different
        // beginnings shift the places where the lines break.
        Assert.True(label.Generator.Lines.Length > 1);
    }

    [Fact]
    public void Of_two_pictures_with_the_same_name_the_last_one_is_shown()
    {
        _manager.PreparedAtlas.Add("Masks.asset");
        _manager.Initialize();
        Show("[1#red]", 0);
        _game.Step(2);
        // The picture called red in the second atlas is blue, so the colour tells which of the two
        // was taken.
        Assert.Equal((0, true), (Count().Red, Count().Blue > 0));
        Assert.Equal("already exist :red ", Assert.Single(_game.Errors));
    }

    [Fact]
    public void A_picture_that_sticks_out_of_its_label_is_not_drawn()
    {
        var label = Show("[#red]", 0);
        // With Overflow the line is laid out although it is higher than the label's 15 units, so
        // the picture is missing because it sticks out and not because its line was dropped.
        label.Vertical = Engine.UI.Label.VerticalWrap.Overflow;
        label.RectTransform.SizeDelta = new(150, 15);
        _game.Step(2);
        Assert.Equal((0, 0), Count());
    }

    [Fact]
    public void The_debug_overlay_counts_the_living_labels()
    {
        var empty = EmojiTools.DumpDebugInfo();
        var label = Show(new string('口', 100), 0);
        EmojiTools.StartDumpGUI();
        _game.Step(2);
        // The letters are grey, with equal red and blue, so a pixel with much more red than blue
        // can only come from the overlay.
        Assert.Contains(Screen.Capture(), pixel => pixel.r > pixel.b + 50);
        Assert.NotEqual(Pictures(empty), Pictures(EmojiTools.DumpDebugInfo()));
        SceneObject.Destroy(label.Object);
        EmojiTools.EndDumpGUI();
        _game.Step(2);
        Assert.Equal(Pictures(empty), Pictures(EmojiTools.DumpDebugInfo()));
        Assert.Equal("1.5 KB", EmojiTools.Getsize(1536));

        // Compares only what follows the last colon, so other figures in the text may change
        // between two dumps.
        static string Pictures(string info) => info[info.LastIndexOf(':')..];
    }

    [Fact]
    public void A_list_that_is_released_twice_is_lent_to_one_user()
    {
        var list = ListPool<int>.Get();
        list.Add(1);
        ListPool<int>.Release(list);
        ListPool<int>.Release(list);
        Assert.Contains("already released", Assert.Single(_game.Errors));
        // If the second release had stored the list again, both calls of Get would return it and
        // two users would write to one list. It also comes back empty, although a 1 was in it when
        // it was released.
        Assert.Same(list, ListPool<int>.Get());
        Assert.Empty(list);
        Assert.NotSame(list, ListPool<int>.Get());
    }

    [Fact]
    public void Only_meshes_of_one_atlas_are_joined()
    {
        UnitMeshInfo mesh = new(), copy = new();
        mesh.SetAtlas(_manager.FindAtlas(0));
        mesh.SetVertLen(4);
        mesh.SetVert(3, Vector3.One);
        mesh.SetUVLen(4);
        copy.Copy(mesh);
        Assert.True(copy.Equals(mesh));
        copy.AddCopy(mesh);
        // The vertices are appended, so 4 + 4 = 8, and vertex 3 of the added mesh becomes 4 + 3 =
        // 7. Cutting both lengths back to 4 makes the meshes equal again.
        Assert.Equal((8, 8, Vector3.One), (copy.VertCnt, copy.UVCnt, copy.GetVert(7)));
        copy.SetVertLen(4);
        copy.SetUVLen(4);
        Assert.True(copy.Equals(mesh));
        mesh.SetAtlas(DataAsset.Create<SpriteAsset>());
        Assert.Throws<ArgumentException>(() => copy.AddCopy(mesh));
    }

    /// <summary>
    /// The label goes below the manager. With a height of 40, labels at 25 and -25 leave 10 units
    /// between them and do not cover each other.
    /// </summary>
    InlineText Show(string text, float y)
    {
        var label = new SceneObject("label").Add<InlineText>();
        label.Transform.SetParent(_manager.Transform, false);
        label.RectTransform.SizeDelta = new(150, 40);
        label.RectTransform.AnchoredPosition = new(0, y);
        label.Text = text;
        return label;
    }

    (int Red, int Blue) Count()
    {
        // Only exact matches count, so blended pixels at an edge belong to neither colour.
        var pixels = Screen.Capture();
        return (pixels.Count(pixel => pixel.Equals(Color.Red)), pixels.Count(pixel => pixel.Equals(Color.Blue)));
    }
}
