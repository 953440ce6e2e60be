/*
 * Tests how queued input events turn into the state that a game sees in a frame. Most cases are
 * written as text: Push turns each word pair into an event, a step takes the events in, and
 * Describe writes the state back as text to compare. Two further tests check typed text and the
 * gyroscope that follows the mouse. Events are pushed before the step that should show them, and
 * what a frame reports as new is gone in the next.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Xunit;

namespace Tests.engine.input;

public class InputTests
{
    /// <summary>
    /// Events frame by frame, and what each frame then shows: the number of events that counted, the pointers with
    /// their phase, and the keys (+ went down, - went up, = held).
    /// </summary>
    public static readonly TheoryData<string, string, string> Cases = new()
    {
        { "a finger", "Press 0 | Move 0 | | Release 0 |", "1 0:Began | 1 0:Moved | 0 0:Still | 1 0:Ended | 0" },
        { "a tap within one frame", "Press 0, Release 0 | |", "2 0:Began | 0 0:Ended | 0" },
        { "two taps within one frame", "Press 0, Release 0, Press 0, Release 0 | |", "4 0:Began | 0 0:Ended | 0" },
        { "a touch taken away", "Press 0 | Cancel 0, Release 0 |", "1 0:Began | 1 0:Cancelled | 0" },
        {
            "the mouse is a touch",
            "Press MouseLeft | Move Mouse | Release MouseLeft |",
            "1 -1:Began MouseLeft+= | 1 -1:Moved MouseLeft= | 1 -1:Ended MouseLeft- | 0"
        },
        { "but not its other buttons", "Press MouseRight | Move Mouse, Release MouseRight", "1 MouseRight+= | 2 MouseRight-" },
        { "two fingers", "Press 0, Press 1 | Release 0", "2 0:Began 1:Began | 1 0:Ended 1:Still" },
        {
            "only the first one",
            "Single, Press 0, Press 1, Press MouseLeft | Move 1, Release 1, Release MouseLeft | Release 0, Press 1",
            "1 0:Began | 0 0:Still | 2 0:Ended 1:Began"
        },
        { "a key", "KeyDown A | KeyRepeat A | KeyUp A |", "1 A+= | 1 A= | 1 A- | 0" },
        { "a key within one frame", "KeyDown Escape, KeyUp Escape |", "2 Escape+- | 0" },
        { "what never began", "Release 0, Move 0, Cancel 0, KeyUp A, KeyRepeat A, Release MouseLeft", "0" },
        { "what has no number", "KeyDown None, KeyDown 99999", "0" },
        {
            "the focus is lost",
            "Press MouseLeft, KeyDown A | FocusLost, FocusLost | Release MouseLeft, KeyUp A, FocusGained",
            "2 -1:Began MouseLeft+= A+= | 1 -1:Cancelled MouseLeft- A- | 1"
        },
    };

    /// <summary>
    /// Bars divide the events into frames, and a bar at the end adds a frame without events. For
    /// "Press 0 | Cancel 0, Release 0 |" the second frame shows "1 0:Cancelled", since the release
    /// comes after the touch has ended and isn't counted, and the third shows "0".
    /// </summary>
    [Theory, MemberData(nameof(Cases))]
    public void EventsBecomeState(string what, string events, string expected)
    {
        using var game = new TestGame();
        var shown = events.Split('|').Select(frame =>
        {
            foreach (var text in frame.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)) Push(text);
            game.Step();
            return string.Join(' ', Describe());
        });
        // Joining runs the frames, as the query above is lazy. It must be run through just once,
        // because a second pass would push the events again into the same game. The name of the
        // case stands in both tuples so that a failure shows it.
        Assert.Equal((what, expected), (what, string.Join(" | ", shown)));
    }

    static void Push(string text)
    {
        // A word without a second part, such as FocusLost, gets "None" as its key.
        var (name, on) = text.Split(' ') is [var first, var second] ? (first, second) : (text, "None");
        // The order of the branches matters. KeyRepeat has to come before the other names with
        // "Key", because it becomes a KeyDown that is marked as repeated. A number after a key
        // event is parsed as a key, which is how 99999 gets through, while after other events it
        // means a finger.
        if (name == "Single") Input.MultiTouch = false;
        else if (name == "KeyRepeat") Input.Push(new(InputKind.KeyDown) { Key = Enum.Parse<KeyCode>(on), Repeated = true });
        else if (name.StartsWith("Key")) Input.Push(new(Enum.Parse<InputKind>(name)) { Key = Enum.Parse<KeyCode>(on) });
        else if (int.TryParse(on, out var finger)) Input.Push(new(Enum.Parse<InputKind>(name)) { Pointer = finger });
        else
        {
            // "Mouse" stands for the pointer without a button, as a move needs it.
            var key = on == "Mouse" ? KeyCode.None : Enum.Parse<KeyCode>(on);
            Input.Push(new(Enum.Parse<InputKind>(name)) { Pointer = InputRecord.Mouse, Key = key });
        }
    }

    static IEnumerable<string> Describe()
    {
        // Starts with the number of events that counted in this frame, so ignored ones show as a
        // lower number.
        List<string> parts = [$"{Input.Records.Length}"];
        foreach (var pointer in Input.Pointers) parts.Add($"{pointer.Id}:{pointer.Phase}");
        foreach (var key in Enum.GetValues<KeyCode>())
        {
            // A key can have several signs: "+=" in the frame where it goes down, and "+-" when it
            // goes down and up within one frame and isn't held at the end.
            var state = (Input.WentDown(key) ? "+" : "") + (Input.WentUp(key) ? "-" : "") + (Input.IsHeld(key) ? "=" : "");
            if (state != "") parts.Add(key + state);
        }
        return parts;
    }

    [Fact]
    public void TextIsTypedOnlyWhereItIsAskedForAndKeepsItsPlaceAmongTheKeys()
    {
        using var game = new TestGame();
        // Without a text area the text events are dropped, and the key event is still recorded.
        Assert.Equal(("", "KeyDown"), Type());
        Input.TextArea = new(0, 0, 100, 20);
        Assert.Equal(("ab", "Text KeyDown Text"), Type());
        game.Step();
        Assert.Equal("", Input.Typed);

        (string, string) Type()
        {
            // Lets go of the key that an earlier call left down, in a frame of its own, so that
            // the next KeyDown is a new press and this event isn't among the records compared.
            Input.Push(new(InputKind.KeyUp) { Key = KeyCode.Backspace });
            game.Step();
            Input.Push(new(InputKind.Text) { Text = "a" });
            Input.Push(new(InputKind.KeyDown) { Key = KeyCode.Backspace });
            Input.Push(new(InputKind.Text) { Text = "b" });
            game.Step();
            return (Input.Typed, string.Join(' ', Input.Records.ToArray().Select(r => r.Kind)));
        }
    }

    /// <summary>The attitude is converted as a game does it: from the sensor's axes, with a phone held sideways as level.</summary>
    [Theory]
    [InlineData(639.5f, 359.5f, 0, 0)]
    [InlineData(1279, 359.5f, 0, 45)]
    [InlineData(639.5f, 0, -45, 0)]
    public void TheMouseTiltsTheDevice(float x, float y, float pitch, float yaw)
    {
        using var game = new TestGame();
        Input.Gyroscope.Enabled = true;
        Input.Gyroscope.FollowsMouse = true;
        // 639.5, 359.5 is the centre of 1280 by 720 pixels and means level. The right edge turns
        // by 45 degrees, and y = 0 pitches by -45.
        Input.Push(new(InputKind.Move) { Pointer = InputRecord.Mouse, Position = new(x, y) });
        game.Step();
        // Takes out the quarter turn of the phone held sideways. Negating z and w below then
        // mirrors the rotation along the z axis, which changes the handedness of the axes.
        var r = Quaternion.Inverse(Quaternion.Euler(0, 0, -90)) * Input.Gyroscope.Attitude;
        Assert.InRange(Quaternion.Angle(Quaternion.Euler(pitch, yaw, 0), new(r.x, r.y, -r.z, -r.w)), 0, 0.1f);
    }
}
