namespace Reel.ActionClips;

/// <summary>The axes on which a clip moves its actor.</summary>
public enum MatchAxisEnum { X, Y, Z, ALL }
