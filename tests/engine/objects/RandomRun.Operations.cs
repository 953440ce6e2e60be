/*
 * Makes the random operations of a run and checks, directly after each engine call, what must be
 * done when it returns. Operate picks an object near the calling actor and chooses an operation by
 * weight; the tree is observed before and after, so that the run knows which objects exist and
 * which may die. An engine call can run steps that make nested operations, so an object may be
 * gone or changed when the call returns, and many checks first ask whether it is alive. The
 * choices come from the seeded _random, so adding or reordering a draw changes what a seed plays.
 */
using System;
using Engine;
using Engine.Scenes;
using Engine.UI;

namespace Tests.engine.objects;

// The operations, each with what it promises to have done when it returns.
sealed partial class RandomRun
{
    /// <summary>With more living objects than this, no more are copied.</summary>
    const int Crowd = 30;

    /// <summary>Makes one operation, mostly near the actor from whose step it is called.</summary>
    void Operate(Actor? from)
    {
        // Nested operations count too. Disturb stops at MostOperations, while the operations that
        // Play makes between frames go on regardless.
        _operations++;
        Observe();
        var o = Near(from);
        if (!o) Create(null);
        else Operate(o, Near(from)!);
        Observe();
    }

    void Operate(SceneObject o, SceneObject other)
    {
        // The bounds are cumulative, so a weight is the difference from the bound before:
        // SetActive has 62 - 42 = 20 in 100, StopRoutines 93 - 92 = 1, and Load the last 3.
        switch (_random.Next(100))
        {
            case < 6: Create(Happens(0.7) ? o : null); break;
            case < 14: Copy(Happens(0.6) ? _template : o, Happens(0.5) ? other : null); break;
            case < 20: Add(o); break;
            case < 38: SetParent(o, Happens(0.7) ? other : null); break;
            case < 42: Reorder(o); break;
            // In 8 of 10 cases this asks for a real change: for an active object, true != true
            // gives false. Otherwise it sets the state that the object already has.
            case < 62: SetActive(o, Happens(0.8) != o.Active); break;
            case < 70: Enable(o); break;
            case < 77: DestroyNow(ObjectOrComponent(o)); break;
            case < 81: Destroy(ObjectOrComponent(o)); break;
            case < 85: Keep(o.Transform.Root.Object); break;
            case < 92: WithActor(o, StartRoutine); break;
            case < 93: WithActor(o, StopRoutines); break;
            case < 97: WithActor(o, CallLater); break;
            default: Load(Happens(0.6) ? SceneMode.Single : SceneMode.Additive); break;
        }
    }

    /// <summary>The actor's own object, its parent, a child, a sibling, or any object. Null when there is none at all.</summary>
    SceneObject? Near(Actor? actor)
    {
        if (!actor || Happens(0.3)) return _living.Count == 0 ? null : Pick(_living);
        var place = actor.Transform;
        // Both moves can happen in turn; up to the parent and down to one of its children gives a
        // sibling or the same object again.
        if (Happens(0.4) && place.Parent) place = place.Parent;
        if (Happens(0.5) && place.ChildCount > 0) place = place.GetChild(_random.Next(place.ChildCount));
        return place.Object;
    }

    EngineObject ObjectOrComponent(SceneObject o)
    {
        var components = o.GetAll<Component>();
        // The first component is never picked, so an object that has just one is itself the
        // result.
        return components.Length > 1 && Happens(0.3) ? Pick(components[1..]) : o;
    }

    void WithActor(SceneObject o, Action<Actor> operation)
    {
        var actors = o.GetAll<Actor>();
        if (actors.Length > 0) operation(Pick(actors));
    }

    void Create(SceneObject? parent)
    {
        var o = new SceneObject(Pick(["a", "b", "c"]));
        // Gives the new object its number before NameOf needs it.
        Observe();
        Trace($"new {NameOf(o)}");
        if (parent) SetParent(o, parent);
        if (o) Add(o);
    }

    void Copy(SceneObject original, SceneObject? parent)
    {
        // At exactly 30 a copy is still made, and the template's four objects then bring the count
        // to 34.
        if (_living.Count > Crowd) return;
        Trace($"copy {(original.IsTemplate ? "the template" : NameOf(original))} below {NameOf(parent)}");
        var copy = SceneObject.Copy(original, parent ? parent.Transform : null);
        if (copy && copy.ActiveInScene) ExpectSwitched(copy);
    }

