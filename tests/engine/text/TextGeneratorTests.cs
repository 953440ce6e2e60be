/*
 * Checks what TextGenerator makes of a text: which units show, where lines break and stand, and
 * which size is chosen. Generate lays a text out with a fresh generator; Box, Seen and Breaks then
 * turn its vertices, characters and lines into rectangles, unit indices and line starts that are
 * easy to compare. Indices count the UTF-16 units of the source text, tags included, with one more
 * entry for the end. The default font must be there, so a game with the package runs from
 * construction to Dispose.
 */
using System;
using System.Linq;
using Engine;
using Engine.Rendering;
using Engine.UI;
using Xunit;

namespace Tests.engine.text;

/// <summary>Many texts here are Chinese, because those characters are exactly as wide as the font size.</summary>
public sealed class TextGeneratorTests(BarePackage package) : IClassFixture<BarePackage>, IDisposable
{
    /// <summary>
    /// With this pivot the box's top left corner is the origin: x runs from 0 to 200 and y from 0
    /// down to -200.
    /// </summary>
    static readonly TextSettings s_settings = new() { FontSize = 20, Extents = new(200, 200), Pivot = new(0, 1), Markup = true };

    readonly TestGame _game = new(o => o with { Package = package.File });

    public void Dispose() => _game.Dispose();

    static TextGenerator Generate(string text, in TextSettings settings)
    {
        var generator = new TextGenerator();
        generator.Generate(text, settings);
        return generator;
    }

    static Rect Box(TextGenerator generator, int unit)
    {
        // Corner 3 is the bottom left and corner 1 the top right, which is all a rectangle needs.
        var corners = generator.Vertices.Slice(unit * 4, 4);
        return Rect.MinMax(corners[3].Position.x, corners[3].Position.y, corners[1].Position.x, corners[1].Position.y);
    }

    /// <summary>
    /// Units that show nothing, such as those of a tag, keep a quad without area, so the size of
    /// the box tells them apart.
    /// </summary>
    static int[] Seen(TextGenerator generator) =>
        [.. Enumerable.Range(0, generator.Characters.Length).Where(i => Box(generator, i) is { width: > 0, height: > 0 })];

    static int[] Breaks(TextGenerator generator) => [.. generator.Lines.ToArray().Select(line => line.First)];

    /// <summary>
    /// A tag counts only if its value is valid and its partner exists; otherwise it stays as text.
    /// A closing tag takes the nearest open one of its name, whatever the case, so of two size tags
    /// with one end the outer is shown. A quad appears at the unit of its opening bracket.
    /// </summary>
    [Theory]
    [InlineData("ab", "ab")]
    [InlineData("<b>a</b>", "a")]
    [InlineData("<quad size=20 width=1.25/>x", "<x")]
    [InlineData("<foo>a<b>", "<foo>a<b>")]
    [InlineData("<B><i>a</b>b</I>c</i></size>", "abc</i></size>")]
    [InlineData("<size=9><size=99>a</size>b", "<size=9>ab")]
    [InlineData("<size=big>a</size><size=-1>b</size><color=#12>", "<size=big>a</size><size=-1>b</size><color=#12>")]
    [InlineData("a < b > c <<i>d</i>", "a<b>c<d")]
    [InlineData("a b\tc\nd\r\0\u200b\ufe0f", "abcd")]
    public void Every_unit_has_a_quad_but_only_letters_show(string text, string seen)
    {
        var generator = Generate(text, s_settings);
        Assert.Equal((text.Length + 1) * 4, generator.Vertices.Length);
        Assert.Equal(seen, string.Concat(Seen(generator).Select(i => text[i])));
    }

    [Fact]
    public void The_first_half_of_a_pair_shows_it_and_lone_halves_nothing() =>
        Assert.Equal([0, 2], Seen(Generate("\ud83d\ude00x\ude00\ud83d", s_settings)));

