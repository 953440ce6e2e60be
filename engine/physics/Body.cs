using System.Collections.Generic;

namespace Engine;

/// <summary>Lets its object fall and move, with all colliders on it and below it. It stops at solid ones and never turns.</summary>
public sealed class Body : Component
{
    [Saved("useGravity")] public bool UseGravity = true;

    /// <summary>Only code moves it; others stop at it like at a wall.</summary>
    [Saved("isKinematic")] public bool IsKinematic;

    [Saved("constraints")] public BodyConstraints Constraints;

    internal readonly List<Collider> Colliders = [];

    /// <summary>In units a second. The part that points into something solid is lost on contact.</summary>
    public Vector3 Velocity
    {
        get;
        set
        {
            if (float.IsFinite(value.LengthSquared)) field = value;
            else Log.Error($"{Describe()} can't move by {value} a second");
        }
    }

    /// <summary>1 for each axis of the scene along which it may move, else 0.</summary>
    internal Vector3 Free => new(Along(BodyConstraints.PositionX), Along(BodyConstraints.PositionY), Along(BodyConstraints.PositionZ));

    internal override void OnSwitchedOn() => Physics.Add(this);
    internal override void OnSwitchedOff() => Physics.Remove(this);

    float Along(BodyConstraints axis) => (Constraints & axis) == 0 ? 1 : 0;
}
