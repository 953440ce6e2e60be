using System;
using System.Collections.Generic;
using Engine;

namespace Reel;

/// <summary>
/// Does something to an actor for a while. It sits on the object of its track. Clips override the hooks; the times that these get count
/// from the clip's start.
/// </summary>
public abstract partial class ActionClip : ScriptComponent, IDirectable
{
    [Saved("start")] float _startTime;

    /// <summary>
    /// Whether the clip was really entered. A clip outside the played section isn't, but its <see cref="OnExit"/> is called all the same,
    /// and has to check this.
    /// </summary>
    protected bool _isEnterActionClip { get; private set; }

    public CutsceneTrack? parent { get; private set; }
    public IDirector? root => parent ? parent.root : null;
    IDirectable? IDirectable.parent => parent;
    public IEnumerable<IDirectable> children => [];
    public virtual SceneObject? actor => parent ? parent.actor : null;
    public virtual string name => info;
    public bool isActive => parent && parent.isActive && isValid;
    public bool isActiveParam(CutsceneTags? tags) => true;
    public bool isCollapsed => parent && parent.isCollapsed;
    public bool isLocked => parent && parent.isLocked;

    /// <summary>Setting it also shortens blends that no longer fit.</summary>
    public float startTime
    {
        get => _startTime;
        set
        {
            if (_startTime == value) return;
            _startTime = Math.Max(value, 0);
            blendIn = FittingBlend(blendIn, blendOut);
            blendOut = FittingBlend(blendOut, blendIn);
        }
    }

    /// <summary>Setting it changes the length.</summary>
    public float endTime
    {
        get => startTime + length;
        set
        {
            if (endTime == value) return;
            length = Math.Max(value - startTime, 0);
            blendOut = FittingBlend(blendOut, blendIn);
            blendIn = FittingBlend(blendIn, blendOut);
        }
    }

    // A clip that has a length or blends declares fields for them and overrides these.
    public virtual float length { get => 0; set { } }
    public virtual float blendIn { get => 0; set { } }
    public virtual float blendOut { get => 0; set { } }

    /// <summary>The blends of a second value; only with <see cref="isHaveBlend2"/>.</summary>
    public virtual float blendIn2 { get => 0; set { } }
    public virtual float blendOut2 { get => 0; set { } }
    public virtual bool isHaveBlend2 => false;

    /// <summary>A description of the clip for people.</summary>
    public virtual string info => ReelUtils.SpacedName(GetType());

    /// <summary>Whether the clip has all that it needs to play.</summary>
    public virtual bool isValid => actor;

    public virtual TransformSpace defaultTransformSpace => TransformSpace.CutsceneSpace;

    /// <summary>For each axis -1 where the cutscene and the track mirror it, else 1.</summary>
    public Vector3 flip
    {
        get
        {
            if (!parent || parent.root is not { } director) return Vector3.Zero;
            return director.isFlip ? Vector3.One - 2 * parent.flip : Vector3.One;
        }
    }

    /// <summary>Mirrors an offset on the axes of <see cref="flip"/>.</summary>
    public Vector3 GetFlipVector(Vector3 vector) => Vector3.Scale(vector, flip);

    public float GetClipWeight() => GetClipWeight((root?.currentTime ?? 0) - startTime);
    public float GetClipWeight(float time) => GetClipWeight(time, blendIn, blendOut);
    public float GetClipWeight(float time, float blendInOut) => GetClipWeight(time, blendInOut, blendInOut);

    /// <summary>Rises from 0 to 1 during <paramref name="blendIn"/> and falls back to 0 during <paramref name="blendOut"/>.</summary>
    public float GetClipWeight(float time, float blendIn, float blendOut)
    {
        if (time <= 0) return blendIn <= 0 ? 1 : 0;
        if (time >= length) return blendOut <= 0 ? 1 : 0;
        if (time < blendIn) return time / blendIn;
        return time > length - blendOut ? (length - time) / blendOut : 1;
    }

    public Transform? GetSpaceTransform(TransformSpace space) => parent ? parent.GetSpaceTransform(space) : null;
    public Vector3 TransformPoint(Vector3 point, TransformSpace space) => this.ToWorld(point, space);
    public Vector3 InverseTransformPoint(Vector3 point, TransformSpace space) => this.ToSpace(point, space);
    public Vector3 ActorPositionInSpace(TransformSpace space) => this.ActorIn(space);

    float FittingBlend(float blend, float other) => Maths.Clamp(blend, 0, Math.Max(length - other, 0));
}
