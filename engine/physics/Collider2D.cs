namespace Engine;

/// <summary>A flat shape in its object's x and y. It takes no part in the physics; it only tells what lies in it.</summary>
public abstract class Collider2D : Behaviour
{
    [Saved("offset")] public Vector2 Offset;

    /// <summary>Whether a point of the scene lies in it, however far before or behind it. Nothing does while it is switched off.</summary>
    public bool Contains(Vector3 point)
    {
        if (!ActiveAndEnabled) return false;
        var toLocal = Transform.ToLocal;
        return toLocal.m33 != 0 && Covers((Vector2)toLocal.MultiplyPoint3x4(point) - Offset);
    }

    private protected abstract bool Covers(Vector2 point);

    internal override void OnSwitchedOn() => Physics2D.Colliders.Add(this);
    internal override void OnSwitchedOff() => Physics2D.Colliders.Remove(this);
}
