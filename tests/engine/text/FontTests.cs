using Engine;
using SkiaSharp;
using Xunit;

namespace Tests.engine.text;

public sealed class FontTests(BarePackage package) : IClassFixture<BarePackage>
{
    static bool Has(string letters)
    {
        using var font = new SKFont(Font.Default.Typeface);
        return font.ContainsGlyphs(letters);
    }

    [Fact]
    public void Every_package_brings_the_font_with_its_licence()
    {
        using var game = new TestGame(o => o with { Package = package.File });
        Assert.True(Has("Ag 灯笼，（）"));
        Assert.Contains("TERMS AND CONDITIONS", Resources.Load<TextAsset>("Fonts/Licence")!.Text);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Without_it_the_log_tells_once()
    {
        using var game = new TestGame();
        Assert.False(Has("A"));
        Assert.Same(Font.Default, Font.Default);
        Assert.Equal(LogKind.Error, Assert.Single(game.Log).Kind);
    }
}
