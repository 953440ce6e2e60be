namespace Engine;

/// <summary>What becomes of colours brighter than white: cut off, or brought down softly.</summary>
public enum Tonemapper : byte { None, Neutral }
