using System.Numerics;

namespace Modelling;

/// <summary>An ellipsoid such as a head, with points on it named by the degrees to the left of its front and above it.</summary>
readonly record struct Oval(Vector3 Middle, Vector3 Radius)
{
    /// <summary>Relative to the middle.</summary>
    public Vector3 On(float left, float up, float lift = 0) => Direction(left, up) * Radius + Normal(left, up) * lift;

    public Vector3 Normal(float left, float up) => Vector3.Normalize(Direction(left, up) / Radius);

    static Vector3 Direction(float left, float up) => Vector3.Transform(Vector3.UnitZ, Pose.Angles(-up, left));
}
