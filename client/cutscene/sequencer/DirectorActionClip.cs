namespace Reel;

/// <summary>A clip of the director group.</summary>
public abstract class DirectorActionClip : ActionClip;
