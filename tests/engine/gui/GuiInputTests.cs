/*
 * Tests how the GUI lays out its controls and which of them gets a press. A Tool runs the GUI
 * calls of a test in each frame, Push queues input in GUI coordinates, and stepping the game lets
 * the tools react to it. A frame has to pass before the first press, so that the controls have
 * been laid out once. Clicks are counted in captured variables, which some tests reset between
 * cases.
 */
using System.Collections.Generic;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.engine.gui;

public sealed class GuiInputTests
{
    const int Height = 200;

    static TestGame Game() => new(o => o with { Width = 300, Height = Height });

    /// <summary>The place is given from the upper left, as in the GUI; the input counts from the lower left.</summary>
    static void Push(InputKind kind, float x, float y, int pointer = InputRecord.Mouse, KeyCode key = KeyCode.MouseLeft) =>
        Input.Push(new(kind)
        {
            Pointer = pointer,
            Position = new(x, Height - 1 - y),
            Key = kind == InputKind.Move || pointer >= 0 ? KeyCode.None : key,
        });

    [Fact]
    public void Things_without_a_place_follow_one_another()
    {
        using var game = Game();
        var clicked = new List<string>();
        // A button takes its width plus 4 and a height of 14. "first" ends at 22 and the space at
        // 42, so the row's buttons start at 44. The column begins after 8 + 34 = 42, which puts
        // "upper" at x = 44. The row is 28 high, so "last" stands at 72. The area takes no room,
        // and the second tool goes on below the first.
        Tool.Show(() =>
        {
            Button("first", 50);
            Gui.Space(20);
            using (Gui.Row())
            {
                Button("left", 30);
                using (Gui.Column())
                {
                    Button("upper", 40);
                    Button("lower", 40);
                }
                Button("right", 30);
            }
            using (Gui.Area(new(200, 100, 50, 50)))
            {
                Button("area", 20);
                if (Gui.Button(new(0, 30, 20, 10), "")) clicked.Add("placed");
            }
            Button("last", 50);
        });
        Tool.Show(() => Button("other tool", 50));
        game.Step();

        // The buttons are 10 high with a margin of 2, and the column begins at 8, 8.
        (string Name, float X, float Y)[] corners =
        [
            ("first", 10, 10), ("left", 10, 44), ("upper", 44, 44), ("lower", 44, 58), ("right", 88, 44),
            ("area", 202, 102), ("placed", 200, 130), ("last", 10, 72), ("other tool", 10, 86),
        ];
        foreach (var (name, x, y) in corners)
        {
            // The upper left pixel and the one 19 right and 9 down lie inside; the pixels just
            // left of and just above the corner lie outside. That makes two clicks for each
            // button.
            foreach (var (right, down) in new[] { (0, 0), (-1, 0), (0, -1), (19, 9) })
            {
                Push(InputKind.Press, x + right, y + down);
                Push(InputKind.Release, x + right, y + down);
                game.Step();
            }
            Assert.Equal([name, name], clicked);
            clicked.Clear();
        }

        void Button(string name, float width)
        {
            if (Gui.Button(name, width, 10)) clicked.Add(name);
        }
    }

