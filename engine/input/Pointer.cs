namespace Engine;

/// <summary>What a pointer did in this frame.</summary>
public enum PointerPhase : byte { Still, Began, Moved, Ended, Cancelled }

/// <summary>A finger on the screen, or the mouse while its primary button is held. Position in pixels from the lower left.</summary>
public readonly record struct Pointer(int Id, Vector2 Position, PointerPhase Phase)
{
    /// <summary>Its phase in the next frame: a tap that is over within one frame begins in this and ends in the next.</summary>
    internal PointerPhase Next { get; init; }

    internal bool IsDown => Phase < PointerPhase.Ended && Next < PointerPhase.Ended;
}
