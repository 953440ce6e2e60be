using System.Numerics;

namespace Modelling;

/// <summary>A named point that follows a bone. Without a bone it stays where it is.</summary>
sealed record Node(string Name, Bone? Bone, Vector3 At);
