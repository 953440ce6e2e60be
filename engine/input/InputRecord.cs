namespace Engine;

/// <summary>One event of a finger, the mouse, a key or the window.</summary>
public readonly record struct InputRecord(InputKind Kind)
{
    /// <summary>The pointer number of the mouse. Fingers are numbered from 0.</summary>
    public const int Mouse = -1;

    public int Pointer { get; init; }

    /// <summary>The key, or the mouse button that was pressed or released.</summary>
    public KeyCode Key { get; init; }

    /// <summary>Where the pointer is, in pixels from the lower left.</summary>
    public Vector2 Position { get; init; }

    /// <summary>A notch is 1; up and to the right are positive.</summary>
    public Vector2 Wheel { get; init; }

    public string Text { get => field ?? ""; init; }

    /// <summary>True for the auto-repeat of a key that is being held.</summary>
    public bool Repeated { get; init; }

    /// <summary>Whether a shift key was down at that moment. Set by <see cref="Input"/>.</summary>
    public bool WithShift { get; internal init; }

    /// <summary>Whether a control or command key was down at that moment. Set by <see cref="Input"/>.</summary>
    public bool WithControl { get; internal init; }
}
