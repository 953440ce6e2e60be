using System.Numerics;

namespace Modelling;

/// <summary>A joint, and where it is while the figure is modelled. No bone is turned then.</summary>
sealed class Bone(int number, string name, Bone? parent, Vector3 at)
{
    public int Number => number;
    public string Name => name;
    public Bone? Parent => parent;
    public Vector3 At => at;

    /// <summary>The same bone on the other side of the body; null for one in the middle.</summary>
    public Bone? Twin { get; set; }

    /// <summary>The position relative to the parent.</summary>
    public Vector3 Place => At - (Parent?.At ?? default);

    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    public bool IsAtOrBelow(Bone top) => this == top || Parent?.IsAtOrBelow(top) == true;
}
