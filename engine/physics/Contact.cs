using System;

namespace Engine;

/// <summary>Two colliders that touch, and the notified objects. It ends without a callback when one is switched off.</summary>
struct Contact(Collider a, Collider b)
{
    enum Call { Enter, Stay, Leave, Begin, End }

    SceneObject? _toldA, _toldB;

    /// <summary>Made of the two colliders' <see cref="Collider.Number"/>s at the time of the contact.</summary>
    public readonly long Key = KeyOf(a, b);

    readonly bool Lasts => KeyOf(a, b) == Key;
    readonly bool Solid => !a.IsTrigger && !b.IsTrigger;

    public void GoOn(in Contact last) => (_toldA, _toldB) = (last._toldA, last._toldB);

    /// <summary>An object that wasn't notified yet gets the begin callback, even if a collider has moved to another body since.</summary>
    public void Touch()
    {
        Touch(a, b, ref _toldA);
        Touch(b, a, ref _toldB);
    }

    /// <summary>Calls the end callbacks, unless a body was removed or both colliders now belong to the same one.</summary>
    public readonly void End()
    {
        if (ReferenceEquals(a.Body, b.Body) || !a.IsPlaced || !b.IsPlaced) return;
        Tell(a, b, Solid ? Call.End : Call.Leave);
        Tell(b, a, Solid ? Call.End : Call.Leave);
    }

    static long KeyOf(Collider a, Collider b) => (long)a.Number << 32 | (uint)b.Number;

    readonly void Touch(Collider own, Collider other, ref SceneObject? told)
    {
        var known = ReferenceEquals(told, own.Listener);
        told = own.Listener;
        if (!known) Tell(own, other, Solid ? Call.Begin : Call.Enter);
        else if (!Solid) Tell(own, other, Call.Stay);
    }

    /// <summary>Any callback may change the scene, this object's components and the two colliders.</summary>
    readonly void Tell(Collider own, Collider other, Call call)
    {
        var components = own.Listener.ComponentList;
        for (var i = 0; i < components.Count && Lasts; i++)
        {
            var component = components[i];
            if (!component.IsOn) continue;
            try { Tell(component, own, other, call); }
            catch (Exception e) { Log.Exception(e, component.Describe()); }
            if (i < components.Count && !ReferenceEquals(components[i], component)) i--;
        }
    }

    static void Tell(Component component, Collider own, Collider other, Call call)
    {
        switch (call)
        {
            case Call.Enter when component is ITriggerEnter c && IsReady(component): c.OnTriggerEnter(other); break;
            case Call.Stay when component is ITriggerStay c && IsReady(component): c.OnTriggerStay(other); break;
            case Call.Leave when component is ITriggerLeave c && IsReady(component): c.OnTriggerLeave(other); break;
            case Call.Begin when component is ICollisionBegin c && IsReady(component): c.OnCollisionBegin(Record(own, other)); break;
            case Call.End when component is ICollisionEnd c && IsReady(component): c.OnCollisionEnd(Record(own, other)); break;
        }
    }

    /// <summary>A contact callback counts as a step, so the start step must have run before it.</summary>
    static bool IsReady(Component component) => component is not ScriptComponent script || Steps.IsReady(script);

    /// <summary>The contact point lies on the larger collider, nearest to where the smaller one touches it.</summary>
    static Collision Record(Collider own, Collider other)
    {
        own.Shape.GapTo(other.Shape, out var normal);
        var point = own.Shape.Extents.LengthSquared < other.Shape.Extents.LengthSquared
            ? other.Shape.Nearest(own.Shape.Farthest(-normal))
            : own.Shape.Nearest(other.Shape.Farthest(normal));
        return new(other, point, normal);
    }
}
