/*
 * Tests a text that is drawn with one sprite for each letter. The constructor sets up the letters
 * under a canvas, and each test sets a text, steps the game so that the letters are built, and
 * then reads their positions, scale and colour from the child object that holds them.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

public sealed class SpriteTextTests : IDisposable
{
    readonly TestGame _game = new();
    readonly UISpriteText _text;

    /// <summary>The sprite of "1" is 11 x 20 in size, and that of "2" 30 x 10.</summary>
    public SpriteTextTests()
    {
        var root = new SceneObject("Text");
        root.Transform.Parent = new SceneObject().Add<Canvas>().Transform;
        _text = root.Add<UISpriteText>();
        // Only the first character of letterChar counts. In "1x2 31" the x, the blank and the 3,
        // which has no sprite, draw nothing and take no room.
        _text.charSpritePairs =
        [
            new() { letterChar = "1x", letterSprite = Picture("One", 11, 20) },
            new() { letterChar = "2", letterSprite = Picture("Two", 30, 10) },
            new() { letterChar = "" },
            new() { letterChar = "3" },
        ];
    }

    Transform Letters => _text.Transform.GetChild(0);

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Text, height, greatest width, gap and alignment; then the letters' positions, their scale, and where the first one begins.
    /// </summary>
    [Theory]
    [InlineData("12", 0, 0, 0, UISpriteText.TextAlign.LEFT, "5 26", 1, 0)]
    [InlineData("1x2 31", 0, 0, 4, UISpriteText.TextAlign.LEFT, "5 30 54", 1, 0)]
    [InlineData("12", 40, 0, 0, UISpriteText.TextAlign.RIGHT, "5 26", 2, -82)]
    [InlineData("12", 40, 20, 0, UISpriteText.TextAlign.LEFT, "5 26", 0.4878f, 0)]
    [InlineData("12", 0, 0, 0, UISpriteText.TextAlign.CENTER, "5 26", 1, -20)]
    [InlineData("", 40, 20, 6, UISpriteText.TextAlign.CENTER, "", 1, 3)]
    public void Letters_stand_side_by_side(
        string text, int height, int most, int padding, UISpriteText.TextAlign align, string places, float scale, float start)
    {
        _text.fontHeight = height;
        _text.maxWidth = most;
        _text.padding = padding;
        _text.veticalPadding = 3;
        _text.textAlign = align;
        // An earlier, longer text is built first, so letters left over from it would show up in
        // the places.
        _text.SetText("212");
        _game.Step();
        _text.SetText(text);
        _game.Step();
        Assert.Equal(places, string.Join(' ', Enumerable.Range(0, Letters.ChildCount).Select(i => Letters.GetChild(i).LocalPosition.x)));
        Assert.All(Enumerable.Range(0, Letters.ChildCount), i => Assert.Equal(3 * i, Letters.GetChild(i).LocalPosition.y));
        Assert.Equal(scale, Letters.LocalScale.x, 0.001f);
        // The two letters are 11 + 30 = 41 wide. Height 40 over the tallest sprite's 20 gives
        // scale 2 and a right-aligned start of -82; a greatest width of 20 gives 20 / 41 = 0.4878.
        // The empty text starts at 3, half the gap of 6.
        Assert.Equal(start, Letters.LocalPosition.x, 0.001f);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_new_colour_shows_at_once_and_on_later_letters()
    {
        _text.text = "1";
        _game.Step();
        _text.SetFontColor(Color.Red);
        // No frame passes between the call and this check, so letters that already exist must
        // change at once.
        Assert.Equal(Color.Red, Letters.GetBelow<Image>()!.Color);
        _text.text = "12";
        _game.Step();
        Assert.All(Letters.GetAllBelow<Image>(), letter => Assert.Equal(Color.Red, letter.Color));
    }

    /// <summary>
    /// The pivot lies in the middle, so a letter's position is its centre: 11 + 30 / 2 = 26 for the
    /// second.
    /// </summary>
    static Sprite Picture(string name, int width, int height) =>
        new(new Texture2D(width, height), new(0, 0, width, height), new(0.5f, 0.5f), 100) { Name = name };
}
