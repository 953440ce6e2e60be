using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Bodies that fall and stop, and which of them touch, after each fixed step. Small on purpose: bodies neither turn nor push each other.
/// </summary>
public static partial class Physics
{
    /// <summary>The gap that solid things keep, so that the seams between floor tiles don't stop a body that slides over them.</summary>
    const float Skin = 1e-3f;

    /// <summary>The gap at which two colliders touch.</summary>
    internal const float Touching = 1.5f * Skin;

    /// <summary>Sorted by the lower x of their bounds.</summary>
    static readonly List<Collider> s_colliders = [];
    static readonly List<Body> s_bodies = [];
    static int s_lastNumber;

    static Physics() => Game.Ended += static () =>
    {
        s_colliders.Clear();
        s_bodies.Clear();
        s_near.Clear();
        s_contacts.Clear();
        s_lastContacts.Clear();
        s_lastNumber = 0;
    };

    /// <summary>The nearest collider on a ray. One that the ray starts in is ignored.</summary>
    public static bool RayCast(
        Ray ray, out RayHit hit, float distance = float.PositiveInfinity, int layers = -1, TriggerRule triggers = TriggerRule.Hit)
    {
        hit = default;
        foreach (var collider in s_colliders)
        {
            if (!((LayerMask)layers).Contains(collider.Owner.Layer) || collider.IsTrigger && triggers == TriggerRule.Ignore) continue;
            collider.Refresh();
            if (!Bounds.MinMax(collider.Min, collider.Max).Intersects(ray, out var near) || near > distance) continue;
            if (!collider.Hit(ray, distance, out var at, out var normal)) continue;
            distance = at;
            hit = new(collider, ray.PointAt(at), normal, at);
        }
        return hit.Collider;
    }

    internal static int NextNumber() => ++s_lastNumber;

    internal static void Add(Collider collider)
    {
        collider.Number = NextNumber();
        s_colliders.Add(collider);
    }

    internal static void Remove(Collider collider)
    {
        collider.Number = 0;
        s_colliders.Remove(collider);
    }

    internal static void Add(Body body) => s_bodies.Add(body);
    internal static void Remove(Body body) => s_bodies.Remove(body);

    /// <summary>Finds out where all colliders stand now and to which body each belongs.</summary>
    internal static void Refresh()
    {
        foreach (var body in s_bodies) body.Colliders.Clear();
        foreach (var collider in s_colliders)
        {
            collider.Refresh();
            collider.Body = BodyAbove(collider.Owner);
            if (collider.Body) collider.Body.Colliders.Add(collider);
        }
        Sort();
    }

    [FramePart(Phase.Physics)]
    internal static void Step()
    {
        if (s_bodies.Count == 0)
        {
            s_contacts.Clear();
            return;
        }
        Refresh();
        var moved = false;
        foreach (var body in s_bodies) moved |= Move(body, Time.FixedDelta);
        if (moved) Refresh();
        FindContacts();
        TellContacts();
    }

    static Body? BodyAbove(SceneObject o)
    {
        for (var place = o.TransformField; place; place = place.ParentField)
            foreach (var component in place.Owner.ComponentList)
                if (component is Body { IsOn: true } body) return body;
        return null;
    }

    /// <summary>Insertion sort: the order changes little between steps, so this is nearly linear.</summary>
    static void Sort()
    {
        for (var i = 1; i < s_colliders.Count; i++)
        {
            var collider = s_colliders[i];
            var place = i;
            for (; place > 0 && s_colliders[place - 1].Min.x > collider.Min.x; place--) s_colliders[place] = s_colliders[place - 1];
            if (place < i) s_colliders[place] = collider;
        }
    }
}
