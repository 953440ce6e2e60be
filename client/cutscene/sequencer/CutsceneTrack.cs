using System.Collections.Generic;
using Engine;

namespace Reel;

/// <summary>A row of clips that act on the actor of its group. The clips are the other components of its object.</summary>
public abstract class CutsceneTrack : ScriptComponent, IDirectable
{
    /// <summary>The tags with which the track takes part in a play, such as "Miss:0,Hit:1"; always when empty.</summary>
    public string tagParameter = "";

    [Saved("name")] string _name = "";
    [Saved("color")] Color _color = new(1, 1, 1, 1);
    [Saved("active")] bool _active = true;
    [Saved("isLocked")] bool _isLocked;
    [Saved("flip")] Vector3 _isFlip;

    List<ActionClip> _actionClips = [];

    public CutsceneGroup? parent { get; private set; }
    public IDirector? root => parent ? parent.root : null;
    IDirectable? IDirectable.parent => parent;
    public IEnumerable<IDirectable> children => _actionClips;

    /// <summary>In the order of their start.</summary>
    public List<ActionClip> clips => _actionClips;

    public SceneObject? actor => parent ? parent.actor : null;
    public virtual string name { get => _name == "" ? Name : _name; set => _name = value; }
    public Color color { get => _color; set => _color = value; }

    /// <summary>Whether both the track and its group are switched on. Setting it only switches the track.</summary>
    public bool isActive { get => _active && parent && parent.isActive; set => _active = value; }

    public bool isCollapsed => parent && parent.isCollapsed;
    public bool isLocked { get => _isLocked || parent && parent.isLocked; set => _isLocked = value; }

    /// <summary>1 for each axis that a flipped cutscene mirrors, else 0.</summary>
    public Vector3 flip { get => _isFlip; set => _isFlip = value; }

    /// <summary>How many tracks of its class run before it in its group.</summary>
    public int layerOrder { get; private set; }

    public virtual float startTime { get => parent ? parent.startTime : 0; set { } }
    public virtual float endTime { get => parent ? parent.endTime : 0; set { } }
    public virtual float blendIn { get => 0; set { } }
    public virtual float blendOut { get => 0; set { } }
    public virtual string info => "";

    public bool isActiveParam(CutsceneTags? tags) => tags is null || string.IsNullOrEmpty(tagParameter) || tags.IsValidTag(tagParameter);

    public float GetTrackWeight(float time) => GetTrackWeight(time, blendIn, blendOut);
    public float GetTrackWeight(float time, float blendInOut) => GetTrackWeight(time, blendInOut, blendInOut);

    /// <param name="time">Counts from the track's start.</param>
    public float GetTrackWeight(float time, float blendIn, float blendOut)
    {
        if (time < blendIn) return time / blendIn;
        var left = endTime - startTime - time;
        return left >= blendOut ? 1 : left / blendOut;
    }

    public Transform? GetSpaceTransform(TransformSpace space) => parent ? parent.GetSpaceTransform(space) : null;
    public Vector3 TransformPoint(Vector3 point, TransformSpace space) => this.ToWorld(point, space);
    public Vector3 InverseTransformPoint(Vector3 point, TransformSpace space) => this.ToSpace(point, space);
    public Vector3 ActorPositionInSpace(TransformSpace space) => this.ActorIn(space);

    void IDirectable.Validate(IDirector root, IDirectable? parent)
    {
        this.parent = (CutsceneGroup?)parent;
        OnAfterValidate();
    }

    /// <summary>Takes over the clips that were found on its object.</summary>
    internal void SetClips(List<ActionClip> found) => _actionClips = found;

    bool IDirectable.Initialize()
    {
        layerOrder = CountTracksBefore();
        return OnInitialize();
    }

    void IDirectable.Enter() => OnEnter();
    void IDirectable.Exit() => OnExit();
    void IDirectable.Update(float time, float previousTime) => OnUpdate(time, previousTime);
    void IDirectable.ReverseEnter() => OnReverseEnter();
    void IDirectable.Reverse() => OnReverse();
    void IDirectable.RootEnabled() => OnRootEnabled();
    void IDirectable.RootUpdated(float time, float previousTime) => OnRootUpdated(time, previousTime);
    void IDirectable.RootDisabled() => OnRootDisabled();
    void IDirectable.Interrupt() => OnInterrupt();

    /// <summary>False keeps the track out of the play that begins.</summary>
    protected virtual bool OnInitialize() => true;

    protected virtual void OnEnter() { }
    protected virtual void OnUpdate(float time, float previousTime) { }
    protected virtual void OnExit() { }
    protected virtual void OnReverseEnter() { }
    protected virtual void OnReverse() { }
    protected virtual void OnRootEnabled() { }
    protected virtual void OnRootUpdated(float time, float previousTime) { }
    protected virtual void OnRootDisabled() { }
    protected virtual void OnAfterValidate() { }

    /// <summary>See <see cref="ActionClip.OnInterrupt"/>.</summary>
    protected virtual void OnInterrupt() { }

    int CountTracksBefore()
    {
        var count = 0;
        if (!parent) return count;
        for (var i = parent.tracks.Count - 1; i >= 0 && !ReferenceEquals(parent.tracks[i], this); i--)
            if (parent.tracks[i].GetType() == GetType()) count++;
        return count;
    }
}
