using System.Collections.Generic;
using System.Linq;

namespace Modelling;

/// <summary>The two bones that a vertex follows most; the game's lower quality levels skin with no more.</summary>
readonly record struct Weights(Bone Main, Bone Other, float OtherShare)
{
    public Weights Mirrored => new(Main.Twin ?? Main, Other.Twin ?? Other, OtherShare);

    public static Weights Of(IEnumerable<(Bone Bone, float Weight)> all)
    {
        var most = all.AggregateBy(hold => hold.Bone, 0f, (sum, hold) => sum + hold.Weight).OrderByDescending(hold => hold.Value).ToArray();
        if (most.Length == 1) return new(most[0].Key, most[0].Key, 0);
        return new(most[0].Key, most[1].Key, most[1].Value / (most[0].Value + most[1].Value));
    }
}
