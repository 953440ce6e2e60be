/*
 * Tests points already relative to the offset: a width of 1 covers x from -0.5 to 0.5, edges
 * included.
 */
using System;

namespace Engine;

/// <summary>A rectangle.</summary>
public sealed class BoxCollider2D : Collider2D
{
    [Saved("size")] public Vector2 Size = Vector2.One;

    private protected override bool Covers(Vector2 point) => MathF.Abs(point.x) * 2 <= Size.x && MathF.Abs(point.y) * 2 <= Size.y;
}
