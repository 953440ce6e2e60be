namespace Engine;

/// <summary>An outline of any form, given by its corners.</summary>
public sealed class PolygonCollider2D : Collider2D
{
    [Saved("points")] public Vector2[] Points = [];

    /// <summary>Inside is where a line to the right crosses the outline an odd number of times.</summary>
    private protected override bool Covers(Vector2 point)
    {
        var inside = false;
        for (int i = 0, last = Points.Length - 1; i < Points.Length; last = i++)
        {
            Vector2 a = Points[last], b = Points[i];
            if (a.y > point.y != b.y > point.y && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y)) inside = !inside;
        }
        return inside;
    }
}