    [Fact]
    public void Tags_change_what_they_enclose()
    {
        const string Text = "<Quad Size=20 name=a/b Width = 1.25 >口<size=40>口<color=#ff000080>口</size>"
            + "<color=Yellow>口</color>口</color>口<size=999>口</size>";
        // The extent of 2000 keeps everything on one line, and the quad is 20 * 1.25 = 25 wide.
        var generator = Generate(Text, s_settings with { Color = new(0, 0, 255, 128), Extents = new(2000, 400) });
        Assert.Equal(25, Box(generator, 0).width);
        Assert.Equal(20, Box(generator, 0).height);
        var letters = Seen(generator).Skip(1)
            .Select(i => (generator.Characters[i].Advance, Color: generator.Vertices[i * 4].Color)).ToArray();
        // The size tag ends while the colour is still open, so the fourth letter is back at 20.
        // The 999 is held to 300.
        Assert.Equal([20, 40, 40, 20, 20, 20, 300], letters.Select(l => l.Advance));
        // A tag's colour replaces the base colour, but the alphas multiply: 0x80 is 128, and 128 *
        // 128 / 255 gives 64 for red. Yellow brings full alpha and keeps 128.
        Color32 blue = new(0, 0, 255, 128), red = new(255, 0, 0, 64), yellow = new(255, 255, 0, 128);
        Assert.Equal([blue, blue, red, yellow, red, blue, blue], letters.Select(l => l.Color));
    }

    /// <summary>
    /// At width 60 three Chinese characters fill a line exactly. Spaces at the end may stick out,
    /// and tags stay on the line before the break. A word too long for any line first moves to a
    /// new one and is torn only there, so "illimit" ends at 9. Even at width 5 a line takes one
    /// whole character, never half a pair. A final line break opens an empty line.
    /// </summary>
    [Theory]
    [InlineData("口口口口口口", 60, new[] { 0, 3 })]
    [InlineData("口口 a a", 60, new[] { 0, 5 })]
    [InlineData("口口 a\u00a0a", 60, new[] { 0, 3 })]
    [InlineData("口口口   口", 60, new[] { 0, 6 })]
    [InlineData("口a口ab，", 60, new[] { 0, 3 })]
    [InlineData("口 illimitable", 60, new[] { 0, 2, 9 })]
    [InlineData("aaaa\u200baaaa", 60, new[] { 0, 5 })]
    [InlineData("口口口<b>口</b>", 60, new[] { 0, 6 })]
    [InlineData("口\r\n\n口\n", 60, new[] { 0, 3, 4, 6 })]
    [InlineData("<i>口</i> 口", 5, new[] { 0, 9 })]
    [InlineData("𠀀illimitable", 60, new[] { 0, 2, 9 })]
    [InlineData("😀😀", 5, new[] { 0, 2 })]
    public void Lines_break_at_spaces_and_around_Chinese(string text, float width, int[] breaks)
    {
        // Uneven scales bring rounding, which must not push a line that fits exactly over its
        // edge.
        foreach (var scale in new[] { 0.96f, 1, 1.5352f })
            Assert.Equal(breaks, Breaks(Generate(text, s_settings with { Extents = new(width, 200), Scale = scale })));
    }

    /// <summary>
    /// Of three lines two fit into 50, which leaves four units and the end. The first line stays
    /// even where the height is only 5.
    /// </summary>
    [Theory]
    [InlineData(50, Label.VerticalWrap.Cut, 4)]
    [InlineData(5, Label.VerticalWrap.Cut, 2)]
    [InlineData(5, Label.VerticalWrap.Overflow, 5)]
    public void What_is_cut_off_has_no_quads(float height, Label.VerticalWrap wrap, int units) =>
        Assert.Equal((units + 1) * 4, Generate("口\n口\n口", s_settings with { Extents = new(200, height), Vertical = wrap }).Vertices.Length);

