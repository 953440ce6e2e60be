/*
 * Starts the clip when the event that arrives, a left click, enabling or disabling, is the one
 * chosen in playPhase; the other two events are ignored.
 */
using Engine;
using Engine.Pointers;
using Veltra.Framework;

namespace KZ;

/// <summary>Plays a clip on its object when that is clicked, or when this component is enabled or disabled.</summary>
public sealed class UIPlayAnimation : ScriptComponent, IPointerClick
{
    public enum PlayAnimationPhase { Click, Enable, Disable }

    public PlayAnimationPhase playPhase;
    public AnimationClip? clip;

    /// <summary>Not used; templates may have it.</summary>
    public string? clipPath;

    ClipPlayer? ani;

    public void OnPointerClick(PointerData data)
    {
        if (data.Button == KeyCode.MouseLeft) PlayIn(PlayAnimationPhase.Click);
    }

    /// <summary>
    /// Doesn't look at playPhase, so a direct call plays the clip in any phase. Without a clip it
    /// only logs the object's path.
    /// </summary>
    public void PlayAniamtion()
    {
        if (!clip)
        {
            Log.Error($"{GOUtil.GetAllPath(Object)}: {nameof(UIPlayAnimation)} has no {nameof(clip)}");
            return;
        }
        // The player is kept for later calls, and one is added only when the object has none.
        if (!ani) ani = Get<ClipPlayer>();
        if (!ani) ani = Object.Add<ClipPlayer>();
        ani.PlayAutomatically = false;
        ani.Add(clip, clip.Name);
        ani.Clip = clip;
        ani.Play(clip.Name);
    }

    protected override void EnableStep() => PlayIn(PlayAnimationPhase.Enable);
    protected override void DisableStep() => PlayIn(PlayAnimationPhase.Disable);

    void PlayIn(PlayAnimationPhase phase)
    {
        if (playPhase == phase) PlayAniamtion();
    }
}
