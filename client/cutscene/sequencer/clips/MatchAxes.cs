using Engine;

namespace Reel.ActionClips;

static class MatchAxes
{
    extension(MatchAxisEnum axis)
    {
        /// <summary>Takes the axis from one vector and the other two from the second. <c>ALL</c> takes the first as it is.</summary>
        public Vector3 Choose(Vector3 matched, Vector3 others) => axis switch
        {
            MatchAxisEnum.X => others with { x = matched.x },
            MatchAxisEnum.Y => others with { y = matched.y },
            MatchAxisEnum.Z => others with { z = matched.z },
            _ => matched,
        };
    }
}
