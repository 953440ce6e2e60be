/*
 * Carries one corner of a triangle, which Mirrored flips across X = 0 for Shape.Corners to
 * reorder.
 */
using System.Numerics;

namespace Modelling;

readonly record struct Vertex(Vector3 At, Vector3 Normal, int Color, Weights Weights)
{
    public Vertex Mirrored => new(At with { X = -At.X }, Normal with { X = -Normal.X }, Color, Weights.Mirrored);
}
