namespace Reel;

/// <summary>Holds clips of the director group.</summary>
public sealed class DirectorActionTrack : CutsceneTrack;
