namespace Modelling;

/// <summary>Where a foot is, in leg lengths from its place at rest, and by how many degrees its toes point down.</summary>
readonly record struct Step(float Ahead, float Lift = 0, float Angle = 0);
