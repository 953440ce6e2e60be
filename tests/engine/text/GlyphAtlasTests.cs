using System;
using System.Linq;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.engine.text;

public sealed class GlyphAtlasTests(BarePackage package) : IClassFixture<BarePackage>
{
    /// <summary>More large letters than the atlas has room for in its eight pages.</summary>
    const int Letters = 300;

    /// <summary>Generates this many large letters and returns how many got a place in the atlas.</summary>
    static int Show(int count)
    {
        var generator = new TextGenerator();
        var letters = string.Concat(Enumerable.Range(0, count).Select(i => (char)('一' + i)));
        generator.Generate(letters, new() { FontSize = 400, Extents = new(1e6f, 0) });
        return Enumerable.Range(0, count).Count(i => generator.Vertices[i * 4].Position != generator.Vertices[i * 4 + 2].Position);
    }

    [Fact]
    public void Full_pages_are_emptied_between_two_frames()
    {
        using var game = new TestGame(o => o with { Package = package.File });
        Assert.InRange(Show(Letters), Letters / 2, Letters - 1);
        Assert.Equal(0, GlyphAtlas.Page(0).Bytes[0]);
        Assert.True(GlyphAtlas.Page(0).Bytes.ContainsAnyExcept((byte)0));
        var version = GlyphAtlas.Version;
        game.Step();
        Assert.NotEqual(version, GlyphAtlas.Version);
        Assert.False(GlyphAtlas.Page(0).Bytes.ContainsAnyExcept((byte)0));

        // A text that needs more room than there is must not empty the pages in every frame.
        version = GlyphAtlas.Version;
        Show(Letters);
        game.Step(2);
        Assert.Equal(version, GlyphAtlas.Version);
        Show(Letters + 1);
        game.Step();
        Assert.NotEqual(version, GlyphAtlas.Version);
        Assert.Equal(10, Show(10));
        Assert.Single(game.Log);
    }
}
