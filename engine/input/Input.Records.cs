using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

public static partial class Input
{
    static readonly List<InputRecord> s_waiting = [];
    static readonly List<InputRecord> s_records = [];
    static bool s_focused = true;

    /// <summary>
    /// This frame's events in the order in which they came. They are consistent: nothing is released that was not pressed. When the
    /// window loses the focus, everything that is down is released without further events.
    /// </summary>
    public static ReadOnlySpan<InputRecord> Records => CollectionsMarshal.AsSpan(s_records);

    /// <summary>Queues an event for the next frame. The window's events use the same queue.</summary>
    public static void Push(in InputRecord record) => s_waiting.Add(record);

    internal static bool HoldsShift => IsHeld(KeyCode.LeftShift) || IsHeld(KeyCode.RightShift);

    /// <summary>False while the right alt key is down: some keyboards send control along with it, and it writes characters.</summary>
    static bool HoldsControl => !IsHeld(KeyCode.RightAlt)
        && (IsHeld(KeyCode.LeftControl) || IsHeld(KeyCode.RightControl) || IsHeld(KeyCode.LeftCommand) || IsHeld(KeyCode.RightCommand));

    [FramePart(Phase.Input, -200)]
    static void TakeRecords()
    {
        Window.ReadEvents();
        if (s_records.Count > 0 || s_pointers.Count > 0) BeginFrame();
        var count = s_waiting.Count;
        if (count == 0) return;
        for (var i = 0; i < count; i++)
            if (Take(s_waiting[i])) s_records.Add(s_waiting[i] with { WithShift = HoldsShift, WithControl = HoldsControl });
        s_waiting.RemoveRange(0, count);
    }

    static void BeginFrame()
    {
        s_records.Clear();
        Wheel = default;
        Typed = "";
        foreach (ref var key in s_keys.AsSpan()) key &= KeyState.Held;
        s_pointers.RemoveAll(static p => p.Phase >= PointerPhase.Ended);
        foreach (ref var pointer in CollectionsMarshal.AsSpan(s_pointers))
            pointer = pointer with { Phase = pointer.Next, Next = PointerPhase.Still };
    }

    /// <summary>Applies a record to the state. False for one that contradicts the state, such as a release without a press.</summary>
    static bool Take(in InputRecord record) => record.Kind switch
    {
        InputKind.Press => Press(record),
        InputKind.Move => Move(record),
        InputKind.Release => Release(record),
        InputKind.Cancel => End(record.Pointer, PointerPhase.Cancelled),
        InputKind.Wheel => Turn(record.Wheel),
        InputKind.KeyDown => record.Repeated ? IsHeld(record.Key) : Hold(record.Key),
        InputKind.KeyUp => Let(record.Key),
        InputKind.Text => Type(record.Text),
        InputKind.FocusGained => Focus(true),
        InputKind.FocusLost => Focus(false),
        _ => false,
    };

    static bool Press(in InputRecord record)
    {
        var counts = record.Pointer != InputRecord.Mouse || record.Key == KeyCode.MouseLeft;
        if (counts && (MultiTouch ? Find(record.Pointer) >= 0 : s_pointers.Exists(static p => p.IsDown))) return false;
        if (record.Pointer == InputRecord.Mouse && !Hold(record.Key)) return false;
        Position = record.Position;
        if (!counts) return true;
        // Replaces the same pointer if it ended in this frame: a quick second tap is one pointer, not two.
        for (var i = s_pointers.Count - 1; i >= 0; i--)
            if (s_pointers[i].Id == record.Pointer) s_pointers.RemoveAt(i);
        s_pointers.Add(new(record.Pointer, record.Position, PointerPhase.Began));
        return true;
    }

    static bool Move(in InputRecord record)
    {
        var index = Find(record.Pointer);
        if (index < 0 && record.Pointer != InputRecord.Mouse) return false;
        Position = record.Position;
        if (index >= 0)
        {
            var phase = s_pointers[index].Phase == PointerPhase.Began ? PointerPhase.Began : PointerPhase.Moved;
            s_pointers[index] = new(record.Pointer, record.Position, phase);
        }
        return true;
    }

    static bool Release(in InputRecord record)
    {
        if (record.Pointer == InputRecord.Mouse && !Let(record.Key)) return false;
        if (!Move(record)) return false;
        if (record.Key is KeyCode.None or KeyCode.MouseLeft) End(record.Pointer, PointerPhase.Ended);
        return true;
    }

    static bool End(int pointer, PointerPhase phase)
    {
        var index = Find(pointer);
        if (index < 0) return false;
        var last = s_pointers[index];
        s_pointers[index] = last.Phase == PointerPhase.Began ? last with { Next = phase } : last with { Phase = phase };
        return true;
    }

    static int Find(int pointer)
    {
        for (var i = 0; i < s_pointers.Count; i++)
            if (s_pointers[i].Id == pointer && s_pointers[i].IsDown) return i;
        return -1;
    }

    static bool Hold(KeyCode key) => Change(key, KeyState.None, KeyState.WentDown);

    static bool Let(KeyCode key) => Change(key, KeyState.Held, KeyState.WentUp);

    static bool Change(KeyCode key, KeyState from, KeyState what)
    {
        if (key <= KeyCode.None || (int)key >= s_keys.Length || (s_keys[(int)key] & KeyState.Held) != from) return false;
        s_keys[(int)key] = (s_keys[(int)key] ^ KeyState.Held) | what;
        return true;
    }

    static bool Turn(Vector2 wheel)
    {
        Wheel += wheel;
        return true;
    }

    static bool Type(string text)
    {
        if (TextArea is null) return false;
        Typed += text;
        return true;
    }

    static bool Focus(bool focused)
    {
        if (s_focused == focused) return false;
        s_focused = focused;
        if (!focused) LetGo();
        Application.Focus(focused);
        return true;
    }

    /// <summary>Releases all keys and pointers: without the focus, the window would never get their release events.</summary>
    static void LetGo()
    {
        for (var key = KeyCode.None; (int)key < s_keys.Length; key++) Let(key);
        for (var i = 0; i < s_pointers.Count; i++) End(s_pointers[i].Id, PointerPhase.Cancelled);
    }
}
