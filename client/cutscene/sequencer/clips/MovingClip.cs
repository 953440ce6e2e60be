using Engine;

namespace Reel.ActionClips;

/// <summary>A clip that moves, turns or scales its actor. Once the actor is destroyed it does nothing.</summary>
public abstract class MovingClip(float seconds) : TimedClip(seconds)
{
    /// <summary>Stores the values from which the movement starts.</summary>
    protected abstract void Begin(Transform body);

    protected abstract void Move(Transform body, float time);

    protected virtual void End(Transform body) { }

    /// <summary>Undoes what the clip has done since it was entered.</summary>
    protected abstract void Undo(Transform body);

    protected sealed override void OnEnter()
    {
        if (actor) Begin(actor.Transform);
    }

    protected sealed override void OnUpdate(float time)
    {
        if (actor) Move(actor.Transform, time);
    }

    protected sealed override void OnExit()
    {
        if (!_isEnterActionClip || !actor) return;
        Move(actor.Transform, length);
        End(actor.Transform);
    }

    protected sealed override void OnReverse()
    {
        if (actor) Undo(actor.Transform);
    }
}
