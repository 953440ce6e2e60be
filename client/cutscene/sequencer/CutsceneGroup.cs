using System;
using System.Collections.Generic;
using Engine;

namespace Reel;

/// <summary>Tracks that act on one actor.</summary>
public abstract class CutsceneGroup : ScriptComponent, IDirectable
{
    /// <summary>Called for each section that the time passes.</summary>
    public Action<Section>? OnSectionReached;

    [Saved("sections")] List<Section> _sections = [];
    [Saved("isCollapsed")] bool _isCollapsed;
    [Saved("active")] bool _active = true;
    [Saved("isLocked")] bool _isLocked;

    List<CutsceneTrack> _tracks = [];

    /// <summary>The time of the last update since the entry; -1 at first.</summary>
    float _lastTime = -1;

    public IDirector? root { get; private set; }
    IDirectable? IDirectable.parent => null;
    public IEnumerable<IDirectable> children => _tracks;

    /// <summary>In the order of the object tree. A play goes through them in reverse.</summary>
    public List<CutsceneTrack> tracks => _tracks;

    /// <summary>In the order of time.</summary>
    public List<Section> sections => _sections;

    public abstract SceneObject? actor { get; set; }
    public abstract string name { get; set; }
    public bool isActive { get => _active; set => _active = value; }
    public bool isCollapsed { get => _isCollapsed; set => _isCollapsed = value; }
    public bool isLocked { get => _isLocked; set => _isLocked = value; }

    /// <summary>Has no effect: clips read the <see cref="CutsceneTrack.flip"/> of their track.</summary>
    public Vector3 flip { get; set; }

    public float startTime => 0;
    public float endTime => root?.length ?? 0;
    public float blendIn => 0;
    public float blendOut => 0;

    public bool isActiveParam(CutsceneTags? tags) => true;

    public Section? GetSectionByName(string name)
    {
        name = name.Trim().ToUpperInvariant();
        if (name == "INTRO") return new("Intro", 0);
        return _sections.Find(section => section.name.Trim().ToUpperInvariant() == name);
    }

    public Section? GetSectionByUID(string uid) => _sections.Find(section => section.UID == uid);

    public Section? GetSectionAfter(float time) => _sections.Find(section => section.time > time);

    public Section? GetSectionBefore(float time) => _sections.FindLast(section => section.time < time);

    public Transform? GetSpaceTransform(TransformSpace space) => space switch
    {
        TransformSpace.CutsceneSpace => root?.context.Transform,
        TransformSpace.ActorSpace => actor ? actor.Transform : null,
        _ => null,
    };

    public Vector3 TransformPoint(Vector3 point, TransformSpace space) => this.ToWorld(point, space);
    public Vector3 InverseTransformPoint(Vector3 point, TransformSpace space) => this.ToSpace(point, space);
    public Vector3 ActorPositionInSpace(TransformSpace space) => this.ActorIn(space);

    void IDirectable.Validate(IDirector root, IDirectable? parent) => this.root = root;

    /// <summary>Takes over the tracks that were found below its object.</summary>
    internal void SetTracks(List<CutsceneTrack> found)
    {
        _tracks = found;
        _sections.Sort(static (a, b) => a.time.CompareTo(b.time));
    }

    bool IDirectable.Initialize() => actor;

    void IDirectable.Enter()
    {
        _lastTime = -1;
        OnEnter();
    }

    void IDirectable.Exit() => OnLeave();
    void IDirectable.ReverseEnter() => OnReverseEnter();
    void IDirectable.Reverse() => OnLeave();
    void IDirectable.Interrupt() => OnLeave();

    void IDirectable.Update(float time, float previousTime)
    {
        // The first sample updates twice, at the entry and after all others have entered.
        if (time == _lastTime || OnSectionReached is null) return;
        _lastTime = time;
        foreach (var section in _sections)
            if (previousTime < section.time && section.time <= time) OnSectionReached(section);
    }

    void IDirectable.RootEnabled() { }
    void IDirectable.RootUpdated(float time, float previousTime) { }
    void IDirectable.RootDisabled() { }

    protected virtual void OnEnter() { }
    protected virtual void OnReverseEnter() { }

    /// <summary>The time has left the group, forwards or backwards, or the play was interrupted.</summary>
    protected virtual void OnLeave() { }
}
