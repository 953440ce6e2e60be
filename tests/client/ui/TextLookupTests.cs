/*
 * Checks three sources of text for a key: the package's tables, the dictionary that the scripts
 * supply, and a picker component with lists of its own. Each test runs in its own game, which is
 * disposed of when the test ends. The first two sources depend on something that has to be started
 * first, so those tests also look up a key while it is missing.
 */
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

public sealed class TextLookupTests(ScreenPackage package) : IClassFixture<ScreenPackage>
{
    [Fact]
    public void The_table_gives_its_text_or_else_the_key()
    {
        using var game = new TestGame(o => o with { Package = package.File });
        // Without tables the answer is an empty text, not the key. Once they have started, Raft
        // returns as its own key, while Blank stays empty.
        Assert.Equal("", LocalizationHelper.GetLocalDict("Boat"));
        TestTables.Start();
        Assert.Equal(["Paper boat", "", "Raft"], "Boat Blank Raft".Split().Select(LocalizationHelper.GetLocalDict));
    }

    [Fact]
    public void The_scripts_dictionary_comes_and_goes_with_the_launcher()
    {
        using var game = new TestGame(o => o with { Package = package.File });
        var launcher = new SceneObject().Add<KZLuaLauncher>().Object;
        Assert.Equal("Script boat", UITextTranslateHelper.GetDictValue("Boat"));
        launcher.SetActive(false);
        Assert.Equal("", UITextTranslateHelper.GetDictValue("Boat"));
    }

    /// <summary>What the scripts give as their dictionary, and what a label with the key "7" then says.</summary>
    [Theory]
    [InlineData("{ ['7'] = { CHS = 'seven' } }", "seven")]
    [InlineData("{ [7] = { CHS = 49 } }", "49")]
    [InlineData("{ 'no row', {}, { CHS = {} }, ['7'] = { CHS = 'seven' } }", "seven")]
    [InlineData("{ {}, {}, {}, {}, {}, {}, { CHS = 'earlier' }, ['7'] = { CHS = 'later' } }", "later")]
    [InlineData("{ ['7'] = { CHS = '' } }", "template")]
    [InlineData("{ ['8'] = { CHS = 'eight' } }", "template")]
    [InlineData("nil", "template")]
    public void A_label_takes_its_text_from_the_scripts_dictionary(string rows, string text)
    {
        // The key "7" is found as a string or as a number. Six empty rows put 'earlier' at the
        // number 7, yet the string key '7' wins. With an empty text, no matching row or nil, the
        // label keeps its template.
        using var game = new ScriptGame().Start($"function SDDict_All() return {rows} end");
        UITextTranslateHelper.Init();
        var root = ListBuilder.Cell<UITextTranslate>();
        var translate = root.Get<UITextTranslate>()!;
        var label = root.Add<Label>();
        translate.textKey = "7";
        translate.uiText = label;
        label.Text = "template";
        root.SetActive(true);
        Assert.Equal(text, label.Text);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData("Size", "{0} to load")]
    [InlineData("size", "size")]
    [InlineData("Textless", "Textless")]
    public void The_picker_gives_the_first_text_of_a_key_or_else_the_input(string input, string text)
    {
        using var game = new TestGame();
        var picker = new SceneObject().Add<KZLocalizationPicker>();
        Assert.Equal(input, picker.GetLocalString(input));
        // Keys and texts pair up by index, and the first match wins. Textless has index 2, past
        // the two texts, so the input comes back.
        picker.queryKeys = ["Size", "Size", "Textless"];
        picker.queryVales = ["{0} to load", "second"];
        Assert.Equal(text, picker.GetLocalString(input));
    }
}
