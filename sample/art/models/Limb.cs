using System.Linq;
using System.Numerics;

namespace Modelling;

/// <summary>An arm or a leg.</summary>
sealed record Limb(Bone Upper, Bone Lower, Bone End)
{
    /// <summary>1 on the left, -1 on the right.</summary>
    public float Side => float.Sign(Upper.At.X);

    public float Length => Lower.Place.Length() + End.Place.Length();

    public Hold Hold => Holds.Along(Length * 0.12f, Upper, Lower, End);

    /// <summary>Rings along the limb: 0 is the shoulder or hip, 0.5 the elbow or knee, 1 the wrist or ankle.</summary>
    public (Vector3 At, float Radius, int Color)[] Rings(params (float Share, float Radius, int Color)[] rings) =>
        [.. rings.Select(ring => (At(ring.Share), ring.Radius, ring.Color))];

    Vector3 At(float share) => share < 0.5f ? Vector3.Lerp(Upper.At, Lower.At, share * 2) : Vector3.Lerp(Lower.At, End.At, share * 2 - 1);
}
