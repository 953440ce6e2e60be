namespace Reel;

/// <summary>Holds clips that act on an actor.</summary>
public sealed class ActorActionTrack : CutsceneTrack;
