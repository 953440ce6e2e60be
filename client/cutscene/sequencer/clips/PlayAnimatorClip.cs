using Engine;

namespace Reel.ActionClips;

/// <summary>Plays an animation clip on its actor. It belongs on an <see cref="AnimatorTrack"/>.</summary>
public class PlayAnimatorClip() : TimedClip(1)
{
    public AnimationClip? animationClip;

    /// <summary>Where <see cref="animationClip"/> came from; only stored.</summary>
    public string animationPath = "";

    public float playbackSpeed = 1;

    /// <summary>The clip's time at which the animation begins.</summary>
    public float clipOffset;

    /// <summary>Added to the actor's rotation, on a track with <see cref="AnimatorTrack.useRootMotion"/>.</summary>
    public Vector2 steerLocalRotation;

    /// <summary>Whether the animation ends with the clip. Else its last pose stays until the next one begins.</summary>
    public bool disableClipWhenExit = true;

    // Written by tools; nothing reads them.
    public bool isAdjustPlaybackSpeed;
    public float adjustPlaybackSpeed = 1;
    public float adjustPlaybackSpeedClipIn, adjustPlaybackSpeedClipOut = 1;
    public float adjustPlaybackSpeedBlendIn, adjustPlaybackSpeedBlendOut;

    [Saved("blendIn")] float _blendIn;
    [Saved("blendOut")] float _blendOut;

    /// <summary>The mixer's input that plays the clip since <see cref="animationClip"/> has changed; -1 before.</summary>
    internal int usingIndex = -1;

    /// <summary>How many updates the weights still wait after such a change.</summary>
    internal int waitWeightTickCount = -1;

    /// <summary>The animator's rotation at the entry. Null when the entry found no animator or nothing to play.</summary>
    private protected Vector3? wasRotation;

    public override float blendIn { get => _blendIn; set => _blendIn = value; }
    public override float blendOut { get => _blendOut; set => _blendOut = value; }
    public float subClipOffset { get => clipOffset; set => clipOffset = value; }
    public override bool isValid => actor && animationClip && !animationClip.Legacy;

    /// <summary>Whether the animation may change while the clip runs.</summary>
    public virtual bool IsMultipleClip => false;

    /// <summary>Whether it has changed since the last update.</summary>
    internal bool isAnimationClipDirty { get; private protected set; }

    AnimatorTrack? Track => parent as AnimatorTrack;

    protected override void OnEnter()
    {
        if (!Track) return;
        wasRotation = Track.animator ? Track.animator.Transform.LocalEulerAngles : null;
        Track.Enable(this);
    }

    protected override void OnUpdate(float time)
    {
        if (!Track) return;
        if (Track.useRootMotion && steerLocalRotation != Vector2.Zero && Track.animator && wasRotation is { } rotation)
            Track.animator.Transform.LocalEulerAngles = rotation + new Vector3(steerLocalRotation.x, steerLocalRotation.y, 0);
        Track.Show(this, (time - clipOffset) * playbackSpeed, GetClipWeight(time));
    }

    protected override void OnExit()
    {
        if (!_isEnterActionClip || !Track) return;
        if (disableClipWhenExit) Track.Disable(this);
        else Track.Hold(this);
    }

    protected override void OnReverseEnter()
    {
        if (Track && animationClip) Track.Enable(this);
    }

    protected override void OnReverse()
    {
        if (!Track) return;
        if (Track.animator && wasRotation is { } rotation) Track.animator.Transform.LocalEulerAngles = rotation;
        Track.Disable(this);
    }
}
