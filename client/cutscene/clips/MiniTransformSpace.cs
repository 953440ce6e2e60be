namespace Reel.ActionClips;

/// <summary>The spaces in which a place can be given without naming an actor. The numbers are those of <see cref="TransformSpace"/>.</summary>
public enum MiniTransformSpace { CutsceneSpace = 0, WorldSpace = 2 }
