using System.Collections.Generic;

namespace Engine.Pointers;

/// <summary>A finger or a mouse button, and what it does. The same data go through all events from one press to the next.</summary>
public class PointerData : EventData
{
    /// <summary>Fingers count from 0; mouse buttons from -1 down.</summary>
    public int Id { get; set; }

    /// <summary>A finger counts as the primary mouse button.</summary>
    public KeyCode Button { get; set; } = KeyCode.MouseLeft;

    /// <summary>In pixels of the screen, from the lower left.</summary>
    public Vector2 Position { get; set; }

    /// <summary>How far the pointer has moved since its last event.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 PressPosition { get; set; }

    /// <summary>What lay in front where the press began.</summary>
    public PointerHit PressHit { get; set; }

    /// <summary>The camera that showed it; none for overlays.</summary>
    public Camera? PressCamera => PressHit.Camera;

    /// <summary>A notch counts 1; up and to the right are positive.</summary>
    public Vector2 Wheel { get; set; }

    public bool Dragging { get; set; }

    /// <summary>To be set by who hears of the press: its drag begins with the first movement, however small.</summary>
    public bool DragsAtOnce { get; set; }

    /// <summary>Whether the press can still become a click.</summary>
    public bool CanClick { get; set; }

    /// <summary>Who was told of the press, or would be told of its click.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>Who is told of the drag, from the press on.</summary>
    public SceneObject? Dragged { get; set; }

    /// <summary>What the pointer is over now.</summary>
    public SceneObject? Hovered { get; set; }

    internal bool IsDown;

    /// <summary>Who gets the click if the press ends over it.</summary>
    internal SceneObject? Clicked;

    /// <summary>Those that the pointer has come onto and not left yet, the innermost first.</summary>
    internal List<SceneObject> Entered = [], Spare = [];
}
