using System.Collections.Generic;

namespace Engine.Pointers;

/// <summary>The state of a finger or a mouse button. The same object is reused for all events of that pointer.</summary>
public class PointerData : EventData
{
    /// <summary>Fingers are numbered from 0; mouse buttons from -1 down.</summary>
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

    /// <summary>The camera of <see cref="PressHit"/>; null for overlays.</summary>
    public Camera? PressCamera => PressHit.Camera;

    /// <summary>A notch is 1; up and to the right are positive.</summary>
    public Vector2 Wheel { get; set; }

    public bool Dragging { get; set; }

    /// <summary>A handler of the press sets it to have the drag begin with the first movement, however small.</summary>
    public bool DragsAtOnce { get; set; }

    /// <summary>Whether the press can still become a click.</summary>
    public bool CanClick { get; set; }

    /// <summary>The handler of PointerDown or, without one, of the click.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>The handler of the drag events, found at the press.</summary>
    public SceneObject? Dragged { get; set; }

    /// <summary>What the pointer is over now.</summary>
    public SceneObject? Hovered { get; set; }

    internal bool IsDown;

    /// <summary>The handler that gets the click if the press ends over it.</summary>
    internal SceneObject? Clicked;

    /// <summary>The objects that the pointer has entered and not left yet, the innermost first, and a spare list to swap with.</summary>
    internal List<SceneObject> Entered = [], Spare = [];
}
