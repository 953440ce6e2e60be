/*
 * Checks where letters get their glyphs: from the font asked for, else from the default font in
 * the package, else as plain boxes. The tests mostly compare quad widths measured by Widths, where
 * a null font stands for the default one. A TestGame has to be running before any font is used,
 * and whether it is given the package decides if a default font can be found.
 */
using System.Linq;
using Engine;
using Engine.UI;
using Packer;
using Xunit;

namespace Tests.engine.text;

public sealed class FontTests(BarePackage package) : IClassFixture<BarePackage>
{
    const string Letters = "Ag 灯笼，（）";

    /// <summary>The width of each letter's quad; 0 for one that shows nothing.</summary>
    static float[] Widths(Font? font, string text = Letters, int size = 100)
    {
        var generator = new TextGenerator();
        generator.Generate(text, new() { Font = font, FontSize = size, Extents = new(2000, 0) });
        // Each unit has four vertices, and corner 1 lies to the right of corner 0, so their x
        // differ by the quad's width.
        return [.. Enumerable.Range(0, text.Length)
            .Select(i => generator.Vertices[i * 4 + 1].Position.x - generator.Vertices[i * 4].Position.x)];
    }

    [Fact]
    public void Every_package_brings_the_font_with_its_licence()
    {
        using var game = new TestGame(o => o with { Package = package.File });
        // As boxes, A and g would both be 40 wide; six different widths can only come from real
        // glyphs.
        Assert.Equal(6, Widths(null).Distinct().Count(width => width > 0));
        Assert.Contains("TERMS AND CONDITIONS", Resources.Load<TextAsset>("Fonts/Licence")!.Text);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Without_it_the_log_tells_once_and_letters_are_boxes()
    {
        using var game = new TestGame();
        Assert.Equal([40, 40, 0, 80], Widths(null, "Ag 灯"));
        Assert.Same(Font.Default, Font.Default);
        Assert.Equal(LogKind.Error, Assert.Single(game.Log).Kind);
    }

    [Fact]
    public void A_font_takes_what_it_lacks_from_the_default_one()
    {
        using var game = new TestGame(o => o with { Package = package.File });
        var empty = (Font)AwaitedAssets.Empty(typeof(Font))!;
        empty.State = EngineObject.Life.Alive;
        Assert.Equal(Widths(null), Widths(empty));
        // Glyphs taken from the default font stay when that is destroyed.
        var lender = Font.Default;
        SceneObject.DestroyNow(lender);
        // Size 50 is new in this test, so these widths can't be left over from the comparison at
        // size 100.
        Assert.Equal(Widths(null, size: 50), Widths(empty, size: 50));
        Assert.Throws<DestroyedException>(() => lender.Prepare(Letters));
    }

    [Fact]
    public void An_unknown_name_means_the_default_font_and_a_damaged_file_is_not_packed()
    {
        using var content = new TemporaryContent { ["art/Resources/Fonts/Own.otf"] = "no font" };
        Assert.Contains("Own.otf", Assert.Throws<PackException>(content.Pack).Message);
        using var game = new TestGame(o => o with { Package = package.File });
        Assert.Same(Font.Default, Font.Named("Own.otf"));
    }

    [Fact]
    public void Prepared_letters_cost_nothing_later()
    {
        using var game = new TestGame(o => o with { Package = package.File });
        Font.Default.Prepare(Letters, 100);
        var before = GlyphAtlas.Page(0).Bytes.ToArray();
        // Two empty pages would be equal as well, so the page must hold something for the last
        // check to mean anything.
        Assert.Contains(before, value => value > 0);
        Widths(null);
        Assert.Equal(before, GlyphAtlas.Page(0).Bytes);
    }
}
