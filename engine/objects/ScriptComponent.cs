using System;
using System.Collections;

namespace Engine;

/// <summary>
/// Base of the components that a game is written in. Override the steps you need; the engine calls no others.
/// </summary>
public abstract class ScriptComponent : Behaviour
{
    internal StepSet Overridden;
    internal Routine? FirstRoutine;

    /// <summary>Once, inside the call that creates it or first activates its object; the tree around it exists, fields are set.</summary>
    protected virtual void CreateStep() { }

    /// <summary>Right after the creation step when active and enabled, and again at each activation or enabling.</summary>
    protected virtual void EnableStep() { }

    /// <summary>Once, before its first fixed, frame, late, pause, focus or quit step.</summary>
    protected virtual void StartStep() { }

    protected virtual void FixedStep() { }
    protected virtual void FrameStep() { }
    protected virtual void LateStep() { }
    protected virtual void DisableStep() { }
    protected virtual void DestroyStep() { }
    protected virtual void PauseStep(bool paused) { }
    protected virtual void FocusStep(bool focused) { }
    protected virtual void QuitStep() { }

    /// <summary>
    /// Runs a routine: its first step at once, the others when the yielded values say. It ends with this component or when the object
    /// is deactivated.
    /// </summary>
    public Routine Run(IEnumerator steps) => Routines.Start(this, steps);

    public void Stop(Routine? routine) => routine?.Stop();

    public void StopAll() => Routines.StopAll(this);

    /// <summary>Calls the action once after some game time.</summary>
    public void CallLater(Action action, float seconds) => LaterCalls.Add(this, action, seconds);

    /// <summary>Cancels every waiting call of the same method on the same target.</summary>
    public void CancelLater(Action action) => LaterCalls.Cancel(this, action);

    internal void CallFixed() => FixedStep();
    internal void CallFrame() => FrameStep();
    internal void CallLate() => LateStep();
    internal void CallStart() => StartStep();
    internal void CallPause(bool paused) => PauseStep(paused);
    internal void CallFocus(bool focused) => FocusStep(focused);
    internal void CallQuit() => QuitStep();

    internal sealed override void OnCreated() => CreateStep();

    internal sealed override void OnSwitchedOn()
    {
        Steps.Join(this);
        EnableStep();
    }

    internal sealed override void OnSwitchedOff() => DisableStep();

    internal sealed override void OnRemoved() => DestroyStep();
}
