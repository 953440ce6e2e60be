namespace Engine;

/// <summary>What a tween component changes; with None it changes nothing and only takes time.</summary>
public enum TweenKind { None, Move, Rotate, Scale, Fade }
