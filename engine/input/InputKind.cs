namespace Engine;

/// <summary>The kind of event in an <see cref="InputRecord"/>.</summary>
public enum InputKind : byte { Press, Move, Release, Cancel, Wheel, KeyDown, KeyUp, Text, FocusGained, FocusLost }
