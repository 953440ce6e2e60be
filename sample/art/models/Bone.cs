using System.Numerics;

namespace Modelling;

/// <summary>A joint, where it is while the figure is modelled. No bone is turned there.</summary>
sealed record Bone(int Number, string Name, Bone? Parent, Vector3 At)
{
    /// <summary>Seen from the bone above.</summary>
    public Vector3 Place => At - (Parent?.At ?? default);
}
