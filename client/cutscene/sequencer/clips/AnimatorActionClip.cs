using Engine;

namespace Reel.ActionClips;

/// <summary>Changes a setting of its actor's animator by a weight, and gives it back when the clip is undone.</summary>
public abstract class AnimatorActionClip() : TimedClip(1)
{
    public float weight = 1;

    [Saved("blendIn")] float _blendIn = 0.2f;
    [Saved("blendOut")] float _blendOut = 0.2f;

    public override float blendIn { get => _blendIn; set => _blendIn = value; }
    public override float blendOut { get => _blendOut; set => _blendOut = value; }

    /// <summary>The animator of the actor or of the model below it. Searched for at the entry.</summary>
    protected Animator? animator { get; private set; }

    protected override void OnEnter()
    {
        animator = actor ? actor.GetBelow<Animator>() : null;
        if (!animator) ReelLogger.LogWarning("The actor has no animator", this);
    }
}
