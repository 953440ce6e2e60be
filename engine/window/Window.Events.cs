using System.Collections.Generic;
using Engine.UI;
using SDL;
using static SDL.SDL3;

namespace Engine;

static unsafe partial class Window
{
    /// <summary>
    /// The fingers that are down. A finger's index here is its pointer number; free slots are reused, so numbers stay small.
    /// </summary>
    static readonly List<SDL_FingerID?> s_fingers = [];

    static bool s_paused;

    static bool IsMinimised => (SDL_GetWindowFlags(s_window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;

    /// <summary>Passes the window's events since the last call on to the input and the application.</summary>
    public static void ReadEvents()
    {
        if (s_window is null) return;
        SDL_Event e;
        while (SDL_PollEvent(&e)) Read(e);
        if (s_paused == IsMinimised) return;
        s_paused = !s_paused;
        Application.Pause(s_paused);
    }

    /// <summary>Starts text input, or stops it for null. The input method's own windows stay clear of the area.</summary>
    public static void TakeText(Rect? area)
    {
        if (s_window is null) return;
        if (area is { } place)
        {
            var density = SDL_GetWindowPixelDensity(s_window);
            var rect = new SDL_Rect
            {
                x = (int)((s_leftBar + place.x) / density),
                y = (int)((UpperBar + Screen.Height - place.YMax) / density),
                w = (int)(place.width / density),
                h = (int)(place.height / density),
            };
            SDL_SetTextInputArea(s_window, &rect, 0);
            if (!SDL_TextInputActive(s_window)) StartText();
        }
        else SDL_StopTextInput(s_window);
    }

    static void StartText()
    {
        var kind = Input.Keyboard switch
        {
            InputField.Keyboard.Name => SDL_TextInputType.SDL_TEXTINPUT_TYPE_TEXT_NAME,
            InputField.Keyboard.Email => SDL_TextInputType.SDL_TEXTINPUT_TYPE_TEXT_EMAIL,
            InputField.Keyboard.Password => SDL_TextInputType.SDL_TEXTINPUT_TYPE_TEXT_PASSWORD_HIDDEN,
            InputField.Keyboard.Digits => SDL_TextInputType.SDL_TEXTINPUT_TYPE_NUMBER,
            _ => SDL_TextInputType.SDL_TEXTINPUT_TYPE_TEXT,
        };
        var properties = SDL_CreateProperties();
        SDL_SetNumberProperty(properties, SDL_PROP_TEXTINPUT_TYPE_NUMBER, (long)kind);
        SDL_StartTextInputWithProperties(s_window, properties);
        SDL_DestroyProperties(properties);
    }

    /// <summary>Blocks at the end of a frame while the window is minimised, so that frame has finished all its saving.</summary>
    [FramePart(Phase.Present, int.MaxValue)]
    static void WaitWhileMinimised()
    {
        while (s_paused && IsMinimised && !Application.IsQuitting)
        {
            SDL_Event e;
            if (SDL_WaitEvent(&e)) Read(e);
        }
    }

    static void Read(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT: Application.Quit(); break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY: Application.ReportLowMemory(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED: ReadSize(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: Input.Push(new(InputKind.FocusGained)); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: Input.Push(new(InputKind.FocusLost)); break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION: PushMouse(InputKind.Move, e.motion.x, e.motion.y); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN: PushMouse(InputKind.Press, e.button.x, e.button.y, e.button.button); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP: PushMouse(InputKind.Release, e.button.x, e.button.y, e.button.button); break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: PushWheel(e.wheel); break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN: PushFinger(InputKind.Press, e.tfinger); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: PushFinger(InputKind.Move, e.tfinger); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP: PushFinger(InputKind.Release, e.tfinger); break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: PushFinger(InputKind.Cancel, e.tfinger); break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                Input.Push(new(InputKind.KeyDown) { Key = KeyOf(e.key.key), Repeated = e.key.repeat });
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP: Input.Push(new(InputKind.KeyUp) { Key = KeyOf(e.key.key) }); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: Input.Push(new(InputKind.Text) { Text = e.text.GetText() ?? "" }); break;
        }
    }

    static void PushMouse(InputKind kind, float x, float y, byte button = 0)
    {
        var position = FromWindow(x, y);
        if (kind == InputKind.Press && IsOnBar(position)) return;
        Input.Push(new(kind) { Pointer = InputRecord.Mouse, Key = (KeyCode)button, Position = position });
    }

    static void PushWheel(in SDL_MouseWheelEvent e) => Input.Push(new(InputKind.Wheel)
    {
        Pointer = InputRecord.Mouse,
        Position = FromWindow(e.mouse_x, e.mouse_y),
        Wheel = new(e.x, e.y),
    });

    static void PushFinger(InputKind kind, in SDL_TouchFingerEvent e)
    {
        var position = new Vector2(e.x * (s_width - 1) - s_leftBar, (1 - e.y) * (s_height - 1) - s_lowerBar);
        var number = s_fingers.IndexOf(e.fingerID);
        if (number < 0)
        {
            if (kind != InputKind.Press || IsOnBar(position)) return;
            number = s_fingers.IndexOf(null);
            if (number < 0)
            {
                number = s_fingers.Count;
                s_fingers.Add(null);
            }
        }
        s_fingers[number] = kind is InputKind.Release or InputKind.Cancel ? null : e.fingerID;
        Input.Push(new(kind) { Pointer = number, Position = position });
    }

    /// <summary>A press there is dropped, because it could hit a control that lies outside the picture.</summary>
    static bool IsOnBar(Vector2 position) => HasBars && !new Rect(0, 0, Screen.Width, Screen.Height).Contains(position);

    /// <summary>Converts window coordinates, which count from the upper left and may be larger than pixels, to screen pixels.</summary>
    static Vector2 FromWindow(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(s_window);
        return new(x * density - s_leftBar, UpperBar + Screen.Height - 1 - y * density);
    }

    /// <summary>SDL numbers keys that write no character by their scan code, with a high bit set.</summary>
    static KeyCode KeyOf(SDL_Keycode key) =>
        (key & SDL_Keycode.SDLK_SCANCODE_MASK) != 0 ? 128 + (KeyCode)(key & ~SDL_Keycode.SDLK_SCANCODE_MASK)
        : (int)key < 128 ? (KeyCode)key : KeyCode.None;
}
