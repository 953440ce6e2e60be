/*
 * Checks how TextEditor adapts what is entered before it replaces the selection: line breaks, the
 * length limit, surrogate pairs and the filter all have a say.
 */
using Engine;
using Xunit;

namespace Tests.engine.text;

public sealed class TextEditorTests
{
    /// <summary>
    /// The limit counts UTF-16 units of the whole text, and 0 means none. With 6, the four units
    /// that stay leave room for two: after the 1 the emoji needs two, so it is dropped whole, and
    /// the 2 behind it goes too.
    /// </summary>
    [Theory]
    [InlineData("one\r\ntwo\nthree", true, 0, "a-one two three-b")]
    [InlineData("one\r\ntwo", false, 0, "a-one\ntwo-b")]
    [InlineData("12345", false, 6, "a-12-b")]
    [InlineData("1😀2", false, 6, "a-1-b")]
    public void What_is_entered_has_to_fit(string entered, bool oneLine, int limit, string expected)
    {
        var editor = new TextEditor { Text = "a-?-b", OneLine = oneLine, Limit = limit };
        // The question mark is selected, so the entered text replaces it.
        editor.Select(3, 2);
        editor.Enter(entered);
        Assert.Equal((expected, expected.Length - 2), (editor.Text, editor.Caret));
    }

    [Fact]
    public void The_caret_never_stands_inside_a_character()
    {
        var editor = new TextEditor { Text = "a😀b" };
        // Place 2 lies between the emoji's two halves, so the caret goes back to 1.
        editor.MoveTo(2, false);
        editor.Enter("x");
        Assert.Equal("ax😀b", editor.Text);
    }

    [Fact]
    public void A_filter_sees_each_unit_with_the_text_before_it()
    {
        var seen = "";
        var editor = new TextEditor
        {
            Text = "[]",
            Filter = (text, place, unit) =>
            {
                seen += $"{text}{place} ";
                // Refusing only the low half removes the high one too, or a lone half would stay
                // in the text.
                return char.IsLowSurrogate(unit) ? '\0' : char.ToUpperInvariant(unit);
            },
        };
        editor.Select(1, 1);
        editor.Enter("a😀b");
        Assert.Equal("[AB]", editor.Text);
        Assert.StartsWith("[]1 [A]2 ", seen);
    }
}
