namespace Reel.ActionClips;

/// <summary>Marks a moment of which a picture is to be taken; it does nothing by itself.</summary>
public sealed class ScreenCapture : DirectorActionClip;
