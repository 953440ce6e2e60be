using System;
using Engine;

namespace Reel;

static class DirectableTimes
{
    extension(IDirectable directable)
    {
        /// <summary>The seconds from its start to its end.</summary>
        public float Span() => Math.Max(directable.endTime - directable.startTime, 0);

        /// <summary>The time counted from its start, kept within its length.</summary>
        public float LocalTime(float time) => Maths.Clamp(time - directable.startTime, 0, directable.Span());

        /// <summary>
        /// Whether the time has reached its end. One that was authored to end with a section may end a rounding error later, and is
        /// still treated as over.
        /// </summary>
        public bool IsOver(float time) => time >= Math.Max(directable.startTime, directable.endTime - Cutscene.TimeTolerance);
    }
}
