using System.Collections.Generic;

namespace Engine;

public static partial class Gui
{
    /// <summary>Something that takes the pointer: a window by its id or a button by its number, of one component.</summary>
    readonly record struct Part(int Owner, bool IsWindow, int Number);

    /// <summary>What was drawn last and where, so that a press goes to what the player saw on top.</summary>
    static readonly List<(Part Part, Rect Place)> s_parts = [];

    static int s_pointer = InputRecord.Mouse;
    static bool s_held;

    /// <summary>Where the pointer is, at which point it holds the pressed part, and to where it has brought that part's corner.</summary>
    static Vector2 s_at, s_grip, s_dragged;

    static Part s_pressed, s_clicked, s_hovered;

    static void ReadPointer()
    {
        s_clicked = default;
        if (!s_held) s_pressed = default;
        foreach (var record in Input.Records)
        {
            if (record.Kind == InputKind.FocusLost) s_held = false;
            if (record.Kind > InputKind.Cancel || s_held && record.Pointer != s_pointer) continue;
            s_pointer = record.Pointer;
            if (record.Kind != InputKind.Cancel) s_at = new(record.Position.x, Screen.Height - 1 - record.Position.y);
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
            (var part, place) = s_parts[i];
            if (place.Contains(s_at)) return part;
        }
        place = default;
        return default;
    }
}
