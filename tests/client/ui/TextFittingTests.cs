/*
 * Tests components that adapt a label or an input field: font size, bubble and label size,
 * unbreakable spaces, refused characters, glyphs drawn ahead, line breaks before punctuation, and
 * typing letter by letter. Each test places its parts on one canvas with Show, sets the
 * component's fields and then compares sizes or text. Some components act within the call, others
 * need a frame, which is why only some tests step the game first. The package is shared by the
 * class, while the game is new for each case.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

public sealed class TextFittingTests : IClassFixture<BarePackage>, IDisposable
{
    readonly TestGame _game;
    readonly Canvas _canvas;

    public TextFittingTests(BarePackage package)
    {
        _game = new(o => o with { Package = package.File });
        _canvas = new SceneObject("Canvas").Add<Canvas>();
    }

    public void Dispose() => _game.Dispose();

    /// <summary>A text in a label of 100 x 60, the two limits, and the size that it gets.</summary>
    [Theory]
    [InlineData("never never never never never never", 25, 30, 24)]
    [InlineData("never never never never never never", 20, 30, 20)]
    [InlineData("never never never never never never", 30, 20, 20)]
    [InlineData("12345", 10, 40, 28)]
    [InlineData("1\r\n\r\n2", 10, 40, 28)]
    [InlineData("", 10, 40, 40)]
    public void The_font_shrinks_until_the_estimated_text_fits(string text, int least, int most, int size)
    {
        var fitter = new SceneObject().Add<UITextFontSizeFitter>();
        // The first call comes while no text is set and must simply do nothing.
        fitter.Resize();
        fitter.text = Show<Label>(text, 100, 60);
        (fitter.minFontSize, fitter.maxFontSize) = (least, most);
        fitter.Resize();
        // The size comes down from the upper limit and can end just under the lower one: 25 and 30
        // give 24. With crossed limits, 30 and 20, it stays at 20. An empty text keeps the upper
        // limit.
        Assert.Equal(size, fitter.text.FontSize);
    }

    [Fact]
    public void A_bubble_has_one_line_or_grows_downwards()
    {
        var label = Show<Label>("Hi", 10, 10);
        var bubble = label.Object.Add<TextChangeApplyBG>();
        var row = Show<Image>(70, 1).RectTransform;
        bubble.bg = Show<Image>(1, 1).RectTransform;
        // The list holds a null, which must be skipped, and the background itself, which must not
        // be resized a second time as a row.
        bubble.needSet = [null, row, bubble.bg];
        bubble.offset = 5;
        bubble.bgOffset = 10;
        bubble.maxWidth = 200;
        bubble.bestHeight = 40;
        bubble.SetSize();
        var width = label.PreferredWidth;
        // A single line keeps bestHeight for label and background, and bgOffset widens only the
        // background. The row isn't touched.
        Assert.Equal((new(width, 40), new(width + 10, 40), new(70, 1)),
            (label.RectTransform.SizeDelta, bubble.bg.SizeDelta, row.SizeDelta));

        label.Text = "a text that is longer than the bubble is wide";
        bubble.SetSize();
        var height = label.PreferredHeight;
        Assert.True(height > 40);
        // Past maxWidth the label is 200 wide and as high as its text. The background adds
        // bgOffset, 10, both ways; the row keeps its width and gets height + 10 + 5, the two
        // offsets together.
        Assert.Equal((new(200, height), new(210, height + 10), new(70, height + 15)),
            (label.RectTransform.SizeDelta, bubble.bg.SizeDelta, row.SizeDelta));
    }

    [Fact]
    public void A_label_grows_to_its_limit_and_shrinks_again()
    {
        var label = Show<Label>("short", 10, 10);
        var size = label.Object.Add<TextAutoSize>();
        size.mText = label;
        size.mSizeFitter = label.Object.Add<ContentFitter>();
        size.maxWidth = 150;
        // The short text comes twice, so the last round shows that the width limit is lifted again
        // after the long one.
        foreach (var (text, isOver) in new[] { ("short", false), ("a text that is too long for one line", true), ("short", false) })
        {
            label.Text = text;
            _game.Step(2);
            Assert.Equal(isOver ? 150 : label.PreferredWidth, label.RectTransform.Rect.width, 0.01f);
            Assert.Equal(label.PreferredHeight, label.RectTransform.Rect.height, 0.01f);
        }
    }

    /// <summary>An underscore stands for an unbreakable space.</summary>
    [Theory]
    [InlineData("a b c", "a_b_c")]
    [InlineData("a <quad name=x size=9/> <color = red>b c", "a_<quad name=x size=9/>_<color_=_red>b_c")]
    [InlineData("a < b and c > d", "a_<_b_and_c_>_d")]
    public void Spaces_become_unbreakable_also_those_of_a_later_text(string text, string shown)
    {
        var label = Show<Label>("one two", 10, 10);
        label.Object.Add<TextSpaceReplace>();
        // The text that was there before is changed as soon as the component is added, without a
        // frame.
        Assert.Equal("one\u00A0two", label.Text);
        label.Text = text;
        // Blanks inside a quad tag stay ordinary, while those in "<color = red>" or around a lone
        // "<" are replaced.
        Assert.Equal(shown, label.Text.Replace('\u00A0', '_'));
    }

    /// <summary>What is typed, and what the field takes of it.</summary>
    [Theory]
    [InlineData(false, "a灯, +1", "a灯, +1")]
    [InlineData(false, "a😀b☂c1\u20e3\ufe0fd", "abc1d")]
    [InlineData(true, "a, b+c。d", "a bcd")]
    public void A_field_refuses_emoji_and_punctuation(bool withPunctuation, string typed, string taken)
    {
        var input = ControlFactory.NewInputField(new(), _canvas.Transform, "");
        int calls = 0;
        input.Name = "Field";
        // This validator shifts each character by the number of calls before it. The expected text
        // is unshifted, so the filter must call it for each character yet not use its answer.
        input.Validate = (_, _, character) => (char)(character + calls++);
        var filter = new SceneObject();
        // The filter is inactive until its input and flag are set, so that it finds both when it
        // is enabled.
        filter.SetActive(false);
        var blocker = filter.Add<InputNoEmoji>();
        blocker.input = input;
        blocker.isBlockPunctuation = withPunctuation;
        filter.SetActive(true);
        var finger = new Finger(_game);
        _game.Step();
        finger.Tap("Field");
        finger.Type(typed);
        // typed.Length counts UTF-16 units, so an emoji such as 😀 makes two calls.
        Assert.Equal((taken, typed.Length), (input.Text, calls));
    }

    [Fact]
    public void Only_the_first_one_draws_letters_ahead()
    {
        // The second holder asks for another character, yet the atlas must hold as many non-zero
        // bytes as before. ToArray runs the two in order and only once; a lazy query would create
        // the holders again at each use.
        var drawn = new[] { "灯", "笼" }.Select(letters =>
        {
            var holder = new SceneObject();
            holder.SetActive(false);
            var cache = holder.Add<UICacheFonts>();
            cache.Arial = Font.Default;
            cache.ArialString = letters;
            holder.SetActive(true);
            return GlyphAtlas.Page(0).Bytes.ToArray().Count(value => value > 0);
        }).ToArray();
        Assert.True(drawn[0] > 0);
        Assert.Equal(drawn[0], drawn[1]);
    }

    /// <summary>A label as wide as six characters, the first characters of its lines, and how many line breaks it has got.</summary>
    [Theory]
    [InlineData("一二三四五六，七", "0 6", 1)]
    [InlineData("一二三四五六，二三四五，七", "0 6 12", 2)]
    [InlineData("一二三四五六 ，七", "0 7", 0)]
    [InlineData("一二三四五！，七", "0 6", 0)]
    [InlineData("一二三四五六/，七", "0 7", 1)]
    [InlineData("一二三四五六七八", "0 6", 0)]
    [InlineData("一二三四五六，二三四五六", "0 6 12", 1)]
    public void No_line_begins_with_punctuation(string text, string starts, int added)
    {
        // Six characters of 24 fit into 6.5 × 24 = 156, and the seventh doesn't.
        var label = Show<PunctuationWrapText>(text, 6.5f * 24, 200);
        label.Object.Add<ContentFitter>().Vertical = ContentFitter.Fit.Preferred;
        _game.Step();
        // In "一二三四五六，七" the comma would begin the second line. A break goes in before 六, at index
        // 5, so that 六 moves to index 6 and starts the line with the comma behind it. After "！" or
        // a blank no break is added.
        Assert.Equal(starts, string.Join(' ', label.Generator.Lines.ToArray().Select(line => line.First)));
        // The generator has one character more than the text it lays out. The added breaks are
        // found only there, as label.Text stays the same.
        Assert.Equal(text.Length + added, label.Generator.Characters.Length - 1);
        Assert.Equal(text, label.Text);
    }

    /// <summary>The text after a number of characters has been typed.</summary>
    [Theory]
    [InlineData("<color=#ff0000>Hi</color> there", 0, "")]
    [InlineData("<color=#ff0000>Hi</color> there", 1, "<color=#ff0000>H</color>")]
    [InlineData("<color=#ff0000>Hi</color> there", 2, "<color=#ff0000>Hi</color>")]
    [InlineData("<color=#ff0000>Hi</color> there", 4, "<color=#ff0000>Hi</color> t")]
    [InlineData("<color=#ff0000>Hi</color> there", 7, "<color=#ff0000>Hi</color> there")]
    [InlineData("<b>a<i>bc</i>d</b>efg", 2, "<b>a<i>b</i></b>")]
    [InlineData("a<quad size=20>bcd", 1, "a")]
    [InlineData("a<quad size=20>bcd", 2, "a<quad size=20>b")]
    [InlineData("1 < 2 <b>yes</b>", 5, "1 < 2")]
    [InlineData("1 < 2 <b>yes</b>", 7, "1 < 2 <b>y</b>")]
    [InlineData("a</b>bcd", 6, "a</b>b")]
    [InlineData("ab<b", 2, "ab")]
    [InlineData("", 1, "")]
    public void A_text_is_typed_with_its_tags_in_balance(string text, int count, string shown)
    {
        var (label, writer) = Typewriter(text, UIAnimationTextTypeWriter.TypeWriterType.ONECE);
        Assert.Equal("", label.Text);
        // At ten characters a second one is due every 0.1 s; the extra 0.0001 keeps rounding from
        // delaying it by a frame.
        _game.Step(count, 0.1001f);
        // Tags cost no time, and those still open are closed: two characters of
        // "<b>a<i>bc</i>d</b>efg" give "<b>a<i>b</i></b>". A quad counts as one character, and a
        // lone "<" as ordinary text. The last character comes together with the one before it, so
        // "Hi there" is complete after 7 steps.
        Assert.Equal(shown, label.Text);
        _game.Step(20, 0.1001f);
        Assert.Equal((text, false), (label.Text, writer.IsPlaying()));
    }

    [Fact]
    public void Typing_pauses_stops_and_begins_again()
    {
        var (label, writer) = Typewriter("abcdef", UIAnimationTextTypeWriter.TypeWriterType.LOOP);
        _game.Step(5, 0.1001f);
        Assert.Equal("abcdef", label.Text);
        _game.Step(2, 0.1001f);
        // LOOP begins again after the full text, and two steps later two characters are shown.
        Assert.Equal("ab", label.Text);
        writer.Pause();
        writer.SetText("new");
        _game.Step(2, 0.1001f);
        // While paused, a new text is only stored: the label keeps "ab", and Resume goes on with
        // the old text to "abc". Stop then shows the new text in full.
        Assert.Equal(("ab", false), (label.Text, writer.IsPlaying()));
        writer.Resume();
        _game.Step(1, 0.1001f);
        Assert.Equal("abc", label.Text);
        writer.Stop();
        Assert.Equal("new", label.Text);
    }

    /// <summary>Tags that never end, never begin or lie in each other.</summary>
    [Theory]
    [InlineData("<b>")]
    [InlineData("</b>")]
    [InlineData("<<")]
    [InlineData("a<")]
    [InlineData("<b>x</b>")]
    public void Hostile_markup_is_typed_without_delay(string piece)
    {
        // The division keeps each text at about 10,000 characters, whatever the length of the
        // piece.
        var text = string.Concat(Enumerable.Repeat(piece, 10_000 / piece.Length));
        var (label, writer) = Typewriter(text, UIAnimationTextTypeWriter.TypeWriterType.ONECE);
        _game.Step(3, 0.1001f);
        // At this speed a single frame is enough for the whole text, so one step must work through
        // thousands of tags.
        writer.wordsPerMin = 1e6f;
        _game.Step();
        Assert.Equal(text, label.Text);
        Assert.Empty(_game.Errors);
    }

    (Label, UIAnimationTextTypeWriter) Typewriter(string text, UIAnimationTextTypeWriter.TypeWriterType type)
    {
        var label = Show<Label>(text, 100, 100);
        // The label is inactive while the writer is set up, because autoPlay starts typing on
        // activation and needs the type and speed by then. The text is already set, and activation
        // empties the label.
        label.Object.SetActive(false);
        var writer = label.Object.Add<UIAnimationTextTypeWriter>();
        writer.wordsType = type;
        writer.wordsPerMin = 10;
        writer.autoPlay = true;
        label.Object.SetActive(true);
        return (label, writer);
    }

    T Show<T>(string text, float width, float height) where T : Label, new()
    {
        var label = Show<T>(width, height);
        label.Text = text;
        return label;
    }

    T Show<T>(float width, float height) where T : Graphic, new() => ScreenParts.Place<T>(_canvas, "part", width, height);
}
