using System.Collections.Generic;

namespace Engine.Pointers;

public static partial class EventSystem
{
    /// <summary>How many pixels a pressed pointer may move before a drag begins.</summary>
    const float Slack = 10;

    static void Press(PointerData data, Vector2 position)
    {
        data.Position = position;
        data.Delta = default;
        data.PressHit = Hover(data);
        data.IsDown = true;
        data.CanClick = true;
        data.DragsAtOnce = false;
        data.PressPosition = position;
        var hit = data.PressHit.Object;
        Focus(FindKeyTarget(hit));
        data.Clicked = FindHandler(hit, TriggerKind.PointerClick);
        var downHandler = FindHandler(hit, TriggerKind.PointerDown);
        data.Pressed = downHandler ? downHandler : data.Clicked;
        data.Dragged = FindHandler(hit, TriggerKind.BeginDrag, TriggerKind.Drag, TriggerKind.EndDrag);
        Send(data.Pressed, TriggerKind.PointerDown, data);
        Send(data.Dragged, TriggerKind.DragPress, data);
    }

    /// <summary>A move of the mouse also moves the pointers of its other buttons that are down.</summary>
    static void Move(in InputRecord record)
    {
        Move(DataOf(record), record.Position);
        if (record.Pointer != InputRecord.Mouse) return;
        for (var i = 0; i < s_pointers.Count; i++)
            if (s_pointers[i] is { Id: < InputRecord.Mouse, IsDown: true } button) Move(button, record.Position);
    }

    static void Move(PointerData data, Vector2 position)
    {
        data.Delta = position - data.Position;
        data.Position = position;
        Hover(data);
        if (!data.IsDown || !data.Dragged || data.Delta == Vector2.Zero) return;
        if (!data.Dragging)
        {
            if (!data.DragsAtOnce && (position - data.PressPosition).LengthSquared <= Slack * Slack) return;
            BeginDrag(data);
        }
        Send(data.Dragged, TriggerKind.Drag, data);
    }

    static void BeginDrag(PointerData data)
    {
        data.Dragging = true;
        var isOther = !ReferenceEquals(data.Pressed, data.Dragged);
        // Scrolling a list by dragging one of its buttons must not click that button.
        if (isOther || !ReferenceEquals(data.Clicked, data.Dragged)) data.CanClick = false;
        if (isOther)
        {
            Send(data.Pressed, TriggerKind.PointerUp, data);
            data.Pressed = null;
        }
        Send(data.Dragged, TriggerKind.BeginDrag, data);
    }

    static void Release(PointerData data, Vector2 position)
    {
        if (position != data.Position) Move(data, position);
        Send(data.Pressed, TriggerKind.PointerUp, data);
        // Hit-test after PointerUp, whose handler may remove the dragged object and uncover another.
        Hover(data);
        if (data.CanClick && data.Clicked && ReferenceEquals(FindHandler(data.Hovered, TriggerKind.PointerClick), data.Clicked))
            Send(data.Clicked, TriggerKind.PointerClick, data);
        else if (data.Dragging && data.Dragged)
            Send(FindHandler(data.Hovered, TriggerKind.Drop), TriggerKind.Drop, data);
        End(data);
    }

    static void Cancel(PointerData data)
    {
        if (!data.IsDown) return;
        data.CanClick = false;
        Send(data.Pressed, TriggerKind.PointerUp, data);
        End(data);
    }

    static void End(PointerData data)
    {
        if (data.Dragging) Send(data.Dragged, TriggerKind.EndDrag, data);
        data.IsDown = false;
        data.Dragging = false;
        data.CanClick = false;
        data.Pressed = data.Clicked = data.Dragged = null;
        // A lifted finger exits everything that it was over; the mouse goes on hovering.
        if (data.Id >= 0) Enter(data, null);
    }

    static void Turn(PointerData mouse, in InputRecord record)
    {
        mouse.Position = record.Position;
        mouse.Delta = default;
        mouse.Wheel = record.Wheel;
        Hover(mouse);
        Send(FindHandler(mouse.Hovered, TriggerKind.Wheel), TriggerKind.Wheel, mouse);
        mouse.Wheel = default;
    }

    /// <summary>Finds what the pointer is over, and sends PointerExit and PointerEnter where that has changed.</summary>
    static PointerHit Hover(PointerData data)
    {
        var hit = FindFirst(data.Position);
        // All mouse buttons hover over the same object, so only the primary one sends these events.
        if (data.Id >= InputRecord.Mouse) Enter(data, hit.Object);
        else data.Hovered = hit.Object;
        return hit;
    }

    static void Enter(PointerData data, SceneObject? target)
    {
        if (ReferenceEquals(data.Hovered, target)) return;
        data.Hovered = target;
        var (before, now) = (data.Entered, data.Spare);
        (data.Entered, data.Spare) = (now, before);
        for (var t = target ? target.TransformField : null; t; t = t.ParentField) now.Add(t.Owner);
        foreach (var o in before)
            if (!now.Contains(o)) Send(o, TriggerKind.PointerExit, data);
        foreach (var o in now)
            if (!before.Contains(o)) Send(o, TriggerKind.PointerEnter, data);
        before.Clear();
    }

    static SceneObject? FindKeyTarget(SceneObject? from)
    {
        for (var t = from ? from.TransformField : null; t; t = t.ParentField)
            foreach (var component in t.Owner.ComponentList)
                if (component is IKeyTarget && component.IsOn) return t.Owner;
        return null;
    }
}
