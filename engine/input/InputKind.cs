namespace Engine;

/// <summary>What an input record tells of.</summary>
public enum InputKind : byte { Press, Move, Release, Cancel, Wheel, KeyDown, KeyUp, Text, FocusGained, FocusLost }
