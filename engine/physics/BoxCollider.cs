/*
 * Gives the base class a box without a radius; setting either value makes the next Refresh measure
 * again, even if the object stands still.
 */
namespace Engine;

/// <summary>A box that turns with its object.</summary>
public sealed class BoxCollider : Collider
{
    [Saved("center")] public Vector3 Center { get; set { field = value; Changed(); } }
    [Saved("size")] public Vector3 Size { get; set { field = value; Changed(); } } = Vector3.One;

    private protected override Shape? Measure(Vector3 scale) => new Shape { Center = Center, Half = Vector3.Scale(Size, scale) / 2 };
}
