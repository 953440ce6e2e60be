using Engine;

namespace KZ;

/// <summary>Plays a clip once when it is created, and shows an object for as long.</summary>
public sealed class UIAnimationComponentHideObjectWhenFinish : ScriptComponent
{
    public ClipPlayer? animationRunner;
    public AnimationClip? clip;
    public SceneObject? attach;

    protected override void CreateStep()
    {
        if (!animationRunner) return;
        if (attach) attach.SetActive(true);
        animationRunner.Clip = clip;
        animationRunner.Play();
    }

    protected override void FrameStep()
    {
        if (!animationRunner || animationRunner.IsPlaying) return;
        if (attach) attach.SetActive(false);
        Enabled = false;
    }
}
