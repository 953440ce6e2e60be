namespace Veltra.Framework;

/// <summary>A state of a <see cref="FSMControl"/>.</summary>
public abstract class FSMState(int stateId, FSMControl? control)
{
    protected readonly FSMControl? mkControl = control;
    protected readonly int mStateId = stateId;

    public int GetStateId() => mStateId;

    /// <summary>Called once a frame. Returns the id of the state in which the machine should be.</summary>
    public virtual int CheckNewStateId() => mStateId;

    /// <summary>Called at each entry, before the form that takes values.</summary>
    public virtual void EnterState() { }

    public virtual void EnterState(object?[]? args) { }

    public virtual void PreExitState() { }

    public virtual void ExitState() { }

    public virtual void Update(float elapsedTime) { }

    /// <summary>For the owner's own use; the machine doesn't call it.</summary>
    public virtual int Update() => mStateId;
}