    [Fact]
    public void Lines_stand_where_the_anchor_says()
    {
        foreach (var anchor in Enum.GetValues<TextAnchor>())
        {
            var generator = Generate("口\n口口", s_settings with { Alignment = anchor, Pivot = new(0.5f, 0.25f), Scale = 2 });
            // The anchors are numbered row by row from the top left, so the remainder gives the
            // column and the quotient the row.
            var across = (int)anchor % 3;
            var down = (int)anchor / 3;
            var height = generator.Lines[0].Height;
            // Scale 2 makes the box 400 by 400 and a letter 40 wide; the pivot puts the left edge
            // at -200 and the top at 300. Centred, one letter starts at -200 + (400 - 40) / 2 =
            // -20 and two start at -40.
            Assert.Equal([-200 + 180 * across, -200 + 160 * across],
                Breaks(generator).Select(first => generator.Characters[first].Position.x));
            Assert.Equal(300 - (400 - 2 * height) * down / 2, generator.Lines[0].Top, 0.01f);
            Assert.Equal(generator.Lines[0].Top - height, generator.Lines[1].Top, 0.01f);

            // Here the visible quads are aligned instead of the advances, so their common bounds
            // must touch the edge or the middle of the box.
            generator = Generate("口\n一口", s_settings with { Alignment = anchor, AlignsGlyphs = true });
            var seen = Seen(generator).Select(i => Box(generator, i)).ToArray();
            Assert.Equal(100 * across, seen.Min(b => b.x) + (seen.Max(b => b.XMax) - seen.Min(b => b.x)) * across / 2, 1f);
            Assert.Equal(-100 * down, seen.Max(b => b.YMax) - (seen.Max(b => b.YMax) - seen.Min(b => b.y)) * down / 2, 1f);
        }
    }

    [Theory]
    [InlineData("Lanterns for sale: 10 口 each")]
    [InlineData("<size=31>口a</size> <quad size=50 width=0.3> ab\n\n<i>口</i>  ")]
    public void Preferred_sizes_are_those_that_the_text_then_takes(string text)
    {
        foreach (var scale in new[] { 0.96f, 1, 1.5352f })
        {
            var settings = s_settings with { Scale = scale, LineSpacing = 1.2f };
            // Preferred sizes come out scaled while extents go in unscaled, hence the division. At
            // this width only the text's own line breaks count; one unit less must force another.
            var width = new TextGenerator().PreferredWidth(text, settings) / scale;
            Assert.Equal(text.Count(c => c == '\n') + 1, Generate(text, settings with { Extents = new(width, 500) }).Lines.Length);
            Assert.NotEqual(text.Count(c => c == '\n') + 1, Generate(text, settings with { Extents = new(width - 1, 500) }).Lines.Length);

            // Width 70 makes the text wrap. Characters has an entry for each unit and the end as
            // long as no line is cut off, and one unit less of height has to lose a line.
            var height = new TextGenerator().PreferredHeight(text, settings with { Extents = new(70, 0) }) / scale;
            Assert.Equal(text.Length + 1, Generate(text, settings with { Extents = new(70, height) }).Characters.Length);
            Assert.NotEqual(text.Length + 1, Generate(text, settings with { Extents = new(70, height - 1) }).Characters.Length);
        }
    }

    [Fact]
    public void Best_fit_takes_the_largest_size_at_which_no_word_is_torn()
    {
        // Two letters at 50 fill the width of 100. Six take two lines both at 25 and at 26, so
        // there it is the height of 60 that stops the growth. The 500 letters fit at no allowed
        // size and get the smallest.
        var settings = s_settings with { BestFit = true, SmallestSize = 10, LargestSize = 100, Extents = new(100, 60) };
        Assert.Equal(50, Generate("口口", settings).FontSize);
        Assert.Equal(25, Generate("口口口口口口", settings).FontSize);
        Assert.InRange(Generate("illimitable", settings).FontSize, 15, 25);
        Assert.Equal(10, Generate(new('口', 500), settings).FontSize);
    }

    [Fact]
    public void Masses_of_tags_take_no_long_time()
    {
        const int Count = 100_000;
        // Processor time, which a busy machine doesn't stretch.
        var before = Environment.CpuUsage.TotalTime;
        // Openers without an end, ends without an opener and unfinished tags would each take far
        // too long if every one searched the whole rest of the text for its partner.
        foreach (var text in new[] { "<b>", "</b>", "<", "<quad a=", "<size=9>x" })
            Generate(string.Concat(Enumerable.Repeat(text, Count)), s_settings);
        Generate(string.Concat(Enumerable.Repeat("<i>", Count)) + string.Concat(Enumerable.Repeat("</i>", Count)), s_settings);
        Assert.InRange((Environment.CpuUsage.TotalTime - before).TotalSeconds, 0, 5);
    }
}
