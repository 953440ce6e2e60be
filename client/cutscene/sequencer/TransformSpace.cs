/*
 * Names three spaces for transforms; an unset field means CutsceneSpace, value 0.
 */
namespace Reel;

public enum TransformSpace { CutsceneSpace, ActorSpace, WorldSpace }
