using System;
using System.Collections.Generic;
using Engine.Pointers;
using Engine.UI;

namespace Engine;

/// <summary>
/// Operates screens as a person does, with a finger, a mouse or the keys. Its events enter the same queue as the window's, and
/// each movement takes a frame. Elements are named as <see cref="SceneObject.Find"/> takes them ("Row 3" or "Bag/Row 3") and
/// touched in their middle: <c>finger.Tap("Bag/Close"); finger.Drag("Bag/Sword", "Hero"); finger.Type("hello");</c>
/// </summary>
public sealed class Finger(IFrameStepper game, int pointer = 0)
{
    /// <summary>A point of the screen: given in pixels from the lower left, or as that of an element.</summary>
    public readonly record struct Spot(Vector2 Point)
    {
        public static implicit operator Spot(Vector2 point) => new(point);
        public static implicit operator Spot(string element) => On(element);
    }

    /// <summary>Where the finger is, or was when it was lifted.</summary>
    public Vector2 Position { get; private set; }

    public static Finger Mouse(IFrameStepper game) => new(game, InputRecord.Mouse);

    /// <summary>A point of an element, from 0, 0 in its lower left to 1, 1.</summary>
    public static Spot On(string element, float x = 0.5f, float y = 0.5f)
    {
        var point = PointOf(SceneObject.Find(element), new(x, y))
            ?? throw new ArgumentException($"There is no active '{element}' on a canvas");
        return IsOnScreen(point) ? new(point) : throw new ArgumentException($"'{element}' lies at {point}, outside of the screen");
    }

    /// <summary>The point where a tap would operate a control now. Null while it is missing, disabled, off the screen or covered.</summary>
    public static Vector2? Reach(string control) => Reach(SceneObject.Find(control));

    /// <inheritdoc cref="Reach(string)"/>
    public static Vector2? Reach(SceneObject? control)
    {
        var found = control && control.ActiveInScene ? control : null;
        if (!found || MiddleOf(found) is not { } point) return null;
        var selectable = found.Get<Selectable>();
        if (selectable && !selectable.CanBeUsed) return null;
        var hits = new List<PointerHit>();
        EventSystem.FindAll(point, hits);
        if (hits.Count == 0) return null;
        var handler = EventSystem.FindHandler(hits[0].Object, TriggerKind.PointerDown, TriggerKind.PointerClick);
        return handler == found ? point : null;
    }

    /// <summary>The middle of an element, whether or not it can be operated there. Null when it is off the screen or on no canvas.</summary>
    public static Vector2? MiddleOf(SceneObject element) =>
        PointOf(element, new(0.5f, 0.5f)) is { } point && IsOnScreen(point) ? point : null;

    public void Press(Spot where, KeyCode button = KeyCode.MouseLeft) => Do(InputKind.Press, where.Point, button);

    /// <summary>Moves in one jump, whether or not the finger or mouse button is down.</summary>
    public void Move(Spot to) => Do(InputKind.Move, to.Point);

    public void Release(KeyCode button = KeyCode.MouseLeft) => Do(InputKind.Release, Position, button);

    /// <summary>Presses, holds for the given time, and releases.</summary>
    public void Tap(Spot where, float seconds = 0)
    {
        Press(where);
        Wait(seconds);
        Release();
    }

    /// <summary>Waits until a control can be reached and stands still, then taps it. False when the caller gives up before.</summary>
    public bool TapWhenReached(string control, Func<bool> givesUp) => TapWhenReached(() => SceneObject.Find(control), givesUp);

    /// <inheritdoc cref="TapWhenReached(string, Func{bool})"/>
    public bool TapWhenReached(Func<SceneObject?> find, Func<bool> givesUp)
    {
        for (Vector2? before = null; !givesUp(); game.Step())
        {
            var now = Reach(find());
            if (now is { } point && before is { } earlier && Vector2.Distance(point, earlier) < 1)
            {
                Press(point);
                if (givesUp()) break;
                Release();
                return true;
            }
            before = now;
        }
        return false;
    }

    /// <summary>Presses, moves evenly and releases.</summary>
    public void Drag(Spot from, Spot to, int frames = 5)
    {
        Press(from);
        Glide(to, frames);
        Release();
    }

    /// <summary>Moves evenly from where it is.</summary>
    public void Glide(Spot to, int frames = 5)
    {
        var from = Position;
        for (var i = 1; i <= frames; i++) Move(Vector2.Lerp(from, to.Point, (float)i / frames));
    }

    /// <summary>Turns the mouse wheel. A notch is 1; up and to the right are positive.</summary>
    public void Turn(Spot where, Vector2 notches)
    {
        game.Push(new(InputKind.Wheel) { Pointer = InputRecord.Mouse, Position = where.Point, Wheel = notches });
        game.Step();
    }

    /// <summary>Types one character a frame. Characters are dropped while nothing takes text.</summary>
    public void Type(string text)
    {
        foreach (var rune in text.EnumerateRunes())
        {
            game.Push(new(InputKind.Text) { Text = rune.ToString() });
            game.Step();
        }
    }

    /// <summary>Presses and releases a key while others are held.</summary>
    public void Key(KeyCode key, params ReadOnlySpan<KeyCode> held)
    {
        foreach (var other in held) game.Push(new(InputKind.KeyDown) { Key = other });
        game.Push(new(InputKind.KeyDown) { Key = key });
        game.Push(new(InputKind.KeyUp) { Key = key });
        foreach (var other in held) game.Push(new(InputKind.KeyUp) { Key = other });
        game.Step();
    }

    public void Wait(float seconds)
    {
        for (double left = seconds; left > Time.Rounding; left -= Time.RealDelta) game.Step();
    }

    static Vector2? PointOf(SceneObject? element, Vector2 share)
    {
        var rect = element ? element.Get<RectTransform>() : null;
        var canvas = element ? Canvas.Of(element) : null;
        if (!rect || !canvas) return null;
        var point = rect.ToWorldPoint(rect.Rect.Position + Vector2.Scale(rect.Rect.Size, share));
        return RectTools.ToScreenPoint(canvas.Root.ShowingCamera, point);
    }

    static bool IsOnScreen(Vector2 point) => new Rect(0, 0, Screen.Width, Screen.Height).Contains(point);

    void Do(InputKind kind, Vector2 where, KeyCode button = KeyCode.None)
    {
        Position = where;
        game.Push(new(kind) { Pointer = pointer, Position = where, Key = pointer == InputRecord.Mouse ? button : KeyCode.None });
        game.Step();
    }
}