    [Fact]
    public void A_click_is_pressed_and_released_on_what_the_player_sees()
    {
        using var game = Game();
        var clicks = 0;
        // The button covers x from 10 to 110, but the window shown after it lies on top from x =
        // 60.
        Tool.Show(() => { if (Gui.Button(new(10, 10, 100, 20), "")) clicks++; });
        Tool.Show(() => Gui.Window(0, new(60, 0, 100, 100), static () => { }));
        game.Step();

        Assert.Equal(0, Clicks(20, 15, 70, 15)); // released on the window that covers the button
        Assert.Equal(0, Clicks(70, 15, 20, 15));
        Assert.Equal(0, Clicks(20, 5, 20, 15));
        // Press and release may be at different places as long as both are on the visible part of
        // the button.
        Assert.Equal(1, Clicks(20, 15, 50, 25));
        Assert.Equal(1, Clicks(20, 15, 20, 15, pointer: 3));
        Assert.Equal(0, Clicks(20, 15, 20, 15, key: KeyCode.MouseRight));

        Push(InputKind.Press, 20, 15);
        // Losing the focus ends the press, so the release after it must not count as a click.
        Input.Push(new(InputKind.FocusLost));
        Input.Push(new(InputKind.FocusGained));
        Push(InputKind.Release, 20, 15);
        game.Step(2);
        Assert.Equal(0, clicks);

        int Clicks(float fromX, float fromY, float toX, float toY, int pointer = InputRecord.Mouse, KeyCode key = KeyCode.MouseLeft)
        {
            clicks = 0;
            Push(InputKind.Press, fromX, fromY, pointer, key);
            game.Step(2);
            // The press alone must not click, even after two frames.
            Assert.Equal(0, clicks);
            Push(InputKind.Release, toX, toY, pointer, key);
            game.Step(2);
            return clicks;
        }
    }

    [Fact]
    public void What_is_pressed_on_the_GUI_reaches_no_canvas_beneath()
    {
        using var game = Game();
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        // The canvas button fills the screen, so each tap that the GUI lets through is counted.
        var button = ScreenParts.Place<Image>(canvas, "Button", 300, Height).Object.Add<Button>();
        var clicks = 0;
        button.Clicked.Add(() => clicks++);
        var tool = Tool.Show(static () =>
        {
            Gui.Window(0, new(0, 0, 50, 50), static () => { });
            Gui.Button(new(100, 0, 50, 50), "");
        });
        game.Step(2);
        (float X, float Y, int Clicks)[] taps = [(20, 20, 0), (120, 20, 0), (75, 20, 1), (20, 70, 1)];
        foreach (var (x, y, expected) in taps)
        {
            clicks = 0;
            Push(InputKind.Press, x, y, pointer: 0);
            Push(InputKind.Release, x, y, pointer: 0);
            game.Step();
            Assert.Equal((x, y, expected), (x, y, clicks));
        }
        tool.Enabled = false;
        game.Step();
        Assert.NotNull(Finger.Reach("Button"));
        new Finger(game).Tap(new Vector2(20, Height - 20));
        // The last tap of the loop left the count at 1. This one lands where the window was and
        // adds another, now that the tool is off.
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void A_window_is_dragged_by_what_is_no_button()
    {
        using var game = Game();
        var place = new Rect(20, 30, 100, 80);
        var clicks = 0;
        Tool.Show(() => place = Gui.Window(0, place, () => { if (Gui.Button(new(50, 40, 20, 10), "")) clicks++; }));
        game.Step();

        // The button lies at 70, 70 on the screen. A press that began on it belongs to it, so
        // leaving it must not drag the window, and coming back still clicks.
        Push(InputKind.Press, 75, 75);
        Push(InputKind.Move, 95, 75);
        game.Step();
        Push(InputKind.Release, 75, 75);
        game.Step();
        Assert.Equal((new Rect(20, 30, 100, 80), 1), (place, clicks));

        Push(InputKind.Press, 25, 35);
        Push(InputKind.Move, 30, 30);
        game.Step();
        // The window moves by the way of the pointer, here 5 right and 5 up.
        Assert.Equal(new(25, 25, 100, 80), place);
        Push(InputKind.Move, 5, 40);
        // The place of the release counts: 125 - 25 = 100 right and 55 - 35 = 20 down from the
        // first place, giving 120, 50. The move after it must change nothing.
        Push(InputKind.Release, 125, 55);
        Push(InputKind.Move, 200, 150);
        game.Step();
        game.Step();
        Assert.Equal(new(120, 50, 100, 80), place);

        // The button has moved along with its window and now starts at 170, 90.
        Push(InputKind.Press, 175, 95);
        Push(InputKind.Release, 175, 95);
        game.Step();
        Assert.Equal(2, clicks);
    }
}
