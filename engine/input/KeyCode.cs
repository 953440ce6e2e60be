namespace Engine;

/// <summary>
/// Keys and mouse buttons. A key that writes a character has that character's number; the others follow from 128 on
/// in the order in which the window system counts them.
/// </summary>
public enum KeyCode
{
    None,
    MouseLeft, MouseMiddle, MouseRight, MouseBack, MouseForward,
    Backspace = 8, Tab, Return = 13, Escape = 27, Space = 32,
    Quote = '\'', Comma = ',', Minus, Period, Slash,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Semicolon = ';', Equal = '=', LeftBracket = '[', Backslash, RightBracket, Backquote = '`',
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    CapsLock = 185, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, PrintScreen, ScrollLock, Pause,
    Insert, Home, PageUp, End = 205, PageDown, Right, Left, Down, Up,
    NumLock, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter,
    Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9, Keypad0, KeypadPeriod,
    LeftControl = 352, LeftShift, LeftAlt, LeftCommand, RightControl, RightShift, RightAlt, RightCommand,
}
