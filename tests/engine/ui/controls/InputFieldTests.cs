/*
 * Checks the editing of text fields through simulated keys, typing, clipboard and mouse. Edit
 * creates a focused field from a marked text, Use plays a short script of keys, and Mark turns the
 * result back into marked text, so one string compares text, caret and selection together. Rules
 * and limits are set after Edit, which lets a test start from a text that they would refuse. Other
 * tests follow the Changed and Ended events, the caret's rectangle in Input.TextArea, and
 * scrolling.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Pointers;
using Engine.UI;
using Xunit;

namespace Tests.engine.ui.controls;

public sealed class InputFieldTests : IDisposable
{
    readonly TestGame _game = new(options => options with { Width = 1000, Height = 500 });
    readonly Canvas _canvas = new SceneObject("canvas").Add<Canvas>();
    readonly Finger _finger;

    public InputFieldTests() => _finger = Finger.Mouse(_game);

    public void Dispose() => _game.Dispose();

    /// <summary>A field with the focus. In the marked text "|" is the caret and "[" the other end of the selection.</summary>
    InputField Edit(string marked, InputField.LineMode lines = InputField.LineMode.One, float width = 240, float height = 48)
    {
        var field = ControlFactory.NewInputField(new(), _canvas.Transform, "");
        field.RectTransform.SizeDelta = new(width, height);
        field.Lines = lines;
        field.Text = marked.Replace("|", "").Replace("[", "");
        _game.Step();
        // The tap gives the field the focus, but it also moves the caret, so the selection is set
        // only afterwards.
        _finger.Tap("InputField");
        // Both places are found in the marked text, where the earlier mark shifts the later one by
        // one. In "on[e |two" the caret is found at 5 and belongs at 4. Without "[" both ends are
        // the same, and "|" must be present.
        var (caret, anchor) = (marked.IndexOf('|'), marked.IndexOf('['));
        if (anchor < 0) anchor = caret;
        else if (anchor < caret) caret--;
        else anchor--;
        field.Editor.Select(anchor, caret);
        return field;
    }

    /// <summary>The field's text, marked in the same way.</summary>
    static string Mark(InputField field)
    {
        var (caret, anchor) = (field.Editor.Caret, field.Editor.Anchor);
        var text = field.Text.Insert(caret, "|");
        // The caret's mark is already in, so an anchor behind it moves by one. With caret 1 and
        // anchor 4, "one two" becomes "o|ne [two".
        return caret == anchor ? text : text.Insert(anchor > caret ? anchor + 1 : anchor, "[");
    }

    /// <summary>Presses keys and types text: "^Left" is control with the left arrow, "+Left" shift with it, and 'ab' types ab.</summary>
    void Use(string actions)
    {
        // Actions are split at spaces, so a space to be typed is written as an underscore.
        foreach (var action in actions.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (action.StartsWith('\'')) _finger.Type(action.Trim('\'').Replace('_', ' '));
            else
            {
                var held = new List<KeyCode>();
                if (action.Contains('^')) held.Add(KeyCode.LeftControl);
                if (action.Contains('+')) held.Add(KeyCode.RightShift);
                // A misspelled key name throws here and fails the test instead of being skipped.
                _finger.Key(Enum.Parse<KeyCode>(action.Trim('^', '+')), held.ToArray());
            }
        }
    }

    /// <summary>
    /// With a selection, Right goes to its end without a further step. Control with Left stops at
    /// the start of a word, with Right at the end of one. An emoji built from several UTF-16 units
    /// counts as one step, and in a single line Up and Down go to the start and the end.
    /// </summary>
    [Theory]
    [InlineData("ab|", "'c' Left Left 'x'", "ax|bc")]
    [InlineData("one two|", "^Left ^Left Delete", "|ne two")]
    [InlineData("one, two|", "^Backspace", "one, |")]
    [InlineData("|one, two", "^Right ^Delete", "one|")]
    [InlineData("on|e two", "+Right +Right", "on[e |two")]
    [InlineData("on[e| two", "Left", "on|e two")]
    [InlineData("on[e| two", "Right", "one| two")]
    [InlineData("on[e t|wo", "'x'", "onx|wo")]
    [InlineData("on|e two", "+Home Backspace", "|e two")]
    [InlineData("on|e", "+End Delete 'ly'", "only|")]
    [InlineData("a[bc|d", "^C End ^V ^V", "abcdbcbc|")]
    [InlineData("a[bc|d", "^X Home ^V", "bc|ad")]
    [InlineData("ab|c", "^A 'x'", "x|")]
    [InlineData("a😀|b", "Backspace", "a|b")]
    [InlineData("|👨‍👩‍👧b", "Right +Right", "👨‍👩‍👧[b|")]
    [InlineData("ab|", "Up 'x' Down 'y'", "xaby|")]
    public void Keys_edit_a_line(string start, string actions, string expected)
    {
        var field = Edit(start);
        Use(actions);
        Assert.Equal(expected, Mark(field));
    }

    /// <summary>
    /// Moving through an empty or shorter line keeps the column the caret came from. Home and End
    /// work on the line as shown, so in wrapped text End stops after the fifth character, while
    /// control with Home goes to the start of the whole text.
    /// </summary>
    [Theory]
    [InlineData("one\ntwo\nthr|ee", "Up Up", "one|\ntwo\nthree")]
    [InlineData("lo|ng\n\nlong", "Down Down", "long\n\nlo|ng")]
    [InlineData("one\nt|wo", "Home Backspace", "one|two")]
    [InlineData("one|", "Return 'two' ^Home", "|one\ntwo")]
    [InlineData("一二|三四五六七八", "End 'x'", "一二三四五x|六七八")]
    [InlineData("一二三四五六七|八", "Up +End", "一二[三四五|六七八")]
    public void Keys_move_through_lines(string start, string actions, string expected)
    {
        // Room for five characters of full width.
        var field = Edit(start, InputField.LineMode.Many, 5 * 24 + 28, 200);
        Use(actions);
        Assert.Equal(expected, Mark(field));
    }

    /// <summary>
    /// A minus counts only at the start, a second point is dropped, and letters means here that 字
    /// is refused. In a one-line field the pasted pair \r\n becomes a single space, which also
    /// counts towards the limit of 3.
    /// </summary>
    [Theory]
    [InlineData(InputField.CharacterRule.Integer, 0, "-1-2", "-12")]
    [InlineData(InputField.CharacterRule.Decimal, 0, "a-1.5.2", "-1.52")]
    [InlineData(InputField.CharacterRule.LettersAndDigits, 0, "a_字1 b", "a1b")]
    [InlineData(InputField.CharacterRule.Any, 3, "ab\r\ncd", "ab ")]
    public void Rules_hold_for_what_is_typed_and_pasted(InputField.CharacterRule rule, int limit, string given, string expected)
    {
        var field = Edit("|");
        field.Allowed = rule;
        field.Limit = limit;
        Application.Clipboard = given;
        Use("^V");
        Assert.Equal(expected, field.Text);
        field.Text = "";
        // The same text now arrives unit by unit and must give the same result as the paste, so
        // the rules cannot depend on the way in.
        foreach (var unit in given.Replace("\r\n", " ")) _finger.Type(unit.ToString());
        Assert.Equal(expected, field.Text);
    }

    /// <summary>
    /// A refused input must not delete the selection it would have replaced. In the second case,
    /// "abc" is already over the limit of 2, and replacing c would still leave 3 characters.
    /// </summary>
    [Theory]
    [InlineData(InputField.CharacterRule.Integer, 0, "1[2|", "'x'")]
    [InlineData(InputField.CharacterRule.Any, 2, "ab|c[", "'x'")]
    [InlineData(InputField.CharacterRule.Any, 0, "a[b|", "^V")]
    [InlineData(InputField.CharacterRule.Decimal, 0, "|-5", "'.'")]
    public void When_nothing_gets_in_text_and_selection_stay(InputField.CharacterRule rule, int limit, string start, string actions)
    {
        Application.Clipboard = "";
        var field = Edit(start);
        field.Allowed = rule;
        field.Limit = limit;
        Use(actions);
        Assert.Equal(start, Mark(field));
    }

    [Fact]
    public void A_book_from_the_clipboard_does_not_stop_the_game()
    {
        var field = Edit("|");
        Application.Clipboard = new string('1', 300_000);
        Use("^V");
        Assert.Equal(300_000, field.Text.Length);
        field.Text = "";
        field.Allowed = InputField.CharacterRule.Integer;
        Use("^V");
        // With a character rule in force, the same paste is cut to 10,000 characters, although no
        // limit was set.
        Assert.Equal(10_000, field.Text.Length);
    }

    [Fact]
    public void Validations_are_asked_for_each_unit_and_the_last_answer_counts()
    {
        var field = Edit("x|");
        var asked = new List<string>();
        field.Validate += (text, position, character) =>
        {
            asked.Add($"{text} {position} {(int)character:X}");
            return character;
        };
        // A multicast delegate calls each handler with the same arguments and returns the last
        // result. Here that makes a capital letter, or '\0', which keeps the unit out.
        field.Validate += (_, _, character) => char.IsSurrogate(character) ? '\0' : char.ToUpperInvariant(character);
        _finger.Type("a😀");
        Assert.Equal("xA", field.Text);
        // Both halves of the emoji are asked for at position 2, because the first one was refused
        // and the text did not grow.
        Assert.Equal(["x 1 61", "xA 2 D83D", "xA 2 DE00"], asked);
    }

    [Fact]
    public void It_takes_text_only_while_it_is_edited_and_tells_the_end_once()
    {
        var field = Edit("|");
        var told = new List<string>();
        field.Changed.Add(text => told.Add("changed " + text));
        field.Ended.Add(text => told.Add("ended " + text));
        var caret = Input.TextArea!.Value;
        // The field is 240 wide in the middle of 1000, so it starts at 380, and the text begins 14
        // further in.
        Assert.Equal(394, caret.x);
        _finger.Type("a");
        Assert.True(Input.TextArea!.Value.x > caret.x);
        // Return ends the editing, so the b that follows goes nowhere.
        Use("Return 'b'");
        Assert.Equal((false, null), (field.IsEdited, Input.TextArea));

        _finger.Tap("InputField");
        Use("'c'");
        _finger.Tap(new Vector2(10, 10));
        _finger.Tap("InputField");
        // Switching the object off ends the editing too, and is told like any other end.
        field.Object.SetActive(false);
        field.Object.SetActive(true);
        _game.Step();
        _finger.Tap("InputField");
        Use("'d'");
        field.SetSilently("");
        // This handler changes the text while the end is being told. That gives one more change,
        // the last entry below, but no second end.
        field.Ended.Add(_ => field.Text = "");
        Use("'e' Return");
        Assert.Equal(
            ["changed a", "ended a", "changed ac", "ended ac", "ended ac", "changed acd", "changed e", "ended e", "changed "],
            told);
    }

    [Fact]
    public void It_can_be_edited_while_it_has_a_label_on_a_canvas()
    {
        var label = new SceneObject("Own").Add<Label>();
        var field = label.Object.Add<InputField>();
        field.Label = label;
        label.Transform.SetParent(_canvas.Transform, false);
        _game.Step();
        _finger.Tap("Own");
        _finger.Type("a");
        Assert.Equal("a", label.Text);

        field = Edit("|");
        // The label goes away in the middle of editing. The field has to give up the focus and the
        // text area without an exception in the log.
        SceneObject.Destroy(field.Label!.Object);
        _game.Step(2);
        Assert.Equal((false, null), (field.IsEdited, Input.TextArea));
        Assert.DoesNotContain(_game.Log, line => line.Kind == LogKind.Exception);
    }

    /// <summary>
    /// A double click selects whole words, and dragging extends the selection by words. Dragged
    /// backwards from place 5, the anchor moves to the end of "two", so that the word first clicked
    /// stays selected.
    /// </summary>
    [Theory]
    [InlineData(1, 5, 5, "one t|wo three")]
    [InlineData(2, 5, 5, "one [two| three")]
    [InlineData(3, 5, 5, "[one two three|")]
    [InlineData(1, 5, 1, "o|ne t[wo three")]
    [InlineData(2, 5, 1, "|one two[ three")]
    [InlineData(2, 5, 9, "one [two three|")]
    public void A_mouse_selects_characters_words_and_lines(int clicks, int from, int to, string expected)
    {
        var field = Edit("one two three|");
        // Finds where a character is on the screen by placing the caret there and reading its
        // rectangle after a step.
        Vector2 PointAt(int place)
        {
            field.Editor.Select(place, place);
            _game.Step();
            return Input.TextArea!.Value.Center;
        }
        var (start, end) = (PointAt(from), PointAt(to));
        // Edit has just tapped the field. The wait keeps that tap from counting as the first of a
        // double click.
        _finger.Wait(1);
        for (var i = 1; i < clicks; i++) _finger.Tap(start);
        // The press is the last of the clicks and stays down, so the move drags with that click
        // count.
        _finger.Press(start);
        _finger.Move(end);
        Assert.Equal(expected, Mark(field));
    }

    [Fact]
    public void The_text_moves_so_that_the_caret_stays_in_its_frame()
    {
        // Twenty characters of 24 units need 480, far more than the field's width of 240.
        var field = Edit("|" + new string('一', 20));
        var view = ((RectTransform)field.Label!.Transform.Parent!);
        bool IsSeen() => RectTools.Contains(view, Input.TextArea!.Value.Center);
        var start = field.Label.Transform.Position;
        Use("End");
        Assert.True(IsSeen());
        var scrolled = field.Label.Transform.Position;
        Use("Left Left");
        // The caret moved within the frame, so the text has no reason to scroll.
        Assert.Equal(scrolled, field.Label.Transform.Position);
        Use("^A Delete");
        Assert.Equal(start, field.Label.Transform.Position);

        // A pointer held outside of the frame goes on selecting.
        field.Text = new string('一', 20);
        _finger.Press("InputField");
        // The field reaches 120 to each side of its middle, so this point is 80 outside of it. The
        // pointer then rests, and the selection must go on to the end by itself.
        _finger.Move(Finger.On("InputField").Point + new Vector2(200, 0));
        _finger.Wait(1);
        Assert.Equal(20, field.Editor.Caret);
        Assert.True(IsSeen());
        _finger.Release();

        // Without the focus the field scrolls back to its start, and the next press hits the letters shown there.
        _finger.Tap(new Vector2(10, 10));
        Assert.Equal(start, field.Label.Transform.Position);
        _finger.Tap(Finger.On("InputField", 0.2f));
        // If the press were measured against the text as it was scrolled before, the caret would
        // land many characters further on.
        Assert.Equal(1, field.Editor.Caret);
    }
}
