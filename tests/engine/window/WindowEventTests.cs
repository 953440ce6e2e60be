/*
 * Pushes events into SDL's own queue and checks what the engine makes of them in the next step:
 * entries of Input.Records, or the end of the application. SDL counts y from the top of the window
 * and the records count it from the bottom of the picture, so the expected positions are mirrored.
 * Two tests restrict the shape of the picture, so that bars remain in the window, and check that
 * presses there leave no record.
 */
using System.Linq;
using Engine;
using SDL;
using Xunit;
using static SDL.SDL_EventType;

namespace Tests.engine.window;

public unsafe class WindowEventTests
{
    /// <summary>
    /// SDL_Event is a union, so the type set in the nested struct is also the type of the whole
    /// event.
    /// </summary>
    static SDL_Event Mouse(SDL_EventType type, float x, float y, SDLButton button) =>
        new() { button = new() { type = type, x = x, y = y, button = (byte)button } };

    /// <summary>
    /// SDL gives finger positions as fractions of the window from 0 to 1, unlike the mouse's
    /// pixels.
    /// </summary>
    static SDL_Event Finger(SDL_EventType type, ulong finger, float x, float y) =>
        new() { tfinger = new() { type = type, fingerID = (SDL_FingerID)finger, x = x, y = y } };

    static SDL_Event Key(SDL_EventType type, SDL_Keycode key) => new() { key = new() { type = type, key = key } };

    [Fact]
    public void EventsOfTheSystemBecomeRecords()
    {
        // With 201 by 101 pixels the last indices are 200 and 100, so a finger at 0.5 lands on the
        // whole pixel (100, 50).
        using var game = new TestGame(options => options with { Display = Display.OffScreen, Width = 201, Height = 101 });
        game.Step();
        // The fingers also test how pointer numbers are given out: 700 becomes 0 and 900 becomes
        // 1, and once 700 is lifted, 901 takes the free 0 while 900 keeps its 1.
        SDL_Event[] events =
        [
            Mouse(SDL_EVENT_MOUSE_BUTTON_DOWN, 0, 0, SDLButton.SDL_BUTTON_RIGHT),
            Mouse(SDL_EVENT_MOUSE_BUTTON_UP, 200, 100, SDLButton.SDL_BUTTON_RIGHT),
            Finger(SDL_EVENT_FINGER_DOWN, 700, 0, 0), Finger(SDL_EVENT_FINGER_DOWN, 900, 1, 1),
            Finger(SDL_EVENT_FINGER_UP, 700, 0.5f, 0.5f),
            Finger(SDL_EVENT_FINGER_DOWN, 901, 0, 1), Finger(SDL_EVENT_FINGER_CANCELED, 900, 1, 1),
            Key(SDL_EVENT_KEY_DOWN, SDL_Keycode.SDLK_Q), Key(SDL_EVENT_KEY_DOWN, SDL_Keycode.SDLK_END),
            Key(SDL_EVENT_KEY_DOWN, SDL_Keycode.SDLK_KP_PERIOD), Key(SDL_EVENT_KEY_DOWN, SDL_Keycode.SDLK_RGUI),
        ];
        foreach (var e in events) SDL3.SDL_PushEvent(&e);
        game.Step();
        Assert.Equal(
        [
            "Press -1 MouseRight (0, 100)", "Release -1 MouseRight (200, 0)",
            "Press 0 None (0, 100)", "Press 1 None (200, 0)", "Release 0 None (100, 50)", "Press 0 None (0, 0)", "Cancel 1 None (200, 0)",
            "KeyDown 0 Q (0, 0)", "KeyDown 0 End (0, 0)", "KeyDown 0 KeypadPeriod (0, 0)", "KeyDown 0 RightCommand (0, 0)",
        ], Input.Records.ToArray().Select(r => $"{r.Kind} {r.Pointer} {r.Key} {r.Position}"));
    }

    [Fact]
    public void ANarrowWindowShowsThePictureBetweenBarsThatTakeNoPress()
    {
        using var game = new TestGame(options => options with { Display = Display.OffScreen, Width = 40, Height = 101 });
        // A width of 40 at shape 2 gives a height of 20, which leaves 81 of the 101 rows for the
        // bars.
        Screen.NarrowestShape = 2;
        game.Step();
        Assert.Equal((40, 20), (Screen.Width, Screen.Height));
        // The bars are 41 pixels above and 40 below.
        SDL_Event[] events =
        [
            .. from y in (int[])[40, 41] select Mouse(SDL_EVENT_MOUSE_BUTTON_DOWN, 5, y, SDLButton.SDL_BUTTON_LEFT),
            .. from y in (int[])[61, 60] select Mouse(SDL_EVENT_MOUSE_BUTTON_DOWN, 5, y, SDLButton.SDL_BUTTON_RIGHT),
            Finger(SDL_EVENT_FINGER_DOWN, 1, 0, 0.25f), Finger(SDL_EVENT_FINGER_DOWN, 2, 0, 0.5f),
        ];
        foreach (var e in events) SDL3.SDL_PushEvent(&e);
        game.Step();
        // Rows 40 and 61 and the finger at 0.25 hit bars. Row 41 is the top one, 19, and row 60
        // the bottom one, 0; the finger at 0.5 is on row 50, so 19 - (50 - 41) = 10.
        Assert.Equal([new(5, 19), new(5, 0), new(0, 10)], Input.Records.ToArray().Select(record => record.Position));
    }

    [Fact]
    public void AWideWindowHasThemAtTheSides()
    {
        using var game = new TestGame(options => options with { Display = Display.OffScreen, Width = 101, Height = 40 });
        Screen.WidestShape = 0.5f;
        game.Step();
        Assert.Equal((20, 40), (Screen.Width, Screen.Height));
        // The left one is 40 pixels wide, the right one 41.
        SDL_Event[] events =
        [
            .. from x in (int[])[39, 40] select Mouse(SDL_EVENT_MOUSE_BUTTON_DOWN, x, 39, SDLButton.SDL_BUTTON_LEFT),
            .. from x in (int[])[60, 59] select Mouse(SDL_EVENT_MOUSE_BUTTON_DOWN, x, 39, SDLButton.SDL_BUTTON_RIGHT),
            Finger(SDL_EVENT_FINGER_DOWN, 1, 0.25f, 0), Finger(SDL_EVENT_FINGER_DOWN, 2, 0.5f, 0),
        ];
        foreach (var e in events) SDL3.SDL_PushEvent(&e);
        game.Step();
        // Columns 39 and 60 are bars, 40 becomes 0 and 59 becomes 19; the finger at 0.5 is in
        // column 50, so 50 - 40 = 10.
        Assert.Equal([new(0, 0), new(19, 0), new(10, 39)], Input.Records.ToArray().Select(record => record.Position));
    }

    [Fact]
    public void ClosingTheWindowQuits()
    {
        using var game = new TestGame(options => options with { Display = Display.OffScreen });
        SDL_Event close = new() { quit = new() { type = SDL_EVENT_QUIT } };
        SDL3.SDL_PushEvent(&close);
        // The pushed event only waits in the queue; the step has to read it first.
        Assert.False(Application.HasQuit);
        game.Step();
        Assert.True(Application.HasQuit);
    }
}
