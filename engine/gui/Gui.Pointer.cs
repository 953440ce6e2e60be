using System.Collections.Generic;

namespace Engine;

public static partial class Gui
{
    /// <summary>A control that takes the pointer: a component's window by its id, or its button by its number.</summary>
    readonly record struct Part(int Owner, bool IsWindow, int Number);

    /// <summary>The controls of the last frame in drawing order, so that a press goes to what the player saw on top.</summary>
    static readonly List<(Part Part, Rect Place)> s_parts = [];

    static int s_pointer = InputRecord.Mouse;
    static bool s_held;

    /// <summary>The pointer's position, its offset from the pressed part's corner, and where it has dragged that corner.</summary>
    static Vector2 s_at, s_grip, s_dragged;

    static Part s_pressed, s_clicked, s_hovered;

    /// <summary>Whether a button or window of the last frame lies at this point of the screen. A pointer there reaches no canvas.</summary>
    internal static bool Covers(Vector2 screenPoint)
    {
        var point = FromScreen(screenPoint);
        foreach (var (_, place) in s_parts)
            if (place.Contains(point)) return true;
        return false;
    }

    /// <summary>Places of the GUI count from the upper left.</summary>
    static Vector2 FromScreen(Vector2 point) => new(point.x, Screen.Height - 1 - point.y);

    static void ReadPointer()
    {
        s_clicked = default;
        if (!s_held) s_pressed = default;
        foreach (var record in Input.Records)
        {
            if (record.Kind == InputKind.FocusLost) s_held = false;
            if (record.Kind > InputKind.Cancel || (s_held && record.Pointer != s_pointer)) continue;
            s_pointer = record.Pointer;
            if (record.Kind != InputKind.Cancel) s_at = FromScreen(record.Position);
            if (record.Key is KeyCode.None or KeyCode.MouseLeft) Follow(record.Kind);
        }
        s_hovered = s_held || s_pointer == InputRecord.Mouse ? Find(out _) : default;
        s_parts.Clear();
    }

    static void Follow(InputKind kind)
    {
        if (kind == InputKind.Press)
        {
            s_pressed = Find(out var place);
            s_grip = s_at - place.Position;
            s_held = true;
        }
        if (s_held) s_dragged = s_at - s_grip;
        if (kind == InputKind.Release && Find(out _) == s_pressed) s_clicked = s_pressed;
        if (kind is InputKind.Release or InputKind.Cancel) s_held = false;
    }

    /// <summary>The topmost part under the pointer.</summary>
    static Part Find(out Rect place)
    {
        for (var i = s_parts.Count - 1; i >= 0; i--)
        {
            place = s_parts[i].Place;
            if (place.Contains(s_at)) return s_parts[i].Part;
        }
        place = default;
        return default;
    }
}
