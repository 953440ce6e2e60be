/*
 * Each conversion asks the directable for the transform of the space and goes through its local
 * frame; a point passes unchanged when there is none, as for world space or an actor space without
 * an actor.
 */
using Engine;

namespace Reel;

/// <summary>Converts points between world space and the spaces in which clips can be authored.</summary>
static class DirectableSpaces
{
    extension(IDirectable directable)
    {
        public Vector3 ToWorld(Vector3 point, TransformSpace space)
        {
            var frame = directable.GetSpaceTransform(space);
            return frame ? frame.ToWorldPoint(point) : point;
        }

        public Vector3 ToSpace(Vector3 point, TransformSpace space)
        {
            var frame = directable.GetSpaceTransform(space);
            return frame ? frame.ToLocalPoint(point) : point;
        }

        public Vector3 ActorIn(TransformSpace space)
        {
            // Without an actor the result is zero in any space, just as for an actor at that
            // space's origin.
            var actor = directable.actor;
            return actor ? directable.ToSpace(actor.Transform.Position, space) : Vector3.Zero;
        }
    }
}
