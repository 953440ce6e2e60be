namespace Engine;

/// <summary>What a tween component changes; one without kind only takes its time.</summary>
public enum TweenKind { None, Move, Rotate, Scale, Fade }
