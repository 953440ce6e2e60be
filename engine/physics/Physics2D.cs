using System.Collections.Generic;

namespace Engine;

/// <summary>Finds flat colliders.</summary>
public static class Physics2D
{
    internal static readonly List<Collider2D> Colliders = [];

    static Physics2D() => Game.Ended += Colliders.Clear;

    /// <summary>The first one, in the order in which they were switched on, that contains a point of the scene.</summary>
    public static Collider2D? Find(Vector3 point, int layers = -1)
    {
        foreach (var collider in Colliders)
            if (((LayerMask)layers).Contains(collider.Owner.Layer) && collider.Contains(point)) return collider;
        return null;
    }
}
