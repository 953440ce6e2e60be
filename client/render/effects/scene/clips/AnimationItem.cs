using Engine;
using Veltra.Framework;

/// <summary>A clip that an <see cref="AnimationNode"/> plays on an object.</summary>
public sealed class AnimationItem : ScriptComponent
{
    /// <summary>Has the <see cref="ClipPlayer"/> that plays it.</summary>
    public SceneObject? animationObj;

    public AnimationClip? clip;
    ClipPlayer? animation;

    /// <summary>In seconds.</summary>
    public float Length { get; private set; }

    public bool isPlaying => animation && animation.IsPlaying;

    public void StartItem()
    {
        if (!animation) return;
        animation.Clip = clip;
        animation.Play();
    }

    public void ResetItem()
    {
        if (animation) animation.Rewind();
    }

    protected override void CreateStep()
    {
        var player = animationObj ? animationObj.Get<ClipPlayer>() : null;
        if (!clip || !player)
        {
            Log.Error($"{GOUtil.GetAllPath(Object)}: AnimationItem needs a clip and an object with a ClipPlayer, so it plays nothing");
            return;
        }
        animation = player;
        Length = clip.Length;
    }
}
