using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

public static partial class Physics
{
    const float Gravity = 9.81f;

    /// <summary>
    /// The speed that a body loses along a wall for each unit that it loses towards it; it rests on slopes below 31 degrees.
    /// </summary>
    const float Friction = 0.6f;

    /// <summary>How often a move may be deflected within one step, and how often a collider is pushed out of a wall.</summary>
    const int Bends = 8;

    static readonly List<Collider> s_near = [];

    static bool Move(Body body, float seconds)
    {
        if (body.IsKinematic) return false;
        var free = body.Free;
        var velocity = body.Velocity;
        if (body.UseGravity) velocity.y -= Gravity * seconds;
        velocity = Vector3.Scale(velocity, free);
        var place = body.Owner.TransformField;
        var way = Slide(place, CollectionsMarshal.AsSpan(body.Colliders), velocity * seconds, free, false, ref velocity);
        body.Velocity = velocity;
        if (way.Equals(Vector3.Zero)) return false;
        place.Position += way;
        return true;
    }

    /// <summary>
    /// Returns how far colliders that move together get: pushed out of what they stand in, then sliding along what they meet.
    /// The speed loses the part that is blocked. A character has no friction and stops at bodies too.
    /// </summary>
    internal static Vector3 Slide(
        Transform mover, ReadOnlySpan<Collider> own, Vector3 way, Vector3 free, bool isCharacter, ref Vector3 speed)
    {
        if (!FindNear(mover, own, default, way, isCharacter)) return way;
        var moved = PushOut(own, free);
        if (!moved.Equals(Vector3.Zero)) FindNear(mover, own, moved, way, isCharacter);
        var friction = isCharacter ? 0 : Friction;
        for (var i = 0; i < Bends; i++)
        {
            var direction = way.Normalized;
            if (!Meet(own, moved, direction, way.Length, out var travelled, out var wall)) return moved + way;
            moved += direction * travelled;
            way -= direction * travelled;
            wall = Vector3.Scale(wall, free).Normalized;
            way = Bend(way, wall, friction);
            speed = Bend(speed, wall, friction);
        }
        speed = default;
        return moved;
    }

    static Vector3 Bend(Vector3 way, Vector3 wall, float friction)
    {
        var lost = MathF.Max(0, -Vector3.Dot(way, wall));
        return Vector3.MoveTowards(way + wall * lost, default, friction * lost);
    }

    /// <summary>Gathers the solid colliders near the way in <see cref="s_near"/>; false when there are none.</summary>
    static bool FindNear(Transform mover, ReadOnlySpan<Collider> own, Vector3 moved, Vector3 way, bool isCharacter)
    {
        s_near.Clear();
        Vector3 min = Vector3.One * float.PositiveInfinity, max = -min;
        foreach (var collider in own)
        {
            if (collider.IsTrigger) continue;
            min = Vector3.Min(min, collider.Min);
            max = Vector3.Max(max, collider.Max);
        }
        // Walls may deflect the way in any direction, but never make it longer.
        var reach = Vector3.One * way.Length;
        min += moved - reach;
        max += moved + reach;
        foreach (var other in s_colliders)
        {
            if (other.Min.x > max.x) break;
            if (other.IsTrigger || !other.Reaches(min, max) || !isCharacter && other.Body && !other.Body.IsKinematic) continue;
            if (!ReferenceEquals(other.Owner.TransformField, mover) && !other.Owner.TransformField.IsBelow(mover)) s_near.Add(other);
        }
        return s_near.Count > 0;
    }

    /// <summary>The way out of everything solid that the colliders stand in, the deepest first.</summary>
    static Vector3 PushOut(ReadOnlySpan<Collider> own, Vector3 free)
    {
        var moved = Vector3.Zero;
        for (var i = 0; i < Bends; i++)
        {
            float deepest = 0;
            Vector3 exit = default;
            foreach (var collider in own)
            {
                if (collider.IsTrigger) continue;
                var shape = collider.Shape;
                shape.Center += moved;
                foreach (var other in s_near)
                {
                    var gap = shape.GapTo(other.Shape, out var normal);
                    if (gap >= deepest) continue;
                    normal = Vector3.Scale(normal, free).Normalized;
                    if (normal.LengthSquared == 0) continue;
                    deepest = gap;
                    exit = normal;
                }
            }
            if (deepest == 0) break;
            moved += exit * (Skin - deepest);
        }
        return moved;
    }

    /// <summary>The first wall on a way, and how far it is until only the skin is left between.</summary>
    static bool Meet(ReadOnlySpan<Collider> own, Vector3 moved, Vector3 direction, float distance, out float travelled, out Vector3 wall)
    {
        travelled = distance;
        wall = default;
        foreach (var collider in own)
        {
            if (collider.IsTrigger) continue;
            var shape = collider.Shape;
            shape.Center += moved;
            foreach (var other in s_near)
            {
                // Stops only a shape that would come closer than half the skin, but then keeps the whole skin.
                if (!shape.Sweep(direction, travelled, other.Shape, Skin / 2, out var at, out var normal)) continue;
                travelled = at;
                wall = normal;
            }
        }
        if (wall.Equals(Vector3.Zero)) return false;
        travelled += Skin / 2 / Vector3.Dot(direction, wall);
        // A move this small is rounding noise, and would make a resting body jitter.
        if (travelled < Skin / 4) travelled = 0;
        return true;
    }
}
