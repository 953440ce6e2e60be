/*
 * Compares squared lengths, which saves a root; a point on the rim counts as inside.
 */
namespace Engine;

/// <summary>A circle.</summary>
public sealed class CircleCollider2D : Collider2D
{
    [Saved("radius")] public float Radius = 0.5f;

    private protected override bool Covers(Vector2 point) => point.LengthSquared <= Radius * Radius;
}
