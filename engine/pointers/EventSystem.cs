using System;
using System.Collections.Generic;
using Engine.Rendering;

namespace Engine.Pointers;

/// <summary>
/// Turns the input of fingers, mouse and keys into events for the objects under the pointer or with the focus. Input records are
/// handled in their order, so a tap that begins and ends within one frame clicks like any other.
/// </summary>
public static partial class EventSystem
{
    /// <summary>All fingers and mouse buttons that were used in this run.</summary>
    static readonly List<PointerData> s_pointers = [];

    /// <summary>The sum of the canvas drawings' versions at the last hit test under the mouse.</summary>
    static int s_changes;

    static EventSystem() => Game.Ended += static () =>
    {
        s_pointers.Clear();
        s_changes = 0;
        Focused = null;
    };

    /// <summary>The object that gets the keys, or null.</summary>
    public static SceneObject? Focused { get; private set; }

    /// <summary>Gives the keyboard focus to the <see cref="IKeyTarget"/> of an object; null clears it.</summary>
    public static void Focus(SceneObject? target)
    {
        if (!target) target = null;
        if (ReferenceEquals(Focused, target)) return;
        var last = Focused;
        Focused = target;
        Send<IKeyTarget>(last, static keys => keys.OnFocusLost());
        // OnFocusLost may have moved the focus elsewhere or disabled the target.
        if (ReferenceEquals(Focused, target) && !Send<IKeyTarget>(target, static keys => keys.OnFocusGained())) Focused = null;
    }

    [FramePart(Phase.Input, -150)]
    static void ReadRecords()
    {
        var records = Input.Records;
        for (var i = 0; i < records.Length; i++)
        {
            // Of consecutive moves of one pointer only the last is sent, so that its Delta covers the whole frame.
            var isSuperseded = records[i].Kind == InputKind.Move && i + 1 < records.Length
                && records[i + 1].Kind == InputKind.Move && records[i + 1].Pointer == records[i].Pointer;
            if (!isSuperseded) Read(records[i]);
        }
        LookUnderMouse();
    }

    /// <summary>Repeats the hit test when a canvas has changed: a scrolling list brings other objects under a resting mouse.</summary>
    static void LookUnderMouse()
    {
        var changes = 0;
        foreach (var drawing in CanvasDrawings.All) changes += drawing.Version;
        if (changes == s_changes) return;
        s_changes = changes;
        if (s_pointers.Find(static data => data.Id == InputRecord.Mouse) is { } mouse) Hover(mouse);
    }

    internal static void Read(in InputRecord record)
    {
        switch (record.Kind)
        {
            case InputKind.Press: Press(DataOf(record), record.Position); break;
            case InputKind.Move: Move(record); break;
            case InputKind.Release: Release(DataOf(record), record.Position); break;
            case InputKind.Cancel: Cancel(DataOf(record)); break;
            case InputKind.Wheel: Turn(DataOf(record), record); break;
            case InputKind.KeyDown or InputKind.Text: TellKey(record); break;
            case InputKind.FocusLost:
                for (var i = 0; i < s_pointers.Count; i++) Cancel(s_pointers[i]);
                break;
        }
    }

    static void TellKey(InputRecord record) => Send<IKeyTarget>(Focused, keys => keys.OnKey(record));

    static PointerData DataOf(in InputRecord record)
    {
        var button = record.Key == KeyCode.None ? KeyCode.MouseLeft : record.Key;
        return DataOf(record.Pointer == InputRecord.Mouse ? -(int)button : record.Pointer, button);
    }

    static PointerData DataOf(int id, KeyCode button)
    {
        foreach (var known in s_pointers)
            if (known.Id == id) return known;
        var data = new PointerData { Id = id, Button = button };
        s_pointers.Add(data);
        return data;
    }
}
