using System;
using System.Collections.Generic;
using Engine.Rendering;

namespace Engine.Pointers;

/// <summary>
/// Turns what fingers, mouse and keys do into events of the objects that they are seen on. It follows the input's records in
/// their order, so a tap that is over within one frame clicks like any other.
/// </summary>
public static partial class EventSystem
{
    /// <summary>All fingers and mouse buttons that were used in this run.</summary>
    static readonly List<PointerData> s_pointers = [];

    /// <summary>How often the canvases had changed when the mouse was looked after last.</summary>
    static int s_changes;

    static EventSystem() => Game.Ended += static () =>
    {
        s_pointers.Clear();
        (s_changes, Focused) = (0, null);
    };

    /// <summary>Who gets the keys.</summary>
    public static SceneObject? Focused { get; private set; }

    /// <summary>Gives the keys to the <see cref="IKeyTarget"/> of an object, or to nobody.</summary>
    public static void Focus(SceneObject? target)
    {
        if (!target) target = null;
        if (ReferenceEquals(Focused, target)) return;
        var last = Focused;
        Focused = target;
        Send<IKeyTarget>(last, static keys => keys.OnFocusLost());
        // Whoever has just lost it may have given it to somebody else, or have switched this one off.
        if (ReferenceEquals(Focused, target) && !Send<IKeyTarget>(target, static keys => keys.OnFocusGained())) Focused = null;
    }

    [FramePart(Phase.Input, -150)]
    static void ReadRecords()
    {
        var records = Input.Records;
        for (var i = 0; i < records.Length; i++)
        {
            // A mouse can move many times within a frame. Those who ask how far it went at once mean the frame.
            var isPassed = records[i].Kind == InputKind.Move && i + 1 < records.Length && records[i + 1].Kind == InputKind.Move && records[i + 1].Pointer == records[i].Pointer;
            if (!isPassed) Read(records[i]);
        }
        LookUnderMouse();
    }

    /// <summary>A list that scrolls or a page that closes brings other things under a mouse that rests.</summary>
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
