using System;
using System.Linq;
using System.Numerics;

namespace Modelling;

static class Holds
{
    public static Hold Only(Bone bone) => _ => [(bone, 1)];

    /// <summary>Follows a chain of bones, and bends softly within a distance from each joint.</summary>
    public static Hold Along(float softness, params Bone[] chain) => at =>
    {
        var weights = new (Bone, float)[chain.Length];
        var left = 1f;
        for (var i = chain.Length - 1; i > 0; i--)
        {
            var way = Vector3.Normalize(i + 1 < chain.Length ? chain[i + 1].At - chain[i].At : chain[i].At - chain[i - 1].At);
            var share = Ease.Smooth(Vector3.Dot(at - chain[i].At, way) / softness / 2 + 0.5f);
            weights[i] = (chain[i], left * share);
            left *= 1 - share;
        }
        weights[0] = (chain[0], left);
        return weights;
    };

    /// <summary>Follows the first where the share is 0, the second where it is 1.</summary>
    public static Hold Blend(Hold first, Hold second, Func<Vector3, float> share) => at =>
    [
        .. first(at).Select(hold => (hold.Bone, hold.Weight * (1 - share(at)))),
        .. second(at).Select(hold => (hold.Bone, hold.Weight * share(at))),
    ];
}