    void Add(SceneObject o)
    {
        Type[] others = [typeof(Canvas), typeof(Image), typeof(Body), typeof(SphereCollider), typeof(ParticleSystem)];
        var type = Happens(0.5) ? typeof(Actor) : Pick(others);
        if (type != typeof(Actor) && o.Get(type)) return;
        Trace($"add {type.Name} to {NameOf(o)}");
        // Read before the call, because the new actor's own steps may already change the activity
        // of its object.
        var wasActive = o.ActiveInScene;
        var added = o.Add(type);
        if (added is Actor actor) Expect(actor.Created == wasActive, actor, "created inside the call that adds it to an active object");
        if (added is SphereCollider sphere) sphere.IsTrigger = true;
        if (added is Body && !o.Get<Collider>()) o.Add<SphereCollider>();
    }

    void SetParent(SceneObject o, SceneObject? parent)
    {
        // The engine refuses such a loop with an error in its log, which CheckLog would report as
        // a broken promise.
        if (parent && (parent == o || parent.Transform.IsBelow(o.Transform))) return;
        Trace($"put {NameOf(o)} below {NameOf(parent)}");
        var wasActive = o.ActiveInScene;
        o.Transform.SetParent(parent ? parent.Transform : null, keepWorld: Happens(0.5));
        if (o && o.ActiveInScene != wasActive) ExpectSwitched(o);
    }

    void Reorder(SceneObject o)
    {
        var index = _random.Next(3);
        Trace($"put {NameOf(o)} at place {index}");
        o.Transform.SiblingIndex = index;
    }

    void SetActive(SceneObject o, bool active)
    {
        Trace($"{(active ? "activate" : "deactivate")} {NameOf(o)}");
        var wasActive = o.ActiveInScene;
        o.SetActive(active);
        // If nested operations have switched the object back meanwhile, there is no change left to
        // check.
        if (o && o.ActiveInScene != wasActive) ExpectSwitched(o);
    }

    /// <summary>Also inside a step, the call that changes an object's activity runs the steps of its whole tree.</summary>
    void ExpectSwitched(SceneObject root)
    {
        foreach (var actor in root.GetAllBelow<Actor>(inactive: true))
        {
            // After an activation, actors below an object that is itself switched off, and those
            // marked for destruction, may still lack their create step.
            if (!root.ActiveInScene)
            {
                Expect(!actor.On, actor, "disabled inside the call that deactivates it");
                ExpectRoutinesToEnd(actor);
            }
            else if (actor.Object.ActiveInScene && !_targets.Contains(actor))
                Expect(actor.Created, actor, "created inside the call that activates it");
        }
    }

    void Enable(SceneObject o)
    {
        var behaviours = o.GetAll<Behaviour>();
        if (behaviours.Length == 0) return;
        var behaviour = Pick(behaviours);
        Trace($"switch {NameOf(behaviour)} {(behaviour.Enabled ? "off" : "on")}");
        behaviour.Enabled = !behaviour.Enabled;
        if (behaviour is Actor actor && actor && !actor.Enabled) Expect(!actor.On, actor, "disabled inside the call that disables it");
    }

    void DestroyNow(EngineObject target)
    {
        Trace($"destroy {NameOf(target)} now");
        // Must be read before the target joins _targets, or MayDie would be true for each target.
        // Inside a step, the target's destruction may already be under way, so only the other
        // cases promise that it is gone on return.
        var mayBeUnderWay = _depth > 0 && MayDie(target);
        _targets.Add(target);
        // With the target already listed, this marks everything below it as endangered before the
        // call destroys it.
        Observe();
        SceneObject.DestroyNow(target);
        if (!mayBeUnderWay) Expect(!target, target, "destroyed inside the call");
        if (target is SceneObject o && o) Expect(!o.Transform.Parent, o, "has left its parent inside the call");
    }

    void Destroy(EngineObject target)
    {
        Trace($"destroy {NameOf(target)}");
        _targets.Add(target);
        SceneObject.Destroy(target);
        // The target has to outlive the call; CheckFrame expects it to be gone after the next
        // engine frame.
        Expect(target, target, "destruction is deferred");
    }

    void Keep(SceneObject root)
    {
        Trace($"keep {NameOf(root)}");
        SceneObject.KeepAcrossScenes(root);
    }

    void Load(SceneMode mode)
    {
        var atOnce = Happens(0.5);
        Trace($"load {mode}{(atOnce ? " and complete" : "")}");
        var load = SceneManager.LoadAsync("Scene", mode)!;
        // Recorded and observed before Complete, so that a single load endangers the objects of
        // the old scenes before they are destroyed. The frame number lets CheckFrame accept a load
        // that was asked for in the current frame and is not done.
        _loads.Add((load, mode, Time.Frame));
        Observe();
        if (!atOnce) return;
        load.Complete();
        if (_depth == 0) Expect(load.IsDone, "the scene", "loaded inside the call that completes it");
    }
}
