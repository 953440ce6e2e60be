using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine.UI;

namespace Engine;

/// <summary>What the player does: the state of this frame, and the events that led to it in the order in which they came.</summary>
public static partial class Input
{
    [Flags]
    enum KeyState : byte { None = 0, Held = 1, WentDown = 2, WentUp = 4 }

    static readonly KeyState[] s_keys = new KeyState[(int)KeyCode.RightCommand + 1];
    static readonly List<Pointer> s_pointers = [];

    /// <summary>Fingers on the screen. The mouse counts as one while its primary button is held.</summary>
    public static ReadOnlySpan<Pointer> Pointers => CollectionsMarshal.AsSpan(s_pointers);

    /// <summary>Where the mouse is, or the finger that was used last.</summary>
    public static Vector2 Position { get; private set; }

    /// <summary>How far the wheel was turned in this frame; a notch is 1.</summary>
    public static Vector2 Wheel { get; private set; }

    /// <summary>What was typed in this frame.</summary>
    public static string Typed { get; private set; } = "";

    /// <summary>The phone's back key; on a keyboard it is Escape.</summary>
    public static bool Back => WentDown(KeyCode.Escape);

    /// <summary>When false, further fingers are ignored while one is down.</summary>
    public static bool MultiTouch { get; set; } = true;

    /// <summary>The kind of on-screen keyboard to show. Takes effect when text input next starts.</summary>
    public static InputField.Keyboard Keyboard { get; set; }

    /// <summary>Where on the screen text is being entered. Nothing is typed while it is null.</summary>
    public static Rect? TextArea
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Window.TakeText(value);
        }
    }

    public static bool IsHeld(KeyCode key) => Is(key, KeyState.Held);

    /// <summary>Also true for a key that was released within the same frame.</summary>
    public static bool WentDown(KeyCode key) => Is(key, KeyState.WentDown);

    public static bool WentUp(KeyCode key) => Is(key, KeyState.WentUp);

    internal static void Reset()
    {
        Array.Clear(s_keys);
        s_pointers.Clear();
        s_records.Clear();
        s_waiting.Clear();
        s_focused = true;
        Position = Wheel = default;
        Typed = "";
        MultiTouch = true;
        TextArea = null;
        Keyboard = default;
        Gyroscope.Reset();
    }

    static bool Is(KeyCode key, KeyState state) => (uint)key < s_keys.Length && (s_keys[(int)key] & state) != 0;
}
