using Engine;

namespace Reel;

// What a play calls, and the hooks that clips override for it.
public abstract partial class ActionClip
{
    /// <summary>False keeps the clip out of the play that begins.</summary>
    protected virtual bool OnInitialize() => true;

    protected virtual void OnEnter() { }
    protected virtual void OnUpdate(float time, float previousTime) => OnUpdate(time);
    protected virtual void OnUpdate(float time) { }

    /// <summary>Also called when the clip wasn't entered, see <see cref="_isEnterActionClip"/>.</summary>
    protected virtual void OnExit() { }

    /// <summary>The time goes back over the end. Like <see cref="OnReverse"/>, only called after an entry.</summary>
    protected virtual void OnReverseEnter() { }

    /// <summary>The time goes back over the start: what the clip did is undone.</summary>
    protected virtual void OnReverse() { }

    /// <summary>
    /// The cutscene was destroyed, switched off or restarted between the clip's start and end. Resets what would stay behind:
    /// time scale, blur, fades, copies, and what it has changed in cameras and animators. Figures stay where they are.
    /// </summary>
    protected virtual void OnInterrupt() { }

    protected virtual void OnRootEnabled() { }
    protected virtual void OnRootUpdated(float time, float previousTime) { }
    protected virtual void OnRootDisabled() { }
    protected virtual void OnAfterValidate() { }
    protected virtual void OnAfterValidate(Cutscene cutscene) { }

    // Nothing calls these outside an editor.
    protected virtual void OnCreate() { }
    protected virtual void OnDrawGizmosSelected() { }
    protected virtual void OnSceneGUI() { }

    void IDirectable.Validate(IDirector root, IDirectable? parent)
    {
        this.parent = (CutsceneTrack?)parent;
        OnAfterValidate();
        if (root is Cutscene cutscene) OnAfterValidate(cutscene);
    }

    bool IDirectable.Initialize() => OnInitialize();

    void IDirectable.Enter()
    {
        _isEnterActionClip = IsInPlayedSection();
        if (!_isEnterActionClip) return;
        _animationData.SetSnapshot(this);
        OnEnter();
    }

    void IDirectable.Update(float time, float previousTime)
    {
        if (!_isEnterActionClip) return;
        _animationData.Evaluate(this, time, ParameterWeight(time));
        OnUpdate(time, previousTime);
    }

    void IDirectable.Exit() => OnExit();

    void IDirectable.ReverseEnter()
    {
        if (_isEnterActionClip) OnReverseEnter();
    }

    void IDirectable.Reverse()
    {
        if (!_isEnterActionClip) return;
        _animationData.RestoreSnapshot(this);
        OnReverse();
    }

    void IDirectable.Interrupt()
    {
        if (_isEnterActionClip) OnInterrupt();
    }

    void IDirectable.RootEnabled() => OnRootEnabled();
    void IDirectable.RootUpdated(float time, float previousTime) => OnRootUpdated(time, previousTime);
    void IDirectable.RootDisabled() => OnRootDisabled();

    /// <summary>Once a section has been played, only clips that end within it are entered.</summary>
    bool IsInPlayedSection() =>
        root is not Cutscene { playingSection: { } section }
        || endTime >= section.time && endTime <= section.endTime + Cutscene.TimeTolerance;
}
