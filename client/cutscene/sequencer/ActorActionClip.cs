using Engine;

namespace Reel;

/// <summary>A clip that acts on the actor of its group.</summary>
public abstract class ActorActionClip : ActionClip;

/// <summary>A clip that acts on one component of the actor.</summary>
public abstract class ActorActionClip<T> : ActorActionClip where T : Component
{
    T? _actorComponent;

    /// <summary>The actor's component of that type.</summary>
    public new T? actor
    {
        get
        {
            var owner = base.actor;
            if (!owner) return null;
            if (!_actorComponent || _actorComponent.Object != owner) _actorComponent = owner.Get<T>();
            return _actorComponent;
        }
    }

    public override bool isValid => actor;
}
